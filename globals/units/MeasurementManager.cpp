#include "globals/units/MeasurementManager.h"

#include "globals/settings/ConfigManager.h"
#include "globals/units/decimalText.h"

#include <QComboBox>
#include <QRegularExpression>
#include <cmath>

namespace Brenlix {

namespace {

/// A unit for one dimension. `per` internal units are `count` of its own.
struct Unit {
    double per;
    double count;
    const char* abbreviation;
    int decimals;
    double step; ///< of the fields where it is entered
};

constexpr Unit MILLIMETRE{1, 10, "mm", 0, 5};
constexpr Unit CENTIMETRE{1, 1, "cm", 1, 0.5};
constexpr Unit METRE{100, 1, "m", 3, 0.005};
constexpr Unit INCH{2.54, 1, "in", 2, 0.2};
constexpr Unit FOOT{30.48, 1, "ft", 3, 0.5};
constexpr Unit SQUARE_METRE{1e4, 1, "m²", 3, 0.5};
constexpr Unit SQUARE_FOOT{929.0304, 1, "sq ft", 3, 0.5};
constexpr Unit CUBIC_METRE{1e6, 1, "m³", 3, 0.5};
constexpr Unit CUBIC_FOOT{28316.846592, 1, "cft", 3, 0.5};
constexpr Unit WITHOUT_DIMENSION{1, 1, nullptr, 1, 0.5};

bool isImperial(E_MeasurementUnit unit) {
    return unit == E_MU_IN || unit == E_MU_FT;
}

const Unit& find(E_MeasurementDimension dimension, E_MeasurementUnit unit) {
    switch (dimension) {
    case E_MD_LINEAR:
        break;
    case E_MD_SQUARED:
        return isImperial(unit) ? SQUARE_FOOT : SQUARE_METRE;
    case E_MD_CUBIC:
        return isImperial(unit) ? CUBIC_FOOT : CUBIC_METRE;
    default:
        return WITHOUT_DIMENSION;
    }
    switch (unit) {
    case E_MU_MM:
        return MILLIMETRE;
    case E_MU_M:
        return METRE;
    case E_MU_IN:
        return INCH;
    case E_MU_FT:
        return FOOT;
    default:
        return CENTIMETRE;
    }
}

struct Preference {
    const char* key; ///< in the group "Locale"; its value is an abbreviation
    E_MeasurementUnit standard;
};
constexpr Preference CONSTRUCTION{"const_unit", E_MU_M};
constexpr Preference ARRANGEMENT{"arrange_unit", E_MU_CM};

constexpr QChar FRACTION_SLASH(0x2044); ///< of ½ and its like

/// With those of a keyboard in their place: 9′ 2½″ as 9' 2 1⁄2".
QString withoutPrintedMarks(const QString& text) {
    QString plain;
    for (const QChar sign : text)
        if (sign.decompositionTag() == QChar::Fraction)
            plain += ' ' + sign.decomposition();
        else
            plain += sign;
    return plain.replace(u'′', '\'').replace(u'’', '\'').replace(u'″', '"').replace(u'”', '"');
}

/// Without zeros at the end.
QString shortDecimalText(double value, int decimals) {
    const QLocale language = numberLocale();
    const QChar sign = language.decimalPoint();
    QString text = decimalText(value, decimals, language);
    if (!text.contains(sign)) return text;
    while (text.endsWith('0'))
        text.chop(1);
    if (text.endsWith(sign)) text.chop(1);
    return text;
}

E_MeasurementUnit preferredUnit(const Preference& preference) {
    const ConfigManager* config = ConfigManager::getInstance();
    if (!config->hasSetting("Locale", preference.key)) return preference.standard;
    const QString abbreviation = config->getSetting("Locale", preference.key).toString();
    return MeasurementManager::getInstance()->getMeasurementFromAbbrevation(abbreviation).second;
}

/// Whether that changes anything.
bool prefer(const Preference& preference, E_MeasurementUnit unit) {
    if (unit == preferredUnit(preference)) return false;
    const MeasurementManager* manager = MeasurementManager::getInstance();
    ConfigManager::getInstance()->setSetting("Locale", preference.key,
                                             manager->getMeasurementUnitAbbrevation(E_MD_LINEAR, unit));
    return true;
}

} // namespace

MeasurementManager* MeasurementManager::s_instance = nullptr;

MeasurementManager* MeasurementManager::getInstance() {
    if (!s_instance) s_instance = new MeasurementManager;
    return s_instance;
}

MeasurementManager::~MeasurementManager() {
    s_instance = nullptr;
}

double MeasurementManager::toMeasurementUnit(E_MeasurementDimension dimension, E_MeasurementUnit unit,
                                             double value) const {
    return value * find(dimension, unit).count / find(dimension, unit).per;
}

double MeasurementManager::fromMeasurementUnit(E_MeasurementDimension dimension, E_MeasurementUnit unit,
                                               double value) const {
    return value * find(dimension, unit).per / find(dimension, unit).count;
}

QString MeasurementManager::getMeasurementUnitAbbrevation(E_MeasurementDimension dimension,
                                                          E_MeasurementUnit unit) const {
    return find(dimension, unit).abbreviation;
}

QString MeasurementManager::getMeasurementUnitName(E_MeasurementDimension dimension,
                                                   E_MeasurementUnit unit) const {
    const std::pair<const Unit*, QString> names[] = {
        {&MILLIMETRE, tr("Millimeter")},
        {&CENTIMETRE, tr("Zentimeter")},
        {&METRE, tr("Meter")},
        {&INCH, tr("Inch")},
        {&FOOT, tr("Fuß")},
        {&SQUARE_METRE, tr("Quadratmeter")},
        {&SQUARE_FOOT, tr("Quadratfuß")},
        {&CUBIC_METRE, tr("Kubikmeter")},
        {&CUBIC_FOOT, tr("Kubikfuß")},
    };
    for (const auto& [named, name] : names)
        if (named == &find(dimension, unit)) return name;
    return {};
}

int MeasurementManager::getMeasurementUnitPrecision(E_MeasurementDimension dimension,
                                                    E_MeasurementUnit unit) const {
    return find(dimension, unit).decimals;
}

double MeasurementManager::getMeasurementUnitStep(E_MeasurementDimension dimension,
                                                  E_MeasurementUnit unit) const {
    return find(dimension, unit).step;
}

QString MeasurementManager::createMeasurementString(E_MeasurementDimension dimension, E_MeasurementUnit unit,
                                                    double value, bool withUnit) const {
    return createMeasurementString(dimension, unit, value, std::numeric_limits<unsigned int>::max(),
                                   withUnit);
}

QString MeasurementManager::createMeasurementString(E_MeasurementDimension dimension, E_MeasurementUnit unit,
                                                    double value, unsigned int mostDecimals,
                                                    bool withUnit) const {
    if (dimension == E_MD_LINEAR && isImperial(unit)) return createFeetMeasurementString(value, withUnit);
    const auto decimals = static_cast<unsigned int>(getMeasurementUnitPrecision(dimension, unit));
    const QString text = shortDecimalText(toMeasurementUnit(dimension, unit, value),
                                          static_cast<int>(std::min(decimals, mostDecimals)));
    return withUnit ? text + " " + getMeasurementUnitAbbrevation(dimension, unit) : text;
}

QString MeasurementManager::createFeetMeasurementString(double value, bool /*withUnit*/) const {
    // Rounded before it is split: two feet are 2', not 1' 12".
    const double inches = std::round(toMeasurementUnit(E_MD_LINEAR, E_MU_IN, value) * 100) / 100;
    const double feet = std::trunc(inches / 12);
    const double rest = inches - feet * 12;
    QStringList parts;
    if (feet != 0) parts << shortDecimalText(feet, 0) + "'";
    if (rest != 0 || feet == 0) parts << shortDecimalText(rest, 2) + "\"";
    return parts.join(' ');
}

std::optional<double> MeasurementManager::readLength(const QString& text, E_MeasurementUnit unit) const {
    static const QRegularExpression FEET_AND_INCHES(R"re(^(.+)(?:'-?|ft)(.*\d)\s*(?:"|''|in)?\s*$)re",
                                                    QRegularExpression::CaseInsensitiveOption),
        NUMBER_AND_UNIT(R"(^(.*[\d.,])\s*(\D*?)\s*$)");
    const auto read = [this](const QString& number, E_MeasurementUnit in) -> std::optional<double> {
        const std::optional<double> value =
            number.contains(FRACTION_SLASH) || (in == E_MU_IN && number.contains('/'))
                ? readFraction(number)
                : readDecimal(number, getMeasurementUnitPrecision(E_MD_LINEAR, in));
        return value ? fromMeasurementUnit(E_MD_LINEAR, in, *value) : value;
    };
    const QString plain = withoutPrintedMarks(text);
    if (const auto match = FEET_AND_INCHES.match(plain); match.hasMatch()) {
        const std::optional<double> feet = read(match.captured(1), E_MU_FT),
                                    inches = read(match.captured(2), E_MU_IN);
        if (!feet || !inches || (*inches < 0 && *feet >= 0)) return {};
        return *feet + std::copysign(*inches, *feet); // the sign may stand before both
    }

    const auto match = NUMBER_AND_UNIT.match(plain);
    const QString typed = match.captured(2);
    if (typed.isEmpty()) return read(match.captured(1), unit);
    if (typed == "\"" || typed == "''") return read(match.captured(1), E_MU_IN);
    if (typed == "'") return read(match.captured(1), E_MU_FT);
    for (const E_MeasurementUnit each : {E_MU_MM, E_MU_CM, E_MU_M, E_MU_IN, E_MU_FT})
        if (typed.compare(getMeasurementUnitAbbrevation(E_MD_LINEAR, each), Qt::CaseInsensitive) == 0)
            return read(match.captured(1), each);
    return {};
}

std::pair<E_MeasurementDimension, E_MeasurementUnit>
MeasurementManager::getMeasurementFromAbbrevation(const QString& abbreviation) const {
    const std::tuple<const char*, E_MeasurementDimension, E_MeasurementUnit> known[] = {
        {"mm", E_MD_LINEAR, E_MU_MM}, {"m", E_MD_LINEAR, E_MU_M},       {"in", E_MD_LINEAR, E_MU_IN},
        {"m²", E_MD_SQUARED, E_MU_M}, {"sq ft", E_MD_SQUARED, E_MU_FT}, {"ft", E_MD_LINEAR, E_MU_FT},
    };
    for (const auto& [text, dimension, unit] : known)
        if (abbreviation.compare(text, Qt::CaseInsensitive) == 0) return {dimension, unit};
    return {E_MD_LINEAR, E_MU_CM};
}

QString MeasurementManager::getMeasurementFontName() const {
    return "OpenSansSemibold";
}

E_MeasurementUnit MeasurementManager::getPrefferedConstructionUnit() const {
    return preferredUnit(CONSTRUCTION);
}

E_MeasurementUnit MeasurementManager::getPrefferedArrangementUnit() const {
    return preferredUnit(ARRANGEMENT);
}

void MeasurementManager::setPrefferedConstructionUnit(const E_MeasurementUnit& unit) {
    if (prefer(CONSTRUCTION, unit)) Q_EMIT constructionMeasurementUnitChanged();
}

void MeasurementManager::setPrefferedArrangementUnit(const E_MeasurementUnit& unit) {
    if (prefer(ARRANGEMENT, unit)) Q_EMIT arrangementMeasurementUnitChanged();
}

void MeasurementManager::resetPrefferedConstructionUnit() {
    ConfigManager::getInstance()->removeSetting("Locale", CONSTRUCTION.key);
}

void MeasurementManager::resetPrefferedArrangementUnit() {
    ConfigManager::getInstance()->removeSetting("Locale", ARRANGEMENT.key);
}

void MeasurementManager::fillMeasurementComboBox(QComboBox* box) const {
    for (const E_MeasurementUnit unit : {E_MU_MM, E_MU_CM, E_MU_M, E_MU_IN})
        box->addItem(QString(), static_cast<int>(unit));
    updateMeasurementComboBoxLanguage(box);
}

void MeasurementManager::updateMeasurementComboBoxLanguage(QComboBox* box) const {
    const std::pair<E_MeasurementUnit, QString> texts[] = {
        {E_MU_MM, QObject::tr("mm - Millimeter")},
        {E_MU_CM, QObject::tr("cm - Zentimeter")},
        {E_MU_M, QObject::tr("m - Meter")},
        {E_MU_IN, QObject::tr("in - Zoll (US/GB)")},
    };
    for (const auto& [unit, text] : texts)
        if (const int item = box->findData(static_cast<int>(unit)); item >= 0) box->setItemText(item, text);
}

} // namespace Brenlix
