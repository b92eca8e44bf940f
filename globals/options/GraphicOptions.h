#pragma once

namespace Brenlix {

/// Keys of the maps in which the options panel, the workspace and the renderer exchange graphic options.
/// The comment names the type of the value; what is only reported can't be set.
enum E_GraphicOption : int {
    E_GO_QUALITY = 1,              ///< int, the panel's own choice of a set of options
    E_GO_AA = 2,                   ///< QString, samples per pixel
    E_GO_OFFSCREEN_AA = 3,         ///< QString, samples per pixel of off-screen images
    E_GO_AA_LIST = 4,              ///< QStringList, reported: the sample counts that the hardware offers
    E_GO_SHADOW = 5,               ///< bool
    E_GO_INTERPOLATION = 6,        ///< int, an `E_GraphicTextureFiltering`
    E_GO_MOVE_TEXTURE = 7,         ///< bool, textures also while the scene moves
    E_GO_DIFFUSE_TEXTURE = 8,      ///< bool
    E_GO_SPECULAR_TEXTURE = 9,     ///< bool
    E_GO_NORMAL_TEXTURE = 10,      ///< bool
    E_GO_GLOW_TEXTURE = 11,        ///< bool
    E_GO_AO_TEXTURE = 12,          ///< bool, ambient occlusion
    E_GO_AO_TEXTURE_ENABLE = 13,   ///< bool, ambient occlusion switched on for now
    E_GO_GLOW_TEXTURE_ENABLE = 14, ///< bool, glow switched on for now
    E_GO_HARDWARE_HASH = 15,       ///< QByteArray, reported
    E_GO_SHADER = 16,              ///< bool, reported
    E_GO_RENDER_TIME = 17,         ///< int, milliseconds without interaction until the scene counts as still
    E_GO_AUTO_RENDER = 18,         ///< bool, whether it becomes still by itself
    E_GO_OPENGL_VERSION = 19,      ///< QString, reported
    E_GO_DEVICE = 20,              ///< QString, reported
    E_GO_VENDOR = 21,              ///< QString, reported
    E_GO_RENDER_TO_TEXTURE = 22    ///< bool, reported
};

enum E_GraphicTextureFiltering : int {
    E_GTF_NONE = 1,
    E_GTF_BILINEAR = 2,
    E_GTF_TRILINEAR = 3,
    E_GTF_ANISOTROPIC = 4
};

/// Keys of the settings that go with an order for an off-screen image.
enum E_OffscreenValue : int {
    E_OV_ASPECT_RATIO = 1,  ///< float
    E_OV_STILL_QUALITY = 2, ///< bool, true when absent: render like the still scene, not like the moving one
    E_OV_NEAR_CLIP = 3,     ///< double, of a depth image
    E_OV_FAR_CLIP = 4,      ///< double, of a depth image
    E_OV_MIN_WIDTH = 5,     ///< unsigned int, pixels
    E_OV_MIN_HEIGHT = 6     ///< unsigned int, pixels
};

} // namespace Brenlix
