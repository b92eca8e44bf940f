#pragma once

#include "tests/support/OgreScene.h"
#include "widgets/QuadWidget.h"

#include <QObject>
#include <QStringList>
#include <string>
#include <utility>
#include <vector>

namespace Brenlix::TESTS {

/// Tells in words what the drawing of a `Workbench` is like, so that two moments can be compared, and listens
/// in the place of its panel.
class WorkbenchDrawing {
public:
    explicit WorkbenchDrawing(OgreScene& ogreScene);

    float shownArea() const; ///< negative while the label shows none

    static std::vector<BASE::Vector2> outlineOf(WIDGETS::QuadWidget& widget); ///< as it is placed on the plan

    /// All that the drawing holds and shows, to a millimetre, one element to a line.
    std::string describe() const;
    /// What the renderer has been told to draw. Pictures won't do: of two things in one place, either may be
    /// on top.
    std::string describeScene() const;

    /// What the panel was sent since the last call: "7=2 18=(200,0) 2=400".
    std::string takePanelOptions() { return std::exchange(m_panelOptions, {}).join(' ').toStdString(); }

private:
    OgreScene& m_ogre;
    QObject m_panel;
    QStringList m_panelOptions;
};

} // namespace Brenlix::TESTS
