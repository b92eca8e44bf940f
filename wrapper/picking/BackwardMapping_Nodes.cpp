#include "wrapper/picking/BackwardMapping.h"
#include "wrapper/scene/OgreValues.h"

#include <Ogre.h>
#include <cmath>

namespace Brenlix::WRAPPER {

Ogre::SceneNode* BackwardMapping::findNode(const std::string& name) const {
    return m_layout.scene.hasSceneNode(name) ? m_layout.scene.getSceneNode(name) : nullptr;
}

bool BackwardMapping::getFullTransMatrix(std::string nodeName, BASE::Matrix4x4& matrix) {
    const Ogre::SceneNode* const node = findNode(nodeName);
    if (!node) return false;
    matrix = toBase(node->_getFullTransform());
    return true;
}

BASE::Vector3 BackwardMapping::transformByNodeInformation(std::string nodeName, BASE::Vector3 point) {
    transformSceneVectorToWorld(point, nodeName);
    return point;
}

void BackwardMapping::transformSceneCoordinatesToWorld(double& x, double& y, double& z,
                                                       std::string nodeName) {
    BASE::Vector3 point{float(x), float(y), float(z)};
    if (!findNode(nodeName)) return;
    transformSceneVectorToWorld(point, nodeName);
    x = point.x(), y = point.y(), z = point.z();
}

void BackwardMapping::transformSceneVectorToWorld(BASE::Vector3& point, std::string nodeName) {
    if (Ogre::SceneNode* const node = findNode(nodeName))
        point = toBase(node->convertLocalToWorldPosition(toOgre(point)));
}

void BackwardMapping::transformWorldCoordinatesToScene(double& x, double& y, double& z,
                                                       std::string nodeName) {
    BASE::Vector3 point{float(x), float(y), float(z)};
    if (!findNode(nodeName)) return;
    transformWorldVectorToScene(point, nodeName);
    x = point.x(), y = point.y(), z = point.z();
}

void BackwardMapping::transformWorldVectorToScene(BASE::Vector3& point, std::string nodeName) {
    if (Ogre::SceneNode* const node = findNode(nodeName))
        point = toBase(node->convertWorldToLocalPosition(toOgre(point)));
}

BASE::Matrix4x4 BackwardMapping::convertFromOgreIntoBase(const Ogre::Matrix4& matrix) {
    return toBase(matrix);
}

BASE::Vector3 BackwardMapping::convertFromOgreIntoBase(const Ogre::Vector3& vector) {
    return toBase(vector);
}

BASE::Rotation BackwardMapping::getRotationFromMatrix(const BASE::Matrix3x3& matrix) {
    double pitch, yaw, roll;
    getRotationFromMatrix(matrix, &pitch, &yaw, &roll);
    return {E_AO_XYZ, pitch, yaw, roll};
}

BASE::Rotation BackwardMapping::getRotationFromMatrix(const BASE::Matrix4x4& matrix) {
    return getRotationFromMatrix(matrix.upperLeftMatrix3x3());
}

void BackwardMapping::getRotationFromMatrix(BASE::Matrix3x3 matrix, double* pitch, double* yaw,
                                            double* roll) {
    Ogre::Matrix3 turn;
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            turn[row][column] = float(matrix(row, column));
    const Ogre::Quaternion orientation(turn);
    *pitch = orientation.getPitch().valueDegrees();
    *yaw = orientation.getYaw().valueDegrees();
    *roll = orientation.getRoll().valueDegrees();
}

BASE::Rotation BackwardMapping::getRotationFromVector(BASE::Vector3 vector) {
    double pitch, yaw, roll;
    getRotationFromVector(vector, &pitch, &yaw, &roll);
    return {E_AO_XYZ, pitch, yaw, roll};
}

void BackwardMapping::getRotationFromVector(BASE::Vector3 vector, double* pitch, double* yaw, double* roll) {
    const double x = vector.x(), y = vector.y(), z = vector.z();
    *pitch = Ogre::Math::RadiansToDegrees(float(std::atan2(y, std::hypot(x, z))));
    *yaw = Ogre::Math::RadiansToDegrees(float(std::atan2(-x, -z)));
    *roll = 0;
}

} // namespace Brenlix::WRAPPER
