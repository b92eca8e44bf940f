#version 120
// What a mirror shows, over its own surface. That has light and shadow already.

#include "Surface.glsl"

uniform sampler2D reflectionMap;
uniform float unusedPart; // of its width and height
uniform float factor_R;
uniform mat4 cameraToWorld;

#ifdef NORMAL_TEXTURE
#include "NormalMap.glsl"
#endif

void main() {
    // Seen from a little behind the glass. At the glass itself the walls beside it end in the picture, and the sky
    // would shine through the joint.
    const float DEPTH = 0.005; // of the distance
    vec3 level = normalize(faceforward(normal, position, normal));
    vec3 seen = placeOnScreen(gl_ProjectionMatrix * vec4(position - DEPTH * length(position) * level, 1.0));
    vec2 place = seen.xy / seen.z;
#ifdef NORMAL_TEXTURE
    place += 0.1 * (mappedNormal(level) - level).xy;
#endif
    // Its picture is right for the viewer only. Within another mirror, which turns left and right round, it shows
    // its own surface.
    mat3 axes = mat3(cameraToWorld);
    bool isSeenDirectly = dot(cross(axes[0], axes[1]), axes[2]) > 0.0;
    gl_FragColor = vec4(texture2D(reflectionMap, (1.0 - unusedPart) * place).rgb, isSeenDirectly ? factor_R : 0.0);
}
