#pragma once

#include "app/BaseController.h"
#include "rozozodozeri/Action.h"

namespace Brenlix::PROJECTMANAGER {
class WorkSpaceManager;
}

namespace Brenlix::SCRIPTAPI {

/// Does what the server's pages and the command line ask for: each action as a job, in their order.
class WebActionHandler : public BaseController {
    Q_OBJECT

public:
    WebActionHandler(QObject* parent, PROJECTMANAGER::WorkSpaceManager& projects);

    void perform(const std::vector<ROZOZODOZERI::Action>& actions);

private:
    bool process(const ROZOZODOZERI::Action& request); ///< false for one that means nothing
    static bool showWidget(const QString& name);

    PROJECTMANAGER::WorkSpaceManager& m_projects;
};

} // namespace Brenlix::SCRIPTAPI
