#include "workbench/projectfile/converters/ModelConverter_0_To_1_1.h"

#include "model/Level.h"
#include "workbench/projectfile/converters/converting.h"

namespace Brenlix::WORKBENCH {

using namespace CONVERTING;
using namespace MODEL;

bool ModelConverter_0_To_1_1::convert() {
    const std::vector<SmartPtr<Level>>& levels = m_floorplan->getLevels();
    if (levels.size() < 2) return fail("Floorplan to convert has less than two levels");
    Level& upper = levels[0]->getHeight() > levels[1]->getHeight() ? *levels[0] : *levels[1];
    upper.setHeight(upper.getHeight() + LEVEL_MARGIN);

    for (const SmartPtr<Wall>& wall : m_floorplan->getWalls()) {
        if (const SmartPtr<Plane> bottom = onlyPlane(*wall, E_PLANE_GROUND))
            bottom->setPlaneType(E_PLANE_BOTTOMWALL);
        if (const SmartPtr<Plane> top = onlyPlane(*wall, E_PLANE_BOTTOMCEILING))
            top->setPlaneType(E_PLANE_TOPWALL);
    }
    return true;
}

} // namespace Brenlix::WORKBENCH
