#include "workbench/projectfile/converters/ModelConverterBase.h"

#include "base/math/BoundingBox3.h"
#include "globals/Exception.h"
#include "globals/settings/ConfigManager.h"
#include "model/Level.h"
#include "model/WallPoint.h"
#include "workbench/projectfile/converters/converting.h"

#include <Standard_Failure.hxx>

namespace Brenlix::WORKBENCH {

using namespace CONVERTING;
using namespace MODEL;

namespace {

E_VersionCompare compare(const QString& version, const QString& other) {
    constexpr unsigned short PARTS = 4;
    return ConfigManager::compareVersion(version, other, PARTS);
}

bool hasHeight(const SmartPtr<Level>& level) {
    return level->getHeight() < 0 || level->getHeight() >= 1;
}

} // namespace

bool ModelConverterBase::execute(QString version, QString fileVersion, SmartPtr<Floorplan> floorplan) {
    m_stepVersion = version;
    this->m_fileVersion = fileVersion;
    const E_VersionCompare lower = compare(version, m_fromVersion);
    if ((lower != E_VC_EQUAL && lower != E_VC_NEWER) || compare(version, m_toVersion) != E_VC_OLDER)
        return false;
    this->m_floorplan = floorplan;
    if (!floorplan) return fail("Cannot convert project because floorplan is null");

    const std::string failure = "The floorplan could not be converted: ";
    try {
        return checkFloorplan() && convert();
    } catch (const Exception& exception) {
        return fail(failure + exception.getDescription());
    } catch (const Standard_Failure& exception) {
        return fail(failure + exception.GetMessageString());
    }
}

bool ModelConverterBase::wasWrittenBy(const QString& version) const {
    return compare(m_fileVersion, version) == E_VC_EQUAL;
}

bool ModelConverterBase::checkFloorplan() {
    if (!wasWrittenBy(m_stepVersion)) return acceptFloorplan(); // an earlier step has checked it

    const std::vector<SmartPtr<Level>>& levels = m_floorplan->getLevels();
    if (levels.size() != 2)
        return fail("Floorplan to convert has more or less than 2 levels and cannot be converted");
    if (m_floorplan->getWalls().empty())
        return hasHeight(levels[0]) || hasHeight(levels[1]) ||
               fail("Could not convert the project because there are no walls in the floorplan and both "
                    "levels have a height of 0");
    if (!checkWalls()) return false;

    const Wall& wall = *m_floorplan->getWalls().front();
    wall.getBottomLevel()->setName("BottomLevel");
    wall.getTopLevel()->setName("TopLevel");
    constexpr double LOWEST_TOP = 1e-10;
    if (wall.getTopLevel()->getHeight() >= LOWEST_TOP) return true;
    wall.getTopLevel()->setHeight(
        cornerOf(wall, BASE::E_BB3_BOTTOM_LOWER_LEFT).distance(cornerOf(wall, BASE::E_BB3_TOP_LOWER_LEFT)));
    return acceptFloorplan();
}

bool ModelConverterBase::checkWalls() const {
    for (const SmartPtr<Wall>& wall : m_floorplan->getWalls()) {
        if (!wall) return fail("The first wall of the floorplan to convert is empty");
        if (!wall->getBottomLevel()) return fail("There is no bottom level in the floorplan to convert");
        if (!wall->getTopLevel()) return fail("There is no top level in the floorplan to convert");
        if (!wall->getBoundingBox()) return fail("No Bounding Box in a wall to convert");
        if (!wall->getStartPoint() || !wall->getEndPoint())
            return fail("A wall to convert lacks a wall point");
    }
    return true;
}

} // namespace Brenlix::WORKBENCH
