// What is known of the place that is drawn, as the camera sees it: the camera stands in the origin and looks
// along -z. In centimetres.
varying vec3 position;
varying vec3 normal;
varying vec4 colour; // of the mesh
varying vec2 textureCoordinates;
varying vec3 screenPlace;
varying vec2 lampRange; // the distances from a lamp between which its shadow maps hold something

// Where a point lies in the pictures of what the camera sees: that of a mirror, or those between two effects.
// To be divided by the last component. Pictures stand upside down while they are drawn, and so does the
// projection.
vec3 placeOnScreen(vec4 projected) {
    return vec3(projected.w + projected.x, projected.w - sign(gl_ProjectionMatrix[1][1]) * projected.y,
                2.0 * projected.w);
}

// The fixed pipeline places textures in the same way: they grow around their middle.
vec2 placeOnTexture(vec2 coordinates, vec4 scaleAndOffset) {
    return (coordinates - 0.5) * scaleAndOffset.xy + 0.5 + scaleAndOffset.zw;
}
