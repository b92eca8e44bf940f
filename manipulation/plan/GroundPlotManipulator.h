#pragma once

#include "globals/options/FloorplanOptions.h"
#include "manipulation/ManipulatorBase.h"
#include "workbench/commands/GroundPlot.h"

#include <QPoint>
#include <optional>
#include <set>

class QKeyEvent;
class QMouseEvent;

namespace Brenlix::MANIPULATION {

/// Moves or scales the background image of the floor plan, for one drag or for as long as keys are held. The
/// project is not changed by that, as the image is not saved with it.
class GroundPlotManipulator : public ManipulatorBase {
public:
    explicit GroundPlotManipulator(E_GroundPlotOption option); ///< `E_GPO_TRANSLATE` or `E_GPO_SCALE`

    QString getManipulationName() const override;

protected:
    bool initialiseManipulation(QEvent* event) override;
    bool manipulate(QEvent* event) override;
    bool finishManipulation() override;
    using ManipulatorBase::finishManipulation;
    bool abort() override;
    bool isValid() const override;

private:
    /// Where the mouse has taken hold of the image.
    struct Grip {
        Qt::MouseButton button;
        QPoint pixel;
        BASE::Vector2 hit; ///< on the plan
    };

    bool moves() const { return m_option == E_GPO_TRANSLATE; }

    bool handleMouseDown(const QMouseEvent& event);
    bool handleMouseEvent(const QMouseEvent& event);
    bool dragTo(const QPoint& pixel); ///< false where the pointer is not over the scene

    bool handleKeyEvent(const QKeyEvent& event);
    void handleKeyTimer();

    void setTranslation(const BASE::Vector2& translation);
    void setScale(const BASE::Vector2& scale); ///< refuses an image that is too small or too large
    void pushCommands();

    const E_GroundPlotOption m_option;
    const COMMANDS::GroundPlot m_plot;
    const BASE::Vector2 m_planeSize;
    const COMMANDS::GroundPlot::Placement m_initial;
    COMMANDS::GroundPlot::Placement m_current;

    std::optional<Grip> m_grip; ///< none when the keys are at work
    std::set<int> m_heldKeys;
    std::set<int> m_newKeys; ///< that haven't moved anything yet
    QTimer m_keyTimer;
};

} // namespace Brenlix::MANIPULATION
