#version 120

// How much of the light around reaches each point: 1 in the open, less in corners.
//
// Around each point it looks in a few directions how high what is seen there rises above the point's surface.

uniform sampler2D positions; // as seen from the eye, in centimetres; 0 where nothing is
uniform sampler2D normals;   // in the scene
uniform mat4 view;
uniform mat4 projection;
uniform vec4 ao_params;        // directions, steps in each, length of a step, how dark it gets: 0.5 as it is in a room
uniform vec4 influence_factor; // y: from here on nothing counts any more
uniform float reach;           // in parts of the distance from the eye
varying vec2 uv;

// The influence counts distances in parts of the way between these two. It fades all along, or a wall would get a
// grey frame as wide as it reaches.
const float NEAREST = 10.0;
const float FARTHEST = 4000.0;

// Surfaces that are not quite flat don't darken themselves.
const float SLOPE = 0.1;

// Walls give back much of the light that they keep from a corner: any more, and a bright room looks sooty.
const float DARKNESS = 1.6;

float influence(float way) {
    float part = (way - NEAREST) / (FARTHEST - NEAREST);
    return clamp(1.0 - part / influence_factor.y, 0.0, 1.0);
}

// Of the square of pixels that smoothing makes one value of, each has a direction and a first step of its own, and
// all of them together every one. Anything less even would show as a pattern.
const float SQUARE = 9.0;

void main() {
    gl_FragColor = vec4(1.0);
    vec3 place = texture2D(positions, uv).xyz;
    if (place.z > -1.0) return;

    vec3 normal = normalize(mat3(view) * (texture2D(normals, uv).xyz * 2.0 - 1.0));
    vec2 pixel = floor(gl_FragCoord.xy);
    float turn = mod(pixel.x + 2.0 * pixel.y, SQUARE) / SQUARE;
    float shift = mod(4.0 * pixel.x + pixel.y, SQUARE) / SQUARE;

    // Across the line of sight, so that it makes no difference where the camera turns.
    vec3 sight = normalize(place);
    vec3 right = normalize(cross(sight, vec3(0.0, 1.0, 0.0)));
    vec3 up = cross(right, sight);
    float stepLength = min(ao_params.z, reach / ao_params.y * length(place));

    float occlusion = 0.0;
    for (float i = 0.0; i < ao_params.x; ++i) {
        float angle = 6.2831853 * (i + turn) / ao_params.x;
        vec3 stride = stepLength * (cos(angle) * right + sin(angle) * up);
        float first = 0.1 + fract(shift + 0.618 * i);
        float highest = 0.0;
        for (float j = 0.0; j < ao_params.y; ++j) {
            vec4 pixel = projection * vec4(place + (first + j) * stride, 1.0);
            vec2 there = pixel.xy / pixel.w * vec2(0.5, -0.5) + 0.5;
            vec3 found = texture2D(positions, there).xyz;
            if (found.z > -1.0 || there != clamp(there, 0.0, 1.0)) continue;
            float way = max(length(found - place), 0.1);
            float height = dot(found - place, normal) / way;
            highest = max(highest, (height - SLOPE) / (1.0 - SLOPE) * influence(way));
        }
        occlusion += highest;
    }
    gl_FragColor = vec4(vec3(1.0 - DARKNESS * ao_params.w * occlusion / ao_params.x), 1.0);
}
