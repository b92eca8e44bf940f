#pragma once

#include <QString>

namespace Brenlix {

/// The uses of enciphered data files, each with a pass phrase of its own. Whoever writes a file and whoever
/// reads it name the same use.
enum class PassPhrase {
    PRESETS,
    PROJECT_ARCHIVE,
    MATERIAL_FILES,
    TEXTURES,
    NORMAL_MAPS, ///< and the bump images that they are made from
    MODEL_FILES,
    RESOURCES
};

/// The user's own setting, or else the pass phrase that was installed with the program. Keep it out of logs.
/// Throws an `Exception` when there is none: without a pass phrase, files would be written in the clear.
QString passPhrase(PassPhrase use);

/// The same without the settings of the user, for tools of the build.
QString installedPassPhrase(PassPhrase use);

} // namespace Brenlix
