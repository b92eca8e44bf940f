#version 120

uniform mat4 world_view_projection;
attribute vec4 vertex;
varying vec2 uv;

void main() {
    gl_Position = world_view_projection * vertex;
    uv = vec2(0.5, -0.5) * sign(vertex.xy) + 0.5;
}
