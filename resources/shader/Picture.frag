#version 120
// The scene in numbers instead of colours.

#include "Surface.glsl"

#ifdef NORMAL_TEXTURE
#include "NormalMap.glsl"
#endif
#ifdef REFRACTION
uniform float refraction_index;
#endif
uniform mat4 cameraToWorld;
uniform float nearest; // the clip distances of the camera
uniform float farthest;

void main() {
    // 1 at the far clip distance; 0 at the camera or at the near one.
#ifdef FROM_NEAREST
    float depth = (-position.z - nearest) / (farthest - nearest);
#else
    float depth = -position.z / farthest;
#endif

#if defined(NORMALS)
    vec3 facing = normalize(normal);
#ifdef NORMAL_TEXTURE
    facing = mappedNormal(facing);
#endif
    gl_FragColor = vec4(0.5 + 0.5 * (mat3(cameraToWorld) * facing), 1.0);
#elif defined(POSITION)
    gl_FragColor = vec4(position, 1.0);
#else
    gl_FragColor = vec4(vec3(depth), 1.0);
#endif

#if defined(DEPTH)
    gl_FragColor.a = depth;
#elif defined(OPACITY)
    gl_FragColor.a = gl_FrontMaterial.diffuse.a;
#elif defined(REFRACTION)
    gl_FragColor.a = 1.0 / refraction_index;
#endif
}
