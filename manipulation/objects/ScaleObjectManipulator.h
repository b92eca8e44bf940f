#pragma once

#include "manipulation/objects/BaseTransformObjectManipulator.h"

namespace Brenlix::COMMANDS {
class ScaleObjectCmd;
}

namespace Brenlix::MANIPULATION {

class LiftedOpening;

/// Resizes an object by dragging or by keys, up to the height of the room, if the catalog allows it. A door
/// or window keeps its depth, and gets a new opening at the end.
class ScaleObjectManipulator : public BaseTransformObjectManipulator {
public:
    explicit ScaleObjectManipulator(const std::string& objectId);
    ~ScaleObjectManipulator() override;

    QString getManipulationName() const override;

protected:
    using ManipulatorBase::finishManipulation;

    bool begin(Input input) override;
    std::unique_ptr<KeyHelper> createKeyHelper() override;
    void followMouse(const QMouseEvent& move) override;
    bool finishManipulation() override;
    bool abort() override;

private:
    bool recordWithOpening(); ///< false when the new opening doesn't fit
    void resetToInitialState();
    void showResult();

    std::unique_ptr<COMMANDS::ScaleObjectCmd> m_command;
    std::unique_ptr<LiftedOpening> m_opening;
    double m_wallHeight = 0;
};

} // namespace Brenlix::MANIPULATION
