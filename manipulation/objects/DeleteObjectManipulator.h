#pragma once

#include "manipulation/ManipulatorBase.h"

#include <memory>
#include <string>

namespace Brenlix::COMMANDS {
class DeleteObjectCmd;
}

namespace Brenlix::MANIPULATION {

/// Deletes the object that is clicked, at the press. The wall of a door or window closes in the same step.
class DeleteObjectManipulator : public ManipulatorBase {
public:
    explicit DeleteObjectManipulator(const std::string& objectId);
    ~DeleteObjectManipulator() override;

    QString getManipulationName() const override;

protected:
    using ManipulatorBase::finishManipulation;

    bool initialiseManipulation(QEvent* event) override;
    bool manipulate(QEvent*) override { return true; }
    bool finishManipulation() override;
    bool abort() override { return true; } ///< nothing has changed before the finish
    bool isValid() const override;

private:
    const std::string m_objectId;
    std::unique_ptr<COMMANDS::DeleteObjectCmd> m_command;
};

} // namespace Brenlix::MANIPULATION
