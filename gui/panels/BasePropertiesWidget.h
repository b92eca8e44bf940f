#pragma once

#include "gui/BaseWidget.h"
#include "gui/controls/Gesture.h"

#include <QVariant>

namespace Brenlix::GUI {

/// How the floor-plan panels talk to the application: in options of `E_FloorplanOption`.
///
/// A framed option is a gesture: a start, values, and a finish after a pause, at another option or when the
/// mouse leaves. A plain option is one message. A panel passes on what its children say.
class BasePropertiesWidget : public BaseWidget {
    Q_OBJECT

public:
    explicit BasePropertiesWidget(QWidget* parent);

    virtual bool isEditingActive() const;
    virtual void forceFinishEditing();

public Q_SLOTS:
    /// Shows a value in the panel or child that it belongs to. Emits nothing.
    void setOption(int option, const QString& id, const QVariant& value);

Q_SIGNALS:
    void widgetStartOption(int option, const QString& id);
    void widgetSetOption(const QVariant& value); ///< of the option that was started
    void widgetFinishedOption();                 ///< may come again when the mouse leaves
    void widgetSetOption(int option, const QString& id, const QVariant& value);

protected:
    virtual bool handlesOption(int option) const = 0;
    virtual bool hasOptionFramedSignalSystem(int option) const = 0;
    virtual void setOptionImpl(int option, const QString& id, const QVariant& value) = 0;

    void emitOption(int option, const QString& id, const QVariant& value);

    void addChild(BasePropertiesWidget* child);
    void removeChild(BasePropertiesWidget* child);

    /// The buttons that send `option` with an `E_CycleDirectionType`; their texts are marked by `QT_TR_NOOP`.
    QLayout* makeStepRow(int option, const char* previous, const char* next);

    void leaveEvent(QEvent* event) override;

private:
    static constexpr int NO_OPTION = -1;

    Gesture m_gesture; ///< of the current option
    int m_currentOption = NO_OPTION;
    QList<BasePropertiesWidget*> m_children;
};

} // namespace Brenlix::GUI
