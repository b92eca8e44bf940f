// What shadow maps hold: how far the light came before something stood in its way. 1 is the end of its way, and
// what the maps are cleared with.

// Lamps have a map for each side of a cube around them. The way counts along the axis of the side.
float wayOfLamp(float distance, vec2 range) {
    return (distance - range.x) / (range.y - range.x);
}

// The sun's way counts from a plane through the middle of the scene: 0 is 300 m before it, 1 is 300 m behind.
float wayOfSun(vec3 place, vec3 direction) {
    return 0.5 + dot(place, direction) / 60000.0;
}
