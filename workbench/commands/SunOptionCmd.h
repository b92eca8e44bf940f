#pragma once

#include "globals/EnvironmentOptions.h"
#include "workbench/commands/OptionChanges.h"
#include "workbench/commands/ProjectCmd.h"

#include <QObject>

namespace Brenlix::COMMANDS {

/// Records one gesture on the sun's settings. Its maker applies the values himself: the first `redo` does
/// nothing.
class SunOptionCmd : public QObject, public ProjectCmd {
    Q_OBJECT

public:
    SunOptionCmd();

    void addPreOption(E_EnvironmentOption option, const QVariant& value) { m_options.setPre(option, value); }
    void addPostOption(E_EnvironmentOption option, const QVariant& value) {
        m_options.setPost(option, value);
    }

    /// Ends the gesture: whether it has changed anything. Only what has changed is kept.
    bool isValid() { return m_options.validate(); }

    void redo() override;
    void undo() override;

Q_SIGNALS:
    /// What `undo` and `redo` have set.
    void commandSetOption(Brenlix::E_EnvironmentOption option, QVariant value);

private:
    void setOptions(OptionChanges<E_EnvironmentOption>::Values values);

    OptionChanges<E_EnvironmentOption> m_options;
    bool m_skipNextRedo = true;
};

} // namespace Brenlix::COMMANDS
