#version 120

uniform sampler2D picture;
uniform sampler2D glow;
uniform sampler2D halo;
varying vec2 uv;

void main() {
    gl_FragColor = texture2D(picture, uv) + texture2D(glow, uv) + texture2D(halo, uv);
}
