#include "ShadowMap.glsl"

uniform vec4 shadow_texture_values; // the size of a texel: of the sun, of lamps; the softness of both
uniform float castsShadows;
uniform mat4 worldToSunMap;
uniform sampler2D shadowMap0; // the sun's, or the first of a lamp
uniform sampler2D shadowMap1;
uniform sampler2D shadowMap2;
uniform sampler2D shadowMap3;
uniform sampler2D shadowMap4;
uniform sampler2D shadowMap5;

const int SAMPLES = 12;
const vec2 SOFTNESS = vec2(6.0, 16.0); // texels for a softness of 1: of the sun, of lamps
const float TOLERANCE = 0.5;           // centimetres

// The part of the surroundings of `place` that the light reaches, seen from `way`.
float litPart(sampler2D map, vec2 place, float radius, float way) {
    float lit = 0.0;
    for (int i = 0; i < SAMPLES; ++i) {
        float turn = 2.4 * float(i); // the golden angle spreads them evenly
        float distance = radius * sqrt((float(i) + 0.5) / float(SAMPLES));
        lit += step(way, texture2D(map, place + distance * vec2(cos(turn), sin(turn))).r);
    }
    return lit / float(SAMPLES);
}

float litByLamp(vec3 fromLamp, float radius) {
    vec3 size = abs(fromLamp);
    float distance = max(size.x, max(size.y, size.z));
    float way = wayOfLamp(distance, lampRange);
    vec3 onSide = 0.5 * fromLamp / distance;
    if (distance == size.x) {
        if (fromLamp.x > 0.0) return litPart(shadowMap0, 0.5 + vec2(onSide.z, -onSide.y), radius, way);
        return litPart(shadowMap1, 0.5 - onSide.zy, radius, way);
    }
    if (distance == size.y) {
        if (fromLamp.y > 0.0) return litPart(shadowMap2, 0.5 + onSide.zx, radius, way);
        return litPart(shadowMap3, 0.5 + vec2(onSide.z, -onSide.x), radius, way);
    }
    if (fromLamp.z > 0.0) return litPart(shadowMap4, 0.5 - onSide.xy, radius, way);
    return litPart(shadowMap5, 0.5 + vec2(onSide.x, -onSide.y), radius, way);
}

// How much of the light reaches the surface. The sun's map shows what comes in through windows and doors: it is
// dark outside its edges.
float litPart(vec3 normal, vec4 source) {
    // Without shadows in the scene there is no map. OGRE shows stripes where a texture is missing, and this place
    // is black in them; in a map it never is.
    if (castsShadows == 0.0 || texture2D(shadowMap0, vec2(0.5625)).r == 0.0) return 1.0;

    // A surface must not shade itself. It is measured from a little nearer to the light, and from as far above it
    // as the samples reach down on its slope.
    vec3 toLight = source.xyz - position * source.w;
    vec3 direction = normalize(toLight);
    float slope = length(cross(normal, direction));
    vec2 radius = SOFTNESS * shadow_texture_values.zw * shadow_texture_values.xy;
    vec2 reach = radius + 1.5 * shadow_texture_values.xy;

    if (source.w == 0.0) {
        float mapSize = 1.0 / length(vec3(worldToSunMap[0].x, worldToSunMap[1].x, worldToSunMap[2].x));
        vec3 raised = position + TOLERANCE * direction + reach.x * mapSize * slope * normal;
        vec4 place = cameraToWorld * vec4(raised, 1.0);
        float way = wayOfSun(place.xyz, -(mat3(cameraToWorld) * direction));
        return litPart(shadowMap0, (worldToSunMap * place).xy, radius.x, way);
    }
    float mapSize = 2.0 * length(toLight);
    vec3 fromLamp = TOLERANCE * direction + reach.y * mapSize * slope * normal - toLight;
    return litByLamp(mat3(cameraToWorld) * fromLamp, radius.y);
}
