#pragma once

#include "base/scene/Light.h"
#include "workbench/commands/OptionChanges.h"

#include <QObject>
#include <QTimer>
#include <QUndoCommand>

namespace Brenlix::COMMANDS {

/// One gesture in the light panel, on one light.
///
/// While it lasts, its maker holds the workspace lock and every value is applied at once; the scene follows
/// at most every 40 ms. On the undo stack the command takes the lock itself, and does nothing when it can't.
class LightOptionCmd : public QObject, public QUndoCommand {
    Q_OBJECT

public:
    LightOptionCmd();
    ~LightOptionCmd() override;

    /// Notes what the light is like before the gesture. Only the first light that is found counts.
    void setLightId(const QString& lightId);
    void addPostOption(E_LightOption option, const QVariant& value); ///< a null value is ignored

    /// Ends the gesture: whether it has changed anything. Only what has changed is kept.
    bool isValid() { return m_options.validate(); }

    void redo() override;
    void undo() override;

Q_SIGNALS:
    /// What `undo` and `redo` have set. The values of the gesture itself are not sent back.
    void commandSetOption(Brenlix::E_LightOption option, QString lightId, QVariant value);

private:
    using Values = OptionChanges<E_LightOption>::Values;

    void replay(const Values& values, bool isUndo);
    void updateOptions(const Values& values); ///< of the light in the model
    void updateLight();                       ///< in the scene, with its marker if that is behind
    void updateLightWidget();
    void showSkippedValues();

    OptionChanges<E_LightOption> m_options;
    SmartPtr<BASE::Light> m_light;

    // Before the gesture. Choosing a lamp type overwrites all of them, and setting the power the last two.
    int m_temperature = 0;
    float m_powerScale = 0.0f, m_illuminantPower = 0.0f;

    QTimer m_throttleTimer; ///< the scene waits while it runs
    bool m_sceneIsBehind = false;
    bool m_markerIsBehind = false;
};

} // namespace Brenlix::COMMANDS
