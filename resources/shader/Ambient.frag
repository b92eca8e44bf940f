#version 120
// What a surface shows without any lamp or sun.

#include "Surface.glsl"

#ifdef DIFFUSE_TEXTURE
uniform sampler2D diffuseMap;
uniform vec4 tex_scale_offset_D;
#endif
#ifdef OCCLUSION
uniform sampler2D occlusionMap; // 1: open to all sides
#endif

uniform mat4 cameraToWorld;

// The light around comes mostly from above, and not equally from all sides. Without that, a room with no lamp
// would have no corners and its furniture no shape.
vec3 lightAround() {
    vec3 facing = mat3(cameraToWorld) * normal / max(length(normal), 1e-6);
    float share = 1.0 + (facing.y > 0.0 ? 0.1 : 0.15) * facing.y - 0.08 * facing.x * facing.x;
    return share * gl_LightModel.ambient.rgb;
}

void main() {
#ifdef VERTEX_COLOUR
    vec4 seen = vec4(colour.rgb * lightAround(), colour.a);
#else
    vec4 seen = vec4(gl_FrontMaterial.emission.rgb + gl_FrontMaterial.ambient.rgb * lightAround(),
                     gl_FrontMaterial.diffuse.a);
#endif
#ifdef DIFFUSE_TEXTURE
    seen *= texture2D(diffuseMap, placeOnTexture(textureCoordinates, tex_scale_offset_D));
#endif
#ifdef OCCLUSION
    seen.rgb *= texture2DProj(occlusionMap, screenPlace).r;
#endif
    gl_FragColor = seen;
}
