#pragma once

#include "globals/options/EnvironmentOptions.h"
#include "workbench/commands/OptionChanges.h"
#include "workbench/commands/ProjectCmd.h"

#include <QObject>

namespace Brenlix::COMMANDS {

/// Records one gesture on the sun's settings. Its maker applies the values himself.
class SunOptionCmd : public QObject, public ProjectCmd {
    Q_OBJECT

public:
    SunOptionCmd();

    void addPreOption(E_EnvironmentOption option, const QVariant& value);
    void addPostOption(E_EnvironmentOption option, const QVariant& value) {
        m_options.setPost(option, value);
    }

    /// Sets a value in the environment and adds it as the one after the gesture.
    void apply(E_EnvironmentOption option, const QVariant& value);

    /// Ends the gesture: whether it has changed anything. Only what has changed is kept.
    bool isValid() { return m_options.validate(); }
    bool isChange() override { return isValid(); }

Q_SIGNALS:
    /// What `undo` and `redo` have set.
    void commandSetOption(Brenlix::E_EnvironmentOption option, QVariant value);

protected:
    bool canApply() override { return isValid(); }
    void apply(Side side) override;

private:
    using Values = OptionChanges<E_EnvironmentOption>::Values;

    void setOptions(Values values);
    void restoreOwnLight();

    OptionChanges<E_EnvironmentOption> m_options;
    Values m_ownLight; ///< temperature and power before the gesture: moving the sun overwrites both
};

} // namespace Brenlix::COMMANDS
