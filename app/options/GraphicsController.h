#pragma once

#include "app/BaseController.h"
#include "app/options/GraphicSettings.h"

namespace Brenlix::GUI {
class GraphicOptionWidget;
}

namespace Brenlix {

/// Chooses the graphic options at the start, and serves the page on which the user changes them.
class GraphicsController : public BaseController {
    Q_OBJECT

public:
    /// After the renderer's start, and before its window is made.
    explicit GraphicsController(QObject* parent);

    void applyOptions() const; ///< before the scene is built
    void showHint() const;     ///< if the graphics card is new to us, and can't do everything

    void initGui() override;

Q_SIGNALS:
    void restartRequested();

private:
    template<typename Value>
    void follow(void (GUI::GraphicOptionWidget::*signal)(Value), Value GraphicSettings::*setting);
    void edit(const GraphicSettings& settings, bool isChange);
    void showFeatures();
    void enableButtons(bool enabled);
    void saveChanges();

    const QString m_device;
    GraphicSettings m_standard;
    GraphicSettings m_started; ///< those of the start: quality and samples hold until the end
    GraphicSettings m_edited;  ///< on the page
    bool m_isListedAsLimited = false;
    GUI::GraphicOptionWidget* m_page = nullptr;
};

} // namespace Brenlix
