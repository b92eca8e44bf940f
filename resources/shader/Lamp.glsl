// How bright a surface gets by one light of gl_LightSource.

// The part of a lamp's light that is left at this distance, and in this direction from a spot light. `cone`: the
// cosines of its inner and its outer angle, the falloff between, and whether it is one.
float reach(int light, vec4 cone, vec3 toLight) {
    float distance = length(toLight);
    float left = 1.0 / (gl_LightSource[light].constantAttenuation +
                        gl_LightSource[light].linearAttenuation * distance +
                        gl_LightSource[light].quadraticAttenuation * distance * distance);
    if (cone.w == 0.0) return left;
    float inside = dot(toLight, -normalize(gl_LightSource[light].spotDirection)) / distance - cone.y;
    return inside <= 0.0 ? 0.0 : left * pow(min(inside / max(cone.x - cone.y, 0.0001), 1.0), cone.z);
}

// All colours alike grow slower towards white: each cut by itself, sunlit oak would be lemon yellow. Only what is
// much too bright pales, like the ceiling close above a lamp.
vec3 softened(vec3 light) {
    const float BRIGHT = 0.7;
    float brightest = max(light.r, max(light.g, light.b));
    float over = max(brightest - BRIGHT, 0.0);
    float lost = over * over / (brightest * (over + 1.0 - BRIGHT) + 1e-6);
    return (1.0 - lost) * mix(light, vec3(brightest), lost * lost);
}

// What is there already is covered as far as a light shines, so that no number of lights burns a surface out. The
// light from around is always there: one that comes to it counts in full. This part of it isn't covered.
vec3 uncoveredBy(vec3 around) {
    return max(1.0 - around, 0.1);
}
