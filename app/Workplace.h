#pragma once

#include "globals/errorcodes/PotentialErrorCode.h"
#include "rozozodozeri/Action.h"

#include <QObject>

#include <memory>
#include <vector>

namespace Brenlix::RENDERHOST {
class SceneBuilder;
}

namespace Brenlix::PROJECTMANAGER {
class WorkSpaceManager;
}

namespace Brenlix::SCRIPTAPI {
class WebActionHandler;
}

namespace Brenlix {

class GraphicsController;
class InputController;
class ServerController;
class WindowController;

/// Server, renderer, window and workspace, with the controllers between them: sets them up in the order that
/// they need, and takes them down again. There is one in the life of a process.
class Workplace : public QObject {
    Q_OBJECT

public:
    Workplace();
    ~Workplace() override; ///< takes down as much as has been set up

    // The start, in this order. Those that answer false have told the user why.
    bool connectToServer(const QString& accessCode);
    bool open();
    /// Offers unsaved work back, or else performs the actions of the command line.
    void begin(const std::vector<ROZOZODOZERI::Action>& actions);

    /// Those that load a project wait until the user is signed in.
    void perform(const std::vector<ROZOZODOZERI::Action>& actions);

    bool mayClose(); ///< asks about unsaved changes
    /// What the next start has to perform to go on where `mayClose` has ended this one.
    std::vector<ROZOZODOZERI::Action> getActionsToResume() const;
    bool keepWork(); ///< for the next start, as the program may have to end. False when it can't be written
    static bool mayLoseWork(); ///< asks the user, when that has failed at the end of the session
    void stopWork();           ///< no job begins any more, and nothing is drawn
    bool rescue(); ///< both at once, after a fatal error; true when unsaved changes have been written

    static void reportDamagedInstallation(const QString& detail);

Q_SIGNALS:
    void stepBegun(const QString& text); ///< of the start
    void endRequested(bool restart);

private:
    void performWaiting(); ///< once the user is signed in
    void beginStep(E_PotentialErrorCode code, const QString& text);
    bool checkMedia(); ///< tells the user of a folder that is missing
    bool startRenderer();
    void createWindow();
    void createControllers();
    void createScene();
    void showWindow();

    void stopRendering();
    void takeDownScene();

    std::unique_ptr<RENDERHOST::SceneBuilder> m_scene;
    bool m_isOpen = false;
    std::vector<ROZOZODOZERI::Action> m_waitingActions;

    // Children
    ServerController* const m_server;
    GraphicsController* m_graphics = nullptr;
    PROJECTMANAGER::WorkSpaceManager* m_projects = nullptr;
    WindowController* m_window = nullptr;
    InputController* m_input = nullptr;
    SCRIPTAPI::WebActionHandler* m_webActions = nullptr;
};

} // namespace Brenlix
