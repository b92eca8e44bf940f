// What it costs to show an object's values, as each mouse move of a drag does, beside bare Qt fields.

#include "gui/panels/ObjectPropertiesWidget.h"

#include <QDial>
#include <QDoubleSpinBox>
#include <QLabel>
#include <QLineEdit>
#include <QVBoxLayout>
#include <benchmark/benchmark.h>

using namespace Brenlix;

namespace {

/// Never the same twice in a row.
double next(double value) {
    return value < 300 ? value + 1.5 : 1;
}

void refreshPanel(benchmark::State& state) {
    GUI::ObjectPropertiesWidget panel(nullptr);
    panel.show();
    double value = 0;
    for (auto _ : state) {
        value = next(value);
        panel.setCurrentObjectName("Sofa");
        panel.setParentName("Boden");
        panel.setChildObjects("2");
        panel.setObjectSize(value, value);
        panel.setParentSize(value, value);
        for (const E_AxisType axis : {E_AT_WIDTH, E_AT_HEIGHT, E_AT_DEPTH})
            panel.setCurrentSize(value, axis);
        for (const E_RotAxisType axis : {E_RA_X, E_RA_Y, E_RA_Z})
            panel.setCurrentRotation(value, axis);
        for (const E_DirectionType direction : {E_DT_NORTH, E_DT_EAST, E_DT_SOUTH, E_DT_WEST, E_DT_PARENT})
            panel.setCurrentDistance(value, direction);
    }
}
BENCHMARK(refreshPanel);

void refreshBareFields(benchmark::State& state) {
    QWidget window;
    QLineEdit name;
    QLabel parent, children, areas[2];
    QDoubleSpinBox fields[11];
    QDial dials[3];
    auto* const column = new QVBoxLayout(&window);
    for (QWidget* const widget : std::initializer_list<QWidget*>{&name, &parent, &children, areas, areas + 1})
        column->addWidget(widget);
    for (QDoubleSpinBox& field : fields) {
        field.setRange(0, 10000);
        field.setSuffix("cm");
        column->addWidget(&field);
    }
    for (QDial& dial : dials) {
        dial.setRange(0, 359);
        column->addWidget(&dial);
    }
    window.show();

    double value = 0;
    for (auto _ : state) {
        value = next(value);
        name.setText("Sofa");
        parent.setText("Boden");
        children.setText("2");
        for (QLabel& area : areas)
            area.setText(QString::number(value, 'f', 1) + " x " + QString::number(value, 'f', 1) + " cm");
        for (QDoubleSpinBox& field : fields)
            field.setValue(value);
        for (QDial& dial : dials)
            dial.setValue(int(value));
    }
}
BENCHMARK(refreshBareFields);

} // namespace
