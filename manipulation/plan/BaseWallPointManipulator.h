#pragma once

#include "manipulation/ManipulatorBase.h"
#include "manipulation/plan/ConstructionEdit.h"

#include <QPoint>
#include <optional>
#include <vector>

namespace Brenlix::BASE {
class BaseObject;
}

namespace Brenlix::FLOORCONSTRUCT {
class Editor;
}

namespace Brenlix::MANIPULATION {

/// What the tools that draw, move and erase walls have in common. Such a tool lives on between gestures; each
/// of them is a `ConstructionEdit` of its own.
class BaseWallPointManipulator : public ManipulatorBase {
protected:
    struct Pick {
        BASE::Vector2 position; ///< on the plan
        ConstructElement element;
    };

    BaseWallPointManipulator();

    /// The press that calls for the tool is also the first that it gets.
    bool initialiseManipulation(QEvent* event) override { return !isLeftPress(*event) || manipulate(event); }
    bool finishManipulation() override { return true; }
    using ManipulatorBase::finishManipulation;
    bool abort() override;
    bool isValid() const override { return true; }

    /// Nothing where the pointer is not over the scene.
    std::optional<Pick> pick(const QPoint& pixel,
                             const std::vector<SmartPtr<BASE::BaseObject>>& ignored = {}) const;
    /// Also takes a corner or wall that the pointer has missed by a few pixels.
    std::optional<Pick> pickNearby(const QPoint& pixel) const;

    /// The pointer is hidden while a marker stands in for it.
    void showCursor(bool show);
    static bool isSnappingEnabled();
    static bool isLeftPress(const QEvent& event);

    /// After corners have come or gone: brings up to date what lies around the corner that has a new
    /// neighbour before it, and hides the closing wall of a sketch.
    void updateAround(FLOORCONSTRUCT::Editor& editor, unsigned int corner) const;

    const SmartPtr<FLOORCONSTRUCT::FloorConstruct> m_floorConstruct;

private:
    void updateOverlays(FLOORCONSTRUCT::Editor& editor, unsigned int corner) const; ///< angles and lengths
};

} // namespace Brenlix::MANIPULATION
