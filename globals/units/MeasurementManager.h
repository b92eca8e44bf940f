#pragma once

#include <QObject>
#include <optional>
#include <utility>

class QComboBox;

namespace Brenlix {

enum E_MeasurementDimension : int { E_MD_LINEAR = 1, E_MD_SQUARED = 2, E_MD_CUBIC = 3 };

/// Areas and volumes know only two kinds of units: inch and foot mean square or cubic feet, all others
/// square or cubic metres.
enum E_MeasurementUnit : int { E_MU_MM = 1, E_MU_CM = 2, E_MU_M = 3, E_MU_IN = 4, E_MU_FT = 5 };

/// Turns measures of the model into the units that the user prefers, and back.
///
/// Internal values are centimetres, square centimetres and cubic centimetres. An unknown unit counts as
/// centimetre, values of an unknown dimension stay as they are.
class MeasurementManager : public QObject {
    Q_OBJECT

public:
    static MeasurementManager* getInstance();
    ~MeasurementManager() override;

    double toMeasurementUnit(E_MeasurementDimension dimension, E_MeasurementUnit unit, double value) const;
    double fromMeasurementUnit(E_MeasurementDimension dimension, E_MeasurementUnit unit, double value) const;

    /// The internal value as the user reads it: "1,5 m". Lengths in inch or foot are written in both, with
    /// their marks: 3' 3,37".
    QString createMeasurementString(E_MeasurementDimension dimension, E_MeasurementUnit unit, double value,
                                    bool withUnit) const;
    QString createMeasurementString(E_MeasurementDimension dimension, E_MeasurementUnit unit, double value,
                                    unsigned int mostDecimals, bool withUnit) const;

    /// The length that somebody has typed, as `createMeasurementString` writes it or with any abbreviation.
    /// Without a unit it is meant in `unit`.
    std::optional<double> readLength(const QString& text, E_MeasurementUnit unit) const;

    QString getMeasurementUnitAbbrevation(E_MeasurementDimension dimension, E_MeasurementUnit unit) const;
    QString getMeasurementUnitName(E_MeasurementDimension dimension, E_MeasurementUnit unit) const;
    int getMeasurementUnitPrecision(E_MeasurementDimension dimension, E_MeasurementUnit unit) const;
    double getMeasurementUnitStep(E_MeasurementDimension dimension, E_MeasurementUnit unit) const;

    /// In any letter case; an unknown abbreviation is taken for centimetres.
    std::pair<E_MeasurementDimension, E_MeasurementUnit>
    getMeasurementFromAbbrevation(const QString& abbreviation) const;

    QString getMeasurementFontName() const; ///< the family for labels in the scene

    // The user's own units: for walls and floor plans, and for objects.

    E_MeasurementUnit getPrefferedConstructionUnit() const;
    E_MeasurementUnit getPrefferedArrangementUnit() const;
    void setPrefferedConstructionUnit(const E_MeasurementUnit& unit);
    void setPrefferedArrangementUnit(const E_MeasurementUnit& unit);
    void resetPrefferedConstructionUnit(); ///< to metres, without a signal
    void resetPrefferedArrangementUnit();  ///< to centimetres, without a signal

    /// Offers the units for lengths; the value of an item is its `E_MeasurementUnit`.
    void fillMeasurementComboBox(QComboBox* box) const;
    void updateMeasurementComboBoxLanguage(QComboBox* box) const;

Q_SIGNALS:
    void constructionMeasurementUnitChanged();
    void arrangementMeasurementUnitChanged();

protected:
    MeasurementManager() = default;

    // The same for a single dimension.

    double toLinearMeasurementUnit(E_MeasurementUnit unit, double value) const {
        return toMeasurementUnit(E_MD_LINEAR, unit, value);
    }
    double toSquaredMeasurementUnit(E_MeasurementUnit unit, double value) const {
        return toMeasurementUnit(E_MD_SQUARED, unit, value);
    }
    double toCubicMeasurementUnit(E_MeasurementUnit unit, double value) const {
        return toMeasurementUnit(E_MD_CUBIC, unit, value);
    }
    double fromLinearMeasurementUnit(E_MeasurementUnit unit, double value) const {
        return fromMeasurementUnit(E_MD_LINEAR, unit, value);
    }
    double fromSquaredMeasurementUnit(E_MeasurementUnit unit, double value) const {
        return fromMeasurementUnit(E_MD_SQUARED, unit, value);
    }
    double fromCubicMeasurementUnit(E_MeasurementUnit unit, double value) const {
        return fromMeasurementUnit(E_MD_CUBIC, unit, value);
    }
    QString getLinearMeasurementUnitAbbrevation(E_MeasurementUnit unit) const {
        return getMeasurementUnitAbbrevation(E_MD_LINEAR, unit);
    }
    QString getSquaredMeasurementUnitAbbrevation(E_MeasurementUnit unit) const {
        return getMeasurementUnitAbbrevation(E_MD_SQUARED, unit);
    }
    QString getCubicMeasurementUnitAbbrevation(E_MeasurementUnit unit) const {
        return getMeasurementUnitAbbrevation(E_MD_CUBIC, unit);
    }
    int getLinearMeasurementUnitPrecision(E_MeasurementUnit unit) const {
        return getMeasurementUnitPrecision(E_MD_LINEAR, unit);
    }
    double getLinearMeasurementUnitStep(E_MeasurementUnit unit) const {
        return getMeasurementUnitStep(E_MD_LINEAR, unit);
    }
    QString createFeetMeasurementString(double value, bool withUnit) const;

private:
    static MeasurementManager* s_instance;
};

} // namespace Brenlix
