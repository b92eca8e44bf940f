#version 120
// All that is drawn. The fixed pipeline's own transformation puts the passes of a material on the same pixels,
// whether they have programs or not.

#include "Surface.glsl"

uniform float shadow_near;
uniform float shadow_far;

void main() {
    gl_Position = ftransform();
    position = vec3(gl_ModelViewMatrix * gl_Vertex);
    normal = gl_NormalMatrix * gl_Normal;
    colour = gl_Color;
    textureCoordinates = gl_MultiTexCoord0.xy;
    screenPlace = placeOnScreen(gl_Position);
    lampRange = vec2(shadow_near, shadow_far);
}
