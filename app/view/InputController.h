#pragma once

#include "app/BaseController.h"
#include "app/view/ViewInput.h"

namespace Brenlix {

/// Joins the 3D view to the workspace: its frames, its size and the user's input.
class InputController : public BaseController {
    Q_OBJECT

public:
    using BaseController::BaseController;

    RENDERHOST::EventHandler* getEventHandler() { return &m_input; }

    void initScene() override;
    void finishEditing() override { m_input.getDriver().dropManipulator(); }
    void undoRedoDone() override { m_input.getDriver().pause(); }

private:
    static void handleResized(QSize size);

    ViewInput m_input;
};

} // namespace Brenlix
