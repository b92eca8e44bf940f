#pragma once

#include "manipulation/objects/BaseTransformObjectManipulator.h"

namespace Brenlix::COMMANDS {
class RotateObjectCmd;
}

namespace Brenlix::MANIPULATION {

/// Turns a piece of furniture: by dragging around its centre, about the axes that the workspace leaves free,
/// or by keys, each pair about one axis. It keeps its gap to what it stands on, and stays out of the walls.
class RotateObjectManipulator : public BaseTransformObjectManipulator {
public:
    explicit RotateObjectManipulator(const std::string& objectId);
    ~RotateObjectManipulator() override;

    QString getManipulationName() const override;

protected:
    using ManipulatorBase::finishManipulation;

    bool begin(Input input) override;
    std::unique_ptr<KeyHelper> createKeyHelper() override;
    void followMouse(const QMouseEvent& move) override;
    bool finishManipulation() override;
    bool abort() override;

private:
    std::unique_ptr<COMMANDS::RotateObjectCmd> m_command;
    QPoint m_centre;          ///< of the object, on the screen; it may lie outside
    bool m_isSettled = false; ///< the first move does no more than that
    QPoint m_startDirection;  ///< from the centre to where one of the next has led
};

} // namespace Brenlix::MANIPULATION
