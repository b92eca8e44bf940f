#version 120
// What a surface shows without any lamp or sun.

#include "Surface.glsl"
#include "LightAround.glsl"

#ifdef DIFFUSE_TEXTURE
uniform sampler2D diffuseMap;
uniform vec4 tex_scale_offset_D;
#endif
#ifdef OCCLUSION
uniform sampler2D occlusionMap; // 1: open to all sides
#endif

void main() {
#ifdef VERTEX_COLOUR
    vec4 seen = vec4(colour.rgb * lightAround(), colour.a);
#else
    vec4 seen = vec4(gl_FrontMaterial.emission.rgb + gl_FrontMaterial.ambient.rgb * lightAround(),
                     gl_FrontMaterial.diffuse.a);
#endif
#ifdef DIFFUSE_TEXTURE
    seen *= texture2D(diffuseMap, placeOnTexture(textureCoordinates, tex_scale_offset_D));
#endif
#ifdef OCCLUSION
    seen.rgb *= texture2DProj(occlusionMap, screenPlace).r;
#endif
    gl_FragColor = seen;
}
