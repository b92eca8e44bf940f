#pragma once

#include "manipulation/KeyHelper.h"
#include "manipulation/objects/PlacedObjectManipulator.h"

#include <QElapsedTimer>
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
    bool updateKeyState(const QEvent* event); ///< false for what is none of its keys
    void calulateMoveAxis();
    void startGliding();
    void handleMoveTimer();
    void glideUntil(ulong time); ///< of a key event
    void glideFor(qint64 milliseconds);

    std::bitset<KeyHelper::NUM_DIRECTIONS> m_held;
    std::array<BASE::Vector3, KeyHelper::NUM_DIRECTIONS> m_axes; ///< in the world, as seen at the start
    bool m_fast = false;
    QTimer m_moveTimer;
    QElapsedTimer m_tickClock; ///< since the last tick
    qint64 m_due = 0;          ///< milliseconds that the next tick makes good
    qint64 m_glided = 0;       ///< milliseconds since the last key event
    ulong m_keyTime = 0;       ///< of that event
};

} // namespace Brenlix::MANIPULATION
