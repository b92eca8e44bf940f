#pragma once

#include <QString>
#include <optional>
#include <string>

namespace Brenlix::WORKBENCH {

/// A sky and a ground that the server offers, and where their images are once they have been downloaded.
///
/// Textures are named as the renderer knows them: by their path below the folder of the environments.
struct Theme {
    struct GroundTextures {
        std::string diffuse;
        std::string normal; ///< empty unless the theme has a normal map
    };

    bool isDownloaded() const;

    // Nothing when an image is missing, or there twice.
    std::optional<std::string> findSky() const; ///< one name for the six faces, which must be of one format
    std::optional<GroundTextures> findGround() const;

    int id = 0;
    QString name;
    QString folder; ///< below that of the environments, which the user can move
    bool hasNormal = false;
    double groundSize = 0.0; ///< the edge of the ground, in centimetres
    double baseSize = 0.0;   ///< the edge of one tile of its texture
};

} // namespace Brenlix::WORKBENCH
