#pragma once

#include "globals/SmartPtr.h"

#include <QString>

namespace Brenlix::MODEL {
class Floorplan;
}

namespace Brenlix::CONVERSION {

/// Exports a floor plan as OBJ and MTL files with copies of its textures. One writer serves one export.
class ObjWriter {
public:
    ObjWriter(SmartPtr<MODEL::Floorplan> floorplan, bool askForDirectory, bool reverseFaces, bool flipU,
              bool flipV);
    ~ObjWriter();
    ObjWriter(const ObjWriter&) = delete;
    ObjWriter& operator=(const ObjWriter&) = delete;

    /// Shows its progress, and the result in a message box.
    bool write();
};

} // namespace Brenlix::CONVERSION
