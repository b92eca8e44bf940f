#include "wrapper/picking/MeshTriangles.h"

#include <OgreNode.h>

namespace Brenlix::WRAPPER {

MeshTriangles::MeshTriangles(std::vector<Triangle> triangles) : m_triangles(std::move(triangles)) {
    BoxTree::Boxes boxes(m_triangles.size());
    for (size_t i = 0; i < m_triangles.size(); ++i)
        for (const Ogre::Vector3& corner : m_triangles[i])
            boxes[i].merge(corner);
    m_tree = BoxTree(boxes);
}

std::optional<float> MeshTriangles::intersect(const Ogre::Ray& ray, const Ogre::Node& node) const {
    const Ogre::Affine3& toScene = node._getFullTransform();
    std::optional<float> nearest;
    const auto tryTriangle = [&](size_t i) {
        const auto& [a, b, c] = m_triangles[i];
        const auto [isHit, distance] =
            Ogre::Math::intersects(ray, toScene * a, toScene * b, toScene * c, true, false);
        if (isHit && (!nearest || distance < *nearest)) nearest = distance;
    };

    const Ogre::Vector3& scale = node._getDerivedScale();
    if (scale.x == 0 || scale.y == 0 || scale.z == 0) { // no ray leads back into the mesh
        for (size_t i = 0; i < m_triangles.size(); ++i)
            tryTriangle(i);
        return nearest;
    }
    const Ogre::Quaternion back = node._getDerivedOrientation().Inverse();
    const Ogre::Vector3 origin = ray.getOrigin() - node._getDerivedPosition();
    m_tree.forEachAlong({back * origin / scale, back * ray.getDirection() / scale}, tryTriangle);
    return nearest;
}

} // namespace Brenlix::WRAPPER
