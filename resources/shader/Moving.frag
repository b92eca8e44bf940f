#version 120
// What a surface shows while something moves. It looks like the still picture, which adds one light after the other
// (see Light.frag), but is drawn at once, and without shadows, reliefs and highlights.

#include "Surface.glsl"
#include "LightAround.glsl"
#include "Lamp.glsl"
#include "AllLights.glsl"

uniform float litByLamps; // 1: by them and not by the sun, 0: the other way round

#ifdef VERTEX_COLOUR
const float factor_D = 1.0;
#else
uniform float factor_D;
#endif
#ifdef DIFFUSE_TEXTURE
uniform sampler2D diffuseMap;
uniform vec4 tex_scale_offset_D;
#endif

void main() {
#ifdef VERTEX_COLOUR
    vec4 diffuse = colour;
    vec3 seen = colour.rgb * lightAround();
#else
    vec4 diffuse = gl_FrontMaterial.diffuse;
    vec3 seen = gl_FrontMaterial.emission.rgb + gl_FrontMaterial.ambient.rgb * lightAround();
#endif
#ifdef DIFFUSE_TEXTURE
    vec4 grain = texture2D(diffuseMap, placeOnTexture(textureCoordinates, tex_scale_offset_D));
    diffuse *= grain;
    seen *= grain.rgb;
#endif

    vec3 reflected = factor_D * diffuse.rgb / uncoveredBy(diffuse.rgb * lightAround() * diffuse.a);
    for (int i = 0; i < MOST_LIGHTS; ++i) {
        if (float(i) >= numLights) break;
        if (gl_LightSource[i].position.w != litByLamps) continue;
        vec3 light = arriving[i / 4][i - i / 4 * 4] * reflected * gl_LightSource[i].diffuse.rgb;
        seen += min(softened(light), 1.0) * (1.0 - seen);
    }
    gl_FragColor = vec4(seen, diffuse.a);
}
