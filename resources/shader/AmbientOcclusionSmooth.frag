#version 120

// Evens out the noise along one direction, but not across edges.

uniform sampler2D openness;
uniform sampler2D positions;
uniform vec4 picture_size;
uniform vec2 direction;
varying vec2 uv;

const int REACH = 4;         // pixels: both ways together take in the square of AmbientOcclusion.frag
const float EDGE = 0.02;     // a step in depth, in parts of the depth

void main() {
    float depth = texture2D(positions, uv).z;
    float sum = 0.0;
    float weights = 0.0;
    for (int i = -REACH; i <= REACH; ++i) {
        vec2 there = uv + float(i) * direction * picture_size.zw;
        float difference = abs(texture2D(positions, there).z - depth);
        float weight = clamp(1.5 - difference / (EDGE * abs(depth) + 0.001), 0.0, 1.0);
        sum += weight * texture2D(openness, there).r;
        weights += weight;
    }
    gl_FragColor = vec4(vec3(sum / weights), 1.0);
}
