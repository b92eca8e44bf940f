#version 120
// All that is drawn. The fixed pipeline's own transformation puts the passes of a material on the same pixels,
// whether they have programs or not.

#include "Surface.glsl"
#ifdef ALL_LIGHTS
#include "Lamp.glsl"
#include "AllLights.glsl"

uniform float powers[8]; // OGRE reads the size from here, and knows no names for it
uniform vec4 cones[8];

// Each pixel's own would be too slow without a graphics card.
void measureLights(vec3 place, vec3 facing) {
    arriving[0] = arriving[1] = vec4(0.0);
    for (int i = 0; i < MOST_LIGHTS; ++i) {
        if (float(i) >= numLights) break;
        vec4 source = gl_LightSource[i].position;
        vec3 toLight = source.xyz - place * source.w;
        float part = powers[i] * max(dot(facing, normalize(toLight)), 0.0);
        if (source.w != 0.0) part *= reach(i, cones[i], toLight);
        arriving[i / 4][i - i / 4 * 4] = part;
    }
}
#endif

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
#ifdef ALL_LIGHTS
    measureLights(position, normalize(normal));
#endif
}
