#version 120

varying float way;

void main() {
    gl_FragColor = vec4(way, way, way, 1.0);
}
