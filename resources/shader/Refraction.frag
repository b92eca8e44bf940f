#version 120
// A clear body, with what stands behind it where the bent light shows it.

#include "Surface.glsl"

uniform sampler2D background;
uniform sampler2D backgroundDepth;
uniform float farthest; // the distance from the camera that has the depth 1
uniform float refraction_index;

#ifdef WAVES
#include "Relief.glsl"

uniform vec4 tex_scale_offset_N;
uniform float factor_N;
#endif

const float THICKNESS = 20.0; // centimetres

vec2 onScreen(vec3 point) {
    vec3 place = placeOnScreen(gl_ProjectionMatrix * vec4(point, 1.0));
    return place.xy / place.z;
}

void main() {
    vec3 straight = normalize(position);
    vec3 facing = normalize(normal);
    facing = faceforward(facing, straight, facing);
#ifdef WAVES
    // The relief of the material is a texture that isn't at hand here: waves of its size and strength stand in.
    vec2 place = placeOnTexture(textureCoordinates, tex_scale_offset_N);
    facing = tilt(facing, vec3(0.2 * factor_N * sin(6.28319 * place.yx), 1.0), place);
#endif
    vec3 bent = refract(straight, facing, 1.0 / refraction_index);

    vec2 seen = onScreen(position + THICKNESS * (bent - straight));
    // What stands before the body can't be seen through it.
    if (farthest * texture2D(backgroundDepth, seen).r < -position.z - 1.0) seen = onScreen(position);
    gl_FragColor = vec4(texture2D(background, seen).rgb, 1.0);
}
