#pragma once

#include "manipulation/materials/BaseMaterialManipulator.h"

#include <vector>

class QDropEvent;

namespace Brenlix::MANIPULATION {

/// The drag of a material from the catalog onto a wall, the floor or the ceiling. The surface under the
/// pointer glows in one colour when it would take the material, and in another when it wouldn't.
class AddMaterialManipulator : public BaseMaterialManipulator {
public:
    AddMaterialManipulator();
    ~AddMaterialManipulator() override;

private:
    using PlanePtr = SmartPtr<MODEL::Plane>;
    using ManipulatorBase::finishManipulation;

    bool initialiseManipulation(QEvent* event) override;
    bool manipulate(QEvent* event) override;
    bool finishManipulation() override;
    bool abort() override;
    bool isValid() const override { return true; }

    bool handleInitDragEnterEvent(QDropEvent& event);
    void handleDragMove(QDropEvent& event);
    bool canDropMaterial(const MODEL::Plane& plane) const;
    void highlight(const PlanePtr& plane, bool accepting);
    void clearDropModel(); ///< no surface glows afterwards

    const ROZOZODOZERI::MaterialMetaData* m_metaData = nullptr; ///< the catalog's; set once the drag is taken
    PlanePtr m_dropPlane;                                       ///< null while a drop isn't allowed
    PlanePtr m_highlighted;
    std::vector<PlanePtr> m_glowing;
};

} // namespace Brenlix::MANIPULATION
