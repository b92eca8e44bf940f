#pragma once

#include "globals/options/FloorplanOptions.h"

#include <QObject>
#include <QString>
#include <QVariant>
#include <QVector2D>

namespace Brenlix::FLOORCONSTRUCT {

/// The drawing's voice towards the floor-plan panel: each call becomes one `floorconstructSetOption`.
/// Lengths are in centimetres, angles in degrees.
class GuiStateDelegate : public QObject {
    Q_OBJECT

public:
    void constructVoidSelection() { send(E_FO_SELECTION, int(E_FS_NOTHING)); }
    void constructEdgeSelection() { send(E_FO_SELECTION, int(E_FS_WALL)); }
    void constructPointSelection() { send(E_FO_SELECTION, int(E_FS_WALL_POINT)); }
    void constructRoomSelection() { send(E_FO_SELECTION, int(E_FS_ROOM)); }

    void constructPointPositionChanged(QVector2D position) { send(E_FO_WALL_POINT_POSITION, position); }

    void constructEdgePositionChanged(QVector2D position) { send(E_FO_WALL_POSITION, position); }
    void constructEdgeLengthChanged(float length) { send(E_FO_WALL_LENGTH, length); }
    void constructEdgeAngleChanged(float angle) { send(E_FO_WALL_ANGLE, angle); }
    void constructEdgeReferenceChanged(E_ConstructEdgeReference reference) {
        send(E_FO_WALL_REFERENCE, int(reference));
    }

    void isSketchChanged(bool sketch) { send(E_FO_IS_SKETCH, sketch); }
    void roomHeightChanged(float height) { send(E_FO_ROOM_HEIGHT, height); }
    void wallThicknessChanged(float thickness) { send(E_FO_WALL_THICKNESS, thickness); }
    void baseboardEnableChanged(bool enabled) { send(E_FO_BASE_BOARDS_ENABLED, enabled); }
    void topplaneEnableChanged(bool enabled) { send(E_FO_TOP_PLANES_ENABLED, enabled); }

    // These two also tell the toolbox, for a board that it builds in a room without another.
    void baseboardHeightChanged(float height);
    void basebaordThicknessChanged(float thickness);

Q_SIGNALS:
    /// The option is an `E_FloorplanOption`; the id is always empty.
    void floorconstructSetOption(int option, QString id, QVariant value);

private:
    void send(E_FloorplanOption option, const QVariant& value) {
        Q_EMIT floorconstructSetOption(option, QString(), value);
    }
};

} // namespace Brenlix::FLOORCONSTRUCT
