#pragma once

#include "manipulation/materials/BaseMaterialManipulator.h"

#include <QUrl>
#include <string>

namespace Brenlix::MANIPULATION {

/// Changes the material of one surface with a single event: a press of the removing tool gives it the
/// standard material back, and a drop that no drag has announced gives it one of the catalog.
class CoatWallManipulator : public BaseMaterialManipulator {
public:
    explicit CoatWallManipulator(const std::string& planeId, const QUrl& materialUrl = {});
    ~CoatWallManipulator() override;

private:
    using ManipulatorBase::finishManipulation;

    bool initialiseManipulation(QEvent* event) override;
    bool manipulate(QEvent*) override { return false; } ///< it ends with its first event
    bool finishManipulation() override;
    bool abort() override { return true; }
    bool isValid() const override { return bool(m_plane); }

    bool prepareReset(const QEvent& event);
    bool prepareDrop();

    const SmartPtr<MODEL::Plane> m_plane;
    const QUrl m_materialUrl;
    SmartPtr<BASE::Material> m_material; ///< null for the standard one
};

} // namespace Brenlix::MANIPULATION
