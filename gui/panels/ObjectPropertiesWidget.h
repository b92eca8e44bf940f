#pragma once

#include "globals/options/ObjectOptions.h"
#include "globals/units/MeasurementManager.h"
#include "gui/BaseWidget.h"
#include "gui/controls/Gesture.h"

#include <QMap>
#include <QVariant>

class QDial;
class QLabel;
class QLineEdit;

namespace Brenlix::GUI {

class LengthField;
class NumberField;
class PushButton;

/// The size, rotation, position and name of the selected object. Lengths are in centimetres and shown in the
/// arrangement unit, angles are in degrees. No setter emits a signal; an unknown axis or direction is
/// ignored.
///
/// The edits in one control are one change, which ends after a pause of a second or at another control.
class ObjectPropertiesWidget : public BaseWidget {
    Q_OBJECT

public:
    explicit ObjectPropertiesWidget(QWidget* parent);

    // Size

    void setCurrentSize(const double& size, const E_AxisType& axis);
    unsigned int getCurrentSize(const E_AxisType& axis) const; ///< truncated
    void setObjectScaleable(const bool& scaleable);
    void setTransformUniform(const bool& uniform);
    bool transfromUniform() const;
    void enableDimensionWidget(const bool& enabled);

    // Rotation

    void setCurrentRotation(const double& degrees, const E_RotAxisType& axis);
    int getCurrentRotation(const E_RotAxisType& axis) const; ///< truncated
    void setRotationAxisState(const E_RotAxisType& axis, const bool& enabled);
    bool getRotationAxisState(const E_RotAxisType& axis) const;
    void enableRotationWidget(const bool& enabled);

    // Position

    void setCurrentDistance(const double& distance, const E_DirectionType& direction);
    double getCurrentDistance(const E_DirectionType& direction) const; ///< -1 for an unknown direction
    void setObjectSize(const double& first, const double& second);
    void setParentSize(const double& first, const double& second);
    void showDistance(const bool& shown);       ///< the one to the parent
    void showParentPosition(const bool& shown); ///< the four on the parent, and the buttons that set them
    void setWallParent();
    void setOtherParent();
    void enablePositionWidget(const bool& enabled);

    // Properties

    void setCurrentObjectName(const QString& name);
    void setParentName(const QString& name);
    QString getParentName() const;
    void setChildObjects(const QString& text);

    /// Asks for all values again.
    void requestUpdate();

Q_SIGNALS:
    void widgetSetOption(Brenlix::E_ObjectOption option, const QVariant& value1, const QVariant& value2);
    void changeStarted();
    void changeFinished();

protected:
    /// The user has turned to `control`: that ends the change of any other.
    void handleStopManipulation(QObject* control);

    void updateLanguage() override { requestUpdate(); } ///< for the numbers in the labels

protected Q_SLOTS:
    void handleArrangementUnitChanged();

private:
    struct RotationControls {
        PushButton* allowed = nullptr;
        QDial* dial = nullptr;
        NumberField* field = nullptr;
    };

    // In ObjectPropertiesWidget_Layout.cpp
    void init();
    QWidget* makeHeader(BaseWidget* body, const char* title, bool open = true);
    BaseWidget* makeSizeBody();
    QLayout* makeSizeColumn(E_AxisType axis, const char* title);
    BaseWidget* makeRotationBody();
    QLayout* makeAxisSwitch(E_RotAxisType axis, const char* name, const char* caption);
    QWidget* makeDial(E_RotAxisType axis);
    QWidget* makeRotationField(E_RotAxisType axis);
    QLayout* makeResetRow(E_ObjectOption option, const char* caption);
    BaseWidget* makePositionBody();
    QWidget* makeParentPosition();
    QLayout* makePositionButtons();
    QWidget* makeParentDistance();
    QWidget* makeDistanceField(E_DirectionType direction, int width);
    BaseWidget* makePropertiesBody();

    /// A button that is a whole change; `send` emits its option.
    PushButton* makeChangeButton(const QString& name, const std::function<void()>& send);

    /// Opens or continues the change of `control` with this value.
    void edit(QWidget* control, E_ObjectOption option, int which, const QVariant& value);
    void center(E_DirectionType direction, E_DirectionType opposite);
    QString describeArea(double first, double second) const;

    BaseWidget *m_dimensionEditor, *m_rotationBody, *m_positionBody, *m_compass;
    QWidget *m_parentPosition, *m_parentDistance;
    QLabel *m_notScaleable, *m_parentSize, *m_objectSize, *m_parentName, *m_childObjects;
    QLineEdit* m_name;
    PushButton* m_uniform;
    QList<QWidget*> m_alignButtons;
    QMap<E_AxisType, LengthField*> m_sizes;
    QMap<E_RotAxisType, RotationControls> m_rotations;
    QMap<E_DirectionType, LengthField*> m_distances;

    E_MeasurementUnit m_unit = E_MU_CM; ///< kept here, since the manager reads it from the settings each time
    QObject* m_lastControl = nullptr;
    Gesture m_gesture;
};

} // namespace Brenlix::GUI
