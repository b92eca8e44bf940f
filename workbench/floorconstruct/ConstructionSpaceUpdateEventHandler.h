#pragma once

#include "globals/SmartPtr.h"

#include <QObject>
#include <QSize>
#include <QVector2D>

namespace Brenlix::FLOORCONSTRUCT {
class FloorConstruct;
}

namespace Brenlix::WORKBENCH {

struct ConstructioSpaceStaticElements;

/// Keeps corner markers, snap lines and the distances of angle labels at one size on the screen, while the
/// user zooms and resizes the view from above.
class ConstructionSpaceUpdateEventHandler : public QObject {
    Q_OBJECT

public:
    ConstructionSpaceUpdateEventHandler(const ConstructioSpaceStaticElements& staticElements,
                                        SmartPtr<FLOORCONSTRUCT::FloorConstruct> construct);
    ~ConstructionSpaceUpdateEventHandler() override;

    void handleResized(QSize size); ///< in pixels; a view without width is ignored

    // All are 1 until a size has come.
    float getScreenPixelUnitRatio() const { return m_screenPixelUnitRatio; } ///< centimetres per pixel
    float getRelativeWallPointWidgetScale() const { return m_wallPointWidgetScale; }
    float getRelativeSnapLineStrength() const { return m_snapLineStrength; }

public Q_SLOTS:
    void handleOrthographicSizeChanged(QVector2D size); ///< what the camera sees, in centimetres

    /// Applies the sizes again: what an undo brings back may date from another zoom. Takes the red marks of a
    /// refused closing away, as the chain may be another now.
    void undoRedoTriggered();

private:
    void recalculate();
    void calculateScreenPixelUnitRatio();
    void calculateWallPointWidgetScale();
    void calculateSnapLineStrength();

    void applySizes();
    void updateWallPointWidgetScale();
    void updateAngleOverlayDistance();
    void updateSnapLineStrength();

    SmartPtr<FLOORCONSTRUCT::FloorConstruct> m_floorConstruct;
    const ConstructioSpaceStaticElements& m_staticElementsRef;
    QVector2D m_orthographicSize{1.0f, 1.0f};
    QSize m_viewportSize{1, 1};
    float m_screenPixelUnitRatio = 1.0f;
    float m_wallPointWidgetScale = 1.0f;
    float m_snapLineStrength = 1.0f;
};

} // namespace Brenlix::WORKBENCH
