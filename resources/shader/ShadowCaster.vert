#version 120

#include "ShadowMap.glsl"

uniform float Light_Range_Near;
uniform float Light_Range_Far; // 0: it is the sun
uniform mat4 world;
uniform vec3 sunDirection;

varying float way;

void main() {
    gl_Position = ftransform();
    if (Light_Range_Far > 0.0)
        way = wayOfLamp(-(gl_ModelViewMatrix * gl_Vertex).z, vec2(Light_Range_Near, Light_Range_Far));
    else
        way = wayOfSun((world * gl_Vertex).xyz, sunDirection);
}
