#include "Relief.glsl"

uniform sampler2D normalMap;
uniform vec4 tex_scale_offset_N;
uniform float factor_N; // the strength of the relief

vec3 mappedNormal(vec3 normal) {
    vec2 place = placeOnTexture(textureCoordinates, tex_scale_offset_N);
    vec3 relief = 2.0 * texture2D(normalMap, place).xyz - 1.0;
    return tilt(normal, vec3(factor_N * relief.xy, relief.z), place);
}
