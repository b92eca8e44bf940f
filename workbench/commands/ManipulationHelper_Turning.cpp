// How objects are turned.

#include "workbench/commands/ManipulationHelper.h"

#include "model/Object.h"
#include "toolbox/Toolboxhelpers.h"
#include "workbench/commands/footing.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/objectTree.h"

#include <QtMath>
#include <cmath>

namespace Brenlix::WORKBENCH {

using BASE::Rotation;
using BASE::Vector3;

namespace {

constexpr double FULL_TURN = 360.0;

/// Pixels are unsigned, but a pointer that is held may leave the view on any side.
int pixelsBetween(unsigned int from, unsigned int to) {
    return static_cast<int>(to - from);
}

} // namespace

bool ManipulationHelper::calculateRotation(const ObjectPtr&, unsigned int startX, unsigned int startY,
                                           unsigned int x, unsigned int y, const Vector3& reference,
                                           bool snap, const Rotation& start, Rotation& result) {
    const Vector3 drag(static_cast<float>(pixelsBetween(startX, x)),
                       static_cast<float>(pixelsBetween(startY, y)), 0.0f);
    const double turn = qRadiansToDegrees(TOOLBOX::Toolboxhelpers::angleWithRef(reference, drag, {0, 0, -1}));
    const auto turned = [&](double angle) {
        angle = std::fmod(angle + turn, FULL_TURN);
        return snap ? setRotationTo45DegreeStep(angle) : angle;
    };

    const Scene* const scene = Scene::getActive();
    const auto isFree = [&](E_RotAxisType axis) { return !scene || scene->rotationAxes.isFree(axis); };
    Rotation rotation = start;
    if (isFree(E_RA_X)) rotation.setFirstRot(E_AO_YXY, turned(start.firstRot()));
    if (isFree(E_RA_Y)) rotation.setSecondRot(E_AO_YXY, turned(start.secondRot()));
    if (isFree(E_RA_Z)) rotation.setThirdRot(E_AO_YXY, turned(start.thirdRot()));
    result = rotation;
    return true;
}

double ManipulationHelper::setRotationTo45DegreeStep(double angle) {
    constexpr double STEP = 45.0;
    if (std::abs(angle) >= FULL_TURN) return angle;
    return std::copysign(std::ceil(std::abs(angle) / STEP) * STEP, angle);
}

void ManipulationHelper::setSmallerThan360DegAndBiggerThan0(double& first, double& second, double& third) {
    for (double* const angle : {&first, &second, &third})
        *angle = std::fmod(*angle, FULL_TURN);
}

Rotation ManipulationHelper::getOriginalRotation(const std::string& objectId) {
    const ObjectPtr object = findObject(objectId);
    return originalRotationOn(object ? dynamic_cast<BASE::Node*>(object->getParent()) : nullptr);
}

void ManipulationHelper::getOriginalRotation(const std::string& objectId, double& first, double& second,
                                             double& third) {
    const Rotation rotation = getOriginalRotation(objectId);
    first = rotation.firstRot();
    second = rotation.secondRot();
    third = rotation.thirdRot();
}

} // namespace Brenlix::WORKBENCH
