#version 120
// What one light adds to the picture of a surface.

#include "Surface.glsl"
#include "LightAround.glsl"
#include "Lamp.glsl"

uniform float factor_sun_att; // how much of the sunlight a shadow takes away
uniform float power;
uniform vec4 cone;

#ifdef VERTEX_COLOUR
const float factor_D = 1.0;
const float factor_S = 1.0;
const float shininess = 10.0;
#else
uniform float factor_D;
uniform float factor_S;
uniform float shininess;
#endif

#ifdef DIFFUSE_TEXTURE
uniform sampler2D diffuseMap;
uniform vec4 tex_scale_offset_D;
#endif
#ifdef NORMAL_TEXTURE
#include "NormalMap.glsl"
#endif
#ifdef SPECULAR_TEXTURE
uniform sampler2D specularMap;
uniform vec4 tex_scale_offset_S;
#endif
#ifdef OCCLUSION
uniform sampler2D occlusionMap; // 1: open to all sides
#endif
#ifdef SHADOWS
#include "Shadow.glsl"
#endif

#ifdef COOK_TORRANCE
uniform float roughness;

// Small facets: how many of them reflect the light to the viewer, and how many stand in each other's way.
vec3 highlight(vec3 specular, vec3 normal, vec3 toLight, vec3 toViewer) {
    vec3 halfway = normalize(toLight + toViewer);
    float nl = dot(normal, toLight);
    float nv = max(dot(normal, toViewer), 0.01);
    float nh = max(dot(normal, halfway), 0.01);
    float vh = max(dot(toViewer, halfway), 0.01);
    if (nl <= 0.0) return vec3(0.0);

    float m = max(roughness, 0.05);
    float steepness = (1.0 - nh * nh) / (nh * nh * m * m);
    float facets = exp(-steepness) / (m * m * nh * nh * nh * nh);
    float open = min(1.0, 2.0 * nh * min(nv, nl) / vh);
    // At low angles everything mirrors that shines at all.
    vec3 lowAngle = vec3(min(dot(specular, vec3(16.0)), 1.0));
    vec3 fresnel = mix(specular, lowAngle, pow(1.0 - vh, 5.0));
    return fresnel * facets * open / (4.0 * nv);
}
#else
vec3 highlight(vec3 specular, vec3 normal, vec3 toLight, vec3 toViewer) {
    if (dot(normal, toLight) <= 0.0) return vec3(0.0);
    return specular * pow(max(dot(normal, normalize(toLight + toViewer)), 0.0), shininess);
}
#endif

void main() {
#ifdef VERTEX_COLOUR
    vec4 diffuse = colour;
    vec3 specular = colour.rgb;
#else
    vec4 diffuse = gl_FrontMaterial.diffuse;
    vec3 specular = gl_FrontMaterial.specular.rgb;
#endif
#ifdef DIFFUSE_TEXTURE
    diffuse *= texture2D(diffuseMap, placeOnTexture(textureCoordinates, tex_scale_offset_D));
#endif
#ifdef SPECULAR_TEXTURE
    specular *= texture2D(specularMap, placeOnTexture(textureCoordinates, tex_scale_offset_S)).rgb;
#endif

    vec4 source = gl_LightSource[0].position; // the last component is 0 for the sun, which has only a direction
    vec3 toLight = source.xyz - position * source.w;
    float arriving = power;
    if (source.w != 0.0) arriving *= reach(0, cone, toLight);
    toLight = normalize(toLight);

    vec3 level = normalize(normal);
    vec3 facing = level;
#ifdef NORMAL_TEXTURE
    facing = mappedNormal(level);
#endif

    vec3 seen = factor_D * diffuse.rgb * gl_LightSource[0].diffuse.rgb * max(dot(facing, toLight), 0.0);
    vec3 shine = factor_S * gl_LightSource[0].specular.rgb *
                 highlight(specular, facing, toLight, normalize(-position));
#ifdef SHADOWS
    float lit = litPart(level, source);
    arriving *= source.w == 0.0 ? mix(1.0, lit, factor_sun_att) : lit;
#endif
    vec3 around = diffuse.rgb * lightAround();
#ifdef OCCLUSION
    // Lamps are no points: corners are darker in their light as well, but less than without it.
    float open = texture2DProj(occlusionMap, screenPlace).r;
    arriving *= 0.5 + 0.5 * open;
    around *= open;
#endif

    vec3 uncovered = uncoveredBy(around * diffuse.a);
    seen = softened(arriving * seen / uncovered) + arriving * shine / uncovered;
    gl_FragColor = vec4(seen * diffuse.a, diffuse.a);
}
