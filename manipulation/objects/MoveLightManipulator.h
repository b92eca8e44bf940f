#pragma once

#include "base/math/Vector3.h"
#include "manipulation/ManipulatorBase.h"

#include <QElapsedTimer>
#include <QPoint>
#include <optional>
#include <string>

class QMouseEvent;

namespace Brenlix::BASE {
class Light;
}
namespace Brenlix::MODEL {
class Floorplan;
}
namespace Brenlix::WIDGETS {
class LightWidget;
}

namespace Brenlix::MANIPULATION {

/// Drags a light by its marker: at its own height, or with Ctrl on an upright plane that faces the camera.
/// Seen from straight above it follows the scene under the pointer, at its own height.
class MoveLightManipulator : public ManipulatorBase {
public:
    explicit MoveLightManipulator(const std::string& widgetId); ///< failed unless that marks a light
    ~MoveLightManipulator() override;

    QString getManipulationName() const override;

private:
    using ManipulatorBase::finishManipulation;

    bool initialiseManipulation(QEvent* event) override;
    bool manipulate(QEvent* event) override;
    bool finishManipulation() override;
    bool abort() override;
    bool isValid() const override { return bool(m_light); }

    QString findLight(const std::string& widgetId); ///< what is wrong; empty when it has been found
    bool fail(const QString& reason);               ///< always false

    bool leftMouseDown(const QMouseEvent& event);
    void leftMouseUp(const QMouseEvent& event);
    void changePlane(bool upright);
    bool mouseMove(const QMouseEvent& event);
    std::optional<BASE::Vector3> getIntersectionFromScreen(const QMouseEvent& event) const;
    void dragBy(const BASE::Vector3& way); ///< from the start, as far as floor and ceiling let it
    bool canHangAt(const BASE::Vector3& place) const;
    bool isInside(const BASE::Vector3& place) const;
    void setLightPosition(const BASE::Vector3& position);

    double cameraTilt() const; ///< 0 for a level camera, 1 for one that looks straight down or up
    bool isTopView() const;

    SmartPtr<WIDGETS::LightWidget> m_widget;
    SmartPtr<BASE::Light> m_light;
    BASE::Vector3 m_cameraDirection; ///< at the press
    BASE::Vector3 m_startPosition;
    SmartPtr<MODEL::Floorplan> m_floorplan;
    float m_roomHeight = 0;     ///< centimetres; infinite without a room
    bool m_staysInside = false; ///< seen from within the home, it would be lost behind a wall
    BASE::Vector3 m_dragStart;  ///< where the press met the drag plane
    BASE::Vector3 m_planePoint; ///< both drag planes pass through it
    QPoint m_pointer;           ///< when the light was last moved
    QElapsedTimer m_moveTimer;  ///< since the last move that was applied
};

} // namespace Brenlix::MANIPULATION
