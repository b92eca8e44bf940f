#version 120

// Spreads light along one direction. A halo has its size in the scene: a lamp far away has a small one.

uniform sampler2D glow;
uniform sampler2D positions; // as seen from the eye, in centimetres
uniform vec4 picture_size;
uniform vec2 direction;
uniform float field_of_view; // from top to bottom
varying vec2 uv;

const int STEPS = 16;
const float RADIUS = 50.0; // centimetres
const float LARGEST = 0.125; // in parts of the distance

void main() {
    float height = 2.0 * tan(0.5 * field_of_view); // of the picture, in the same measure
    vec3 light = vec3(0.0);
    for (int i = -STEPS; i <= STEPS; ++i) {
        float way = LARGEST * float(i) / float(STEPS);
        vec2 there = uv + direction * way / height * vec2(picture_size.y / picture_size.x, 1.0);
        float radius = clamp(RADIUS / max(-texture2D(positions, there).z, 1.0), LARGEST / float(STEPS), LARGEST);
        float part = way / radius;
        light += texture2D(glow, there).rgb * exp(-4.0 * part * part) * LARGEST / radius;
    }
    gl_FragColor = vec4(light * 1.13 / float(STEPS), 1.0);
}
