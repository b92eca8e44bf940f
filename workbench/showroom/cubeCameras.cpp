#include "workbench/showroom/cubeCameras.h"

#include "base/math/Translation.h"
#include "navigation/Navigation.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"

namespace Brenlix::WORKBENCH {

CubeCamera cubeCameraAtRoomCenter() {
    constexpr float EYE_HEIGHT = 175.0f, HEADROOM = 20.0f; // centimetres
    const ConstructionSpace& space = *ConstructionSpace::getInstance();
    const float roomHeight = space.getFloorConstruct()->getRoomHeight();
    BASE::Vector3 position = space.getRoomCenter();
    position.setY(roomHeight < HEADROOM ? roomHeight / 2 : std::min(roomHeight - HEADROOM, EYE_HEIGHT));
    return {{}, position};
}

std::optional<CubeCamera> cubeCameraOf(const NAVIGATION::Navigation* navigation) {
    if (!navigation || navigation->getMetapher() == NAVIGATION::E_NM_SATELLITE) return {};
    const NAVIGATION::AdjustmentSettings view = navigation->getAdjustmentSettings();
    return CubeCamera{BASE::Quaternion::fromAxisOrder(E_AO_YXY, -view.yaw, 0, 0),
                      BASE::Translation(view.x, view.y, view.z).toVector3()};
}

} // namespace Brenlix::WORKBENCH
