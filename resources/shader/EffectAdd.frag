#version 120

uniform sampler2D picture;
uniform sampler2D light;
varying vec2 uv;

void main() {
    gl_FragColor = texture2D(picture, uv) + texture2D(light, uv);
}
