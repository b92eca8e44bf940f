#pragma once

#include "app/BaseController.h"

#include <QVariant>
#include <memory>
#include <optional>

namespace Brenlix::GUI {
class FloorplanPropertiesWidget;
}

namespace Brenlix {

/// Joins the floor-plan panel to the drawing, and serves the actions that close the chain of walls and switch
/// snapping.
class FloorplanController : public BaseController {
    Q_OBJECT

public:
    explicit FloorplanController(QObject* parent);
    ~FloorplanController() override;

    void initGui() override;
    void initScene() override;
    void projectReplaced() override;
    void undoRedoDone() override { showValues(); }
    void releaseScene() override;

private:
    struct Editors;

    void startOption(int option, const QString& id);
    void setValue(const QVariant& value);
    void finishOption();
    void setPlainOption(int option, const QString& id, const QVariant& value);
    static void complete(const std::function<void()>& edit);

    static void switchChain();
    static void closeChain();
    static void showValues();

    GUI::FloorplanPropertiesWidget* m_panel = nullptr;
    std::unique_ptr<Editors> m_editors; ///< null while there is no scene
    std::optional<int> m_openOption;
};

} // namespace Brenlix
