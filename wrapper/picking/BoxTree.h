#pragma once

#include <OgreAxisAlignedBox.h>
#include <OgreRay.h>
#include <vector>

namespace Brenlix::WRAPPER {

/// Finds among many boxes the few that lie along a ray: boxes that are close together stand in a larger one,
/// and so on, so that the ray passes most of them by at once. Boxes are known by their place in the list.
class BoxTree {
public:
    using Boxes = std::vector<Ogre::AxisAlignedBox>;

    BoxTree() = default;
    explicit BoxTree(const Boxes& boxes);

    /// The same boxes in other places. They stay grouped as they were, which is faster than a new tree.
    void refit(const Boxes& boxes);

    /// Calls `visit` for every box that the ray meets, and for some that it passes closely.
    template<typename Visit>
    void forEachAlong(const Ogre::Ray& ray, Visit visit) const {
        const Ogre::Vector3 slowness = 1 / ray.getDirection();
        for (Index i = 0; i < m_branches.size();) {
            const Branch& branch = m_branches[i];
            const bool isMet = branch.isMet(ray.getOrigin(), slowness);
            if (isMet && branch.next == i + 1)
                std::for_each(&m_order[branch.first], &m_order[branch.last] + 1, visit);
            i = isMet ? i + 1 : branch.next;
        }
    }

private:
    using Index = uint32_t;

    struct Branch {
        bool isMet(const Ogre::Vector3& origin, const Ogre::Vector3& slowness) const;

        Ogre::Vector3 min, max;
        Index first, last; ///< of its boxes in `m_order`
        Index next;        ///< the branch behind its two halves, which follow it unless it is a leaf
    };

    void addBranch(const std::vector<Ogre::Vector3>& centres, Index first, Index last);

    std::vector<Branch> m_branches;
    std::vector<Index> m_order;
};

} // namespace Brenlix::WRAPPER
