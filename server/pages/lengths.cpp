#include "server/pages/lengths.h"

#include <cmath>

namespace Brenlix::SERVER {

namespace {

struct Unit {
    const char* name;
    double millimetres;
    double steps; ///< of the last digit, in one unit
};

constexpr Unit UNITS[] = {
    {"cm", 10, 10}, {"mm", 1, 1}, {"m", 1000, 1000}, {"in", 25.4, 10}, {"ft", 304.8, 100}};

const Unit& unitOf(const QString& name) {
    for (const Unit& unit : UNITS)
        if (name == unit.name) return unit;
    return UNITS[0];
}

} // namespace

bool isUnit(const QString& name) {
    return name == unitOf(name).name;
}

QString lengthText(int millimetres, const QString& unitName, Language language) {
    const Unit& unit = unitOf(unitName);
    QString number = QString::number(std::round(millimetres / unit.millimetres * unit.steps) / unit.steps);
    if (language == GERMAN) number.replace('.', ',');
    return number + ' ' + unit.name;
}

} // namespace Brenlix::SERVER
