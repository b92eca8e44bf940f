#include "wrapper/MeshTriangles.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

MeshTriangles::MeshTriangles(std::vector<Triangle> triangles) : m_triangles(std::move(triangles)) {
    Ogre::AxisAlignedBox all;
    for (size_t i = 0; i < m_triangles.size(); ++i) {
        if (i % BLOCK_SIZE == 0) m_blocks.emplace_back();
        for (const Ogre::Vector3& corner : m_triangles[i])
            m_blocks.back().merge(corner);
        all.merge(m_blocks.back());
    }
    // Rounding must not let a ray slip through between two blocks.
    const Ogre::Vector3 margin(
        all.isNull() ? 0.0f : 1e-4f * (all.getMinimum().length() + all.getMaximum().length()));
    for (Ogre::AxisAlignedBox& block : m_blocks)
        block.setExtents(block.getMinimum() - margin, block.getMaximum() + margin);
}

std::optional<float> MeshTriangles::intersect(const Ogre::Ray& ray, const Ogre::Node& node) const {
    const Ogre::Vector3 &position = node._getDerivedPosition(), &scale = node._getDerivedScale();
    const Ogre::Quaternion &orientation = node._getDerivedOrientation(), back = orientation.Inverse();
    const bool isFlat = scale.x == 0 || scale.y == 0 || scale.z == 0;
    const Ogre::Ray localRay(back * (ray.getOrigin() - position) / scale, back * ray.getDirection() / scale);

    std::optional<float> nearest;
    for (size_t block = 0; block < m_blocks.size(); ++block) {
        if (!isFlat && !localRay.intersects(m_blocks[block]).first) continue;
        const size_t end = std::min((block + 1) * BLOCK_SIZE, m_triangles.size());
        for (size_t i = block * BLOCK_SIZE; i < end; ++i) {
            Triangle corners = m_triangles[i];
            for (Ogre::Vector3& corner : corners)
                corner = orientation * (corner * scale) + position;
            const auto [isHit, distance] =
                Ogre::Math::intersects(ray, corners[0], corners[1], corners[2], true, false);
            if (isHit && (!nearest || distance < *nearest)) nearest = distance;
        }
    }
    return nearest;
}

} // namespace Brenlix::WRAPPER
