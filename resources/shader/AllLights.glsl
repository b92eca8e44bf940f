// All lights of gl_LightSource at once, as the moving picture shows them.
const int MOST_LIGHTS = 8;
uniform float numLights;
varying vec4 arriving[2]; // how much of each light reaches the surface, four to a vector
