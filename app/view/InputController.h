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
    void stop() { m_hasStopped = true; } ///< the render loop is not to be started again

    void initScene() override;
    void finishEditing() override { m_input.getDriver().finishManipulator(); }
    void undoRedoDone() override { m_input.getDriver().pause(); }
    void projectReplaced() override { wake(); }

private:
    /// The render loop runs at full speed for a little while after anything that can have changed the
    /// picture. Then it slows down, and the floor plan, whose tools don't ask for their frames, isn't drawn
    /// any more.
    void wake();
    void setLoopInterval(int interval);
    void renderFrame();
    bool eventFilter(QObject* watched, QEvent* event) override;
    static void handleResized(QSize size);

    /// Whether a key that was pressed in the 3D view, and is still held, repeats itself to the control that
    /// has the focus by now. There it would call the view back and walk on, or change a value.
    bool isLeftOver(const QKeyEvent& press);

    ViewInput m_input;
    bool m_isKeyOfView = false; ///< the last one that was pressed
    ulong m_lastKeyRelease = 0; ///< as the events tell the time
    int m_turnsUntilRest = 0;   ///< of the render loop
    bool m_hasStopped = false;
};

} // namespace Brenlix
