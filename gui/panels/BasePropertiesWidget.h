#pragma once

#include "gui/BaseWidget.h"

#include <QTimer>
#include <QVariant>

namespace Brenlix::GUI {

/// How the floor-plan panels talk to the application: in options of `E_FloorplanOption`.
///
/// A framed option is an edit that goes on for a while: a start, values, and a finish after a pause, at
/// another option or when the mouse leaves. A plain option is one message. A panel passes on what its
/// children say.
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

    /// At most one of the children has an open edit.
    void addChild(BasePropertiesWidget* child);
    void removeChild(BasePropertiesWidget* child);

    /// The buttons that send `option` with an `E_CycleDirectionType`; their texts are marked by `QT_TR_NOOP`.
    QLayout* makeStepRow(int option, const char* previous, const char* next);

    void leaveEvent(QEvent* event) override;

protected Q_SLOTS:
    void editTimeout();
    void handleWidgetStartOption(int option, const QString& id);
    void handleWidgetFinishedOption();

private:
    static constexpr int NO_OPTION = -1;

    void finishChildren();

    QTimer m_editTimer;
    bool m_isEditing = false;
    int m_currentOption = NO_OPTION;
    QList<BasePropertiesWidget*> m_children;
};

} // namespace Brenlix::GUI
