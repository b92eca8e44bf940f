#pragma once

#include "globals/SmartObject.h"
#include "wrapper/picking/BackwardMapping.h"

#include <string>
#include <vector>

namespace Brenlix::WORKBENCH {

/// Tells which object lies under a pixel of the view, and keeps the answer until the next question.
class ModelQueryManager : public SmartObject {
public:
    using Objects = WRAPPER::BackwardMapping::Objects;

    // True for a hit. Without `exactTriangles`, furniture is hit at its bounding box.
    bool performQuery(unsigned int x, unsigned int y, bool exactTriangles, const Objects& ignored);
    bool performQueryFilterID(unsigned int x, unsigned int y, bool exactTriangles,
                              const std::vector<std::string>& ignoredIds);
    bool searchObject(unsigned int x, unsigned int y, const BASE::ClassRecord* wantedClass,
                      bool exactTriangles, const Objects& ignored);

    // After a miss the distance is -1, and the texts are empty.
    bool isResultValid() const { return m_result.hit; }
    double getResultDistance() const { return m_result.distance; }
    std::string getResultObjectId() const { return m_result.objectId; }
    std::string getResultObjectType() const { return m_result.className; }
    std::string getResultObjectName() const;
    std::string getResultObjectParentName() const; ///< its own name when it has no parent

    BASE::Vector3 getIntersect() const { return m_result.point; }
    double getIntersectX() const { return m_result.point.x(); }
    double getIntersectY() const { return m_result.point.y(); }
    double getIntersectZ() const { return m_result.point.z(); }

private:
    WRAPPER::S_RayCastResult m_result;
};

} // namespace Brenlix::WORKBENCH
