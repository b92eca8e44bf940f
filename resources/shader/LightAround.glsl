uniform mat4 cameraToWorld;

// The light around comes mostly from above, and not equally from all sides. Without that, a room with no lamp
// would have no corners and its furniture no shape.
vec3 lightAround() {
    vec3 facing = mat3(cameraToWorld) * normal / max(length(normal), 1e-6);
    float share = 1.0 + (facing.y > 0.0 ? 0.1 : 0.15) * facing.y - 0.08 * facing.x * facing.x;
    return share * gl_LightModel.ambient.rgb;
}
