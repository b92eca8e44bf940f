#pragma once

#include "globals/KeyTimer.h"
#include "manipulation/KeyHelper.h"
#include "manipulation/objects/PlacedObjectManipulator.h"

#include <array>
#include <bitset>

namespace Brenlix::MANIPULATION {

/// Lets the selected object glide for as long as keys are held: the arrows along its parent, plus and minus
/// off it and onto it. Presses that follow each other closely are one move.
class MoveObjectKeyManipulator : public PlacedObjectManipulator {
public:
    explicit MoveObjectKeyManipulator(const std::string& objectId);

protected:
    using ManipulatorBase::finishManipulation;

    bool initialiseManipulation(QEvent* event) override;
    bool manipulate(QEvent* event) override;
    bool finishManipulation() override;

private:
    bool updateKeyState(const QKeyEvent& event); ///< false for what is none of its keys
    void calulateMoveAxis();
    void glideFor(qint64 milliseconds);

    std::bitset<KeyHelper::NUM_DIRECTIONS> m_held;
    std::array<BASE::Vector3, KeyHelper::NUM_DIRECTIONS> m_axes; ///< in the world, as seen at the start
    bool m_fast = false;
    KeyTimer m_keyTimer; ///< since the last change of a key
};

} // namespace Brenlix::MANIPULATION
