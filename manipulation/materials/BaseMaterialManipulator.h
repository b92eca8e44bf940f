#pragma once

#include "manipulation/ManipulatorBase.h"

namespace Brenlix::BASE {
class Material;
}
namespace Brenlix::MODEL {
class Plane;
}
namespace Brenlix::ROZOZODOZERI {
class MaterialMetaData;
}

namespace Brenlix::MANIPULATION {

/// Base of the manipulators that give a surface another material: it fetches one of the catalog and records
/// the change.
class BaseMaterialManipulator : public ManipulatorBase {
public:
    QString getManipulationName() const override;

protected:
    /// Takes the lock and shows the progress; events run while the file is on its way. Null when the material
    /// can't be had, of which the user has been told.
    SmartPtr<BASE::Material> loadMaterial(const ROZOZODOZERI::MaterialMetaData& article);

    /// One undo step, or none when the plane can't take it. Null is the standard material. Needs the lock.
    void dress(const MODEL::Plane& plane, const SmartPtr<BASE::Material>& material);
};

} // namespace Brenlix::MANIPULATION
