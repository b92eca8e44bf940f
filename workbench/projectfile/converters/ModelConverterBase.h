#pragma once

#include "model/Floorplan.h"

#include <QString>

namespace Brenlix::WORKBENCH {

/// One step of the chain that lifts the floor plan of an old project to today's structure, in memory.
///
/// A converter serves one floor plan. One that fails says why in the log and leaves the plan as far as it
/// got, for the caller to clear. FORMAT.md tells what changed with each version.
class ModelConverterBase {
public:
    virtual ~ModelConverterBase() = default;
    ModelConverterBase(const ModelConverterBase&) = delete;
    ModelConverterBase& operator=(const ModelConverterBase&) = delete;

    /// `version` is the one that the plan has reached. False, without a word, when this step is not for it.
    bool execute(QString version, QString fileVersion, SmartPtr<MODEL::Floorplan> floorplan);

    QString getToVersion() const { return m_toVersion; }

protected:
    ModelConverterBase(const QString& fromVersion, const QString& toVersion)
        : m_fromVersion(fromVersion), m_toVersion(toVersion) {}

    virtual bool convert() = 0; ///< has a floor plan whose walls have their points, levels and boxes
    virtual bool acceptFloorplan() { return true; }

    bool wasWrittenBy(const QString& version) const; ///< in as many parts as `version` has

    SmartPtr<MODEL::Floorplan> m_floorplan;

private:
    bool checkFloorplan();
    bool checkWalls() const;

    QString m_stepVersion;
    QString m_fileVersion;
    const QString m_fromVersion;
    const QString m_toVersion;
};

} // namespace Brenlix::WORKBENCH
