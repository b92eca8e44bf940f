#pragma once

#include "workbench/scene/AffectedObject.h"

#include <QObject>

namespace Brenlix::WORKBENCH {

/// Carries one change of the model to all that mirrors it: the scene, the collision handlers, the measurement
/// and the selection.
///
/// Whoever replays several changes asks for no frame with each, and calls `updateRenderFrame` after the last.
class UpdateHandler : public QObject {
    Q_OBJECT

public:
    static UpdateHandler* getInstance();

Q_SIGNALS:
    void objectUpdated(BASE::BaseObjectPtr obj);

public Q_SLOTS:
    /// The four stages below, in their order.
    void updateObject(T_AffectedObj aobj, bool update_frame);

    /// Also selects a selected object again: its new part of the scene doesn't know that it is.
    void updateScene(T_AffectedObj aobj);
    void updateCollision(T_AffectedObj aobj);
    void updateBreakthroughCollision(T_AffectedObj aobj);
    void updateMeasurement(T_AffectedObj aobj);

    /// Refreshes the gizmos and the properties of the selection, and asks for one frame.
    void updateRenderFrame();

protected:
    UpdateHandler() = default;

private:
    static UpdateHandler* s_instance;
};

} // namespace Brenlix::WORKBENCH
