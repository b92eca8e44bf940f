// Tilts the normal as a relief on the texture asks: `relief` points right and down on the texture and away
// from the surface. Where the texture goes is read off the neighbouring pixels, so that meshes need no tangents
// and mirrored textures are right as well.
vec3 tilt(vec3 normal, vec3 relief, vec2 place) {
    vec3 right = dFdx(position);
    vec3 up = dFdy(position);
    vec3 acrossUp = cross(up, normal);
    vec3 acrossRight = cross(normal, right);
    float side = sign(dot(right, acrossUp)); // pictures that are drawn upside down go the other way round
    vec3 u = side * (acrossUp * dFdx(place.x) + acrossRight * dFdy(place.x));
    vec3 v = side * (acrossUp * dFdx(place.y) + acrossRight * dFdy(place.y));
    float longest = sqrt(max(max(dot(u, u), dot(v, v)), 1e-20));
    return normalize(relief.x / longest * u + relief.y / longest * v + relief.z * normal);
}
