#pragma once

#include "manipulation/ManipulatorBase.h"
#include "workbench/commands/Placement.h"

#include <QPoint>
#include <memory>
#include <optional>
#include <string>

class QKeyEvent;
class QMouseEvent;

namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::MANIPULATION {

class KeyHelper;

/// What turning and resizing have in common: the gesture is a drag with the left button or a run of held
/// keys, as its first event decides, and ignores the other kind of input.
class BaseTransformObjectManipulator : public ManipulatorBase {
public:
    ~BaseTransformObjectManipulator() override;

protected:
    enum class Input { MOUSE, KEYS };

    explicit BaseTransformObjectManipulator(const std::string& objectId);

    bool initialiseManipulation(QEvent* event) override;
    bool manipulate(QEvent* event) override;
    bool isValid() const override { return bool(m_object); }

    /// Takes the lock and whatever else the gesture needs. False cancels it.
    virtual bool begin(Input input) = 0;
    virtual std::unique_ptr<KeyHelper> createKeyHelper() = 0; ///< after `begin`
    virtual void followMouse(const QMouseEvent& move) = 0;

    const SmartPtr<WORKBENCH::WorkSpace> m_workSpace;
    const SmartPtr<MODEL::Object> m_object;
    QPoint m_pressPosition;
    /// After `begin`. Each step starts from there: walls may have pushed the object on the way.
    std::optional<WORKBENCH::Placement> m_start;

private:
    bool handleMouseEvent(const QMouseEvent& event);
    bool handleKeyEvent(const QKeyEvent& event);

    std::unique_ptr<KeyHelper> m_keyHelper; ///< null in a drag
};

} // namespace Brenlix::MANIPULATION
