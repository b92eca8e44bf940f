#include "wrapper/picking/BoxTree.h"

#include <numeric>

namespace Brenlix::WRAPPER {

using Ogre::Vector3;

namespace {

constexpr unsigned int LEAF_SIZE = 4;
constexpr float FAR = 1e30f; ///< beyond everything, and still a number to reckon with

} // namespace

BoxTree::BoxTree(const Boxes& boxes) : m_order(boxes.size()) {
    if (boxes.empty()) return;
    std::iota(m_order.begin(), m_order.end(), 0);
    std::vector<Vector3> centres;
    centres.reserve(boxes.size());
    for (const Ogre::AxisAlignedBox& box : boxes)
        centres.push_back(box.isFinite() && !box.getCenter().isNaN() ? box.getCenter() : Vector3::ZERO);
    addBranch(centres, 0, Index(boxes.size() - 1));
    refit(boxes);
}

void BoxTree::addBranch(const std::vector<Vector3>& centres, Index first, Index last) {
    const size_t place = m_branches.size();
    m_branches.push_back({Vector3::ZERO, Vector3::ZERO, first, last, 0});
    if (last - first >= LEAF_SIZE) {
        Vector3 min(FAR), max(-FAR);
        for (Index i = first; i <= last; ++i) {
            min.makeFloor(centres[m_order[i]]);
            max.makeCeil(centres[m_order[i]]);
        }
        const Vector3 size = max - min;
        const auto longest = size_t(std::max_element(size.ptr(), size.ptr() + 3) - size.ptr());
        const Index middle = first + (last - first) / 2;
        std::nth_element(&m_order[first], &m_order[middle], &m_order[last] + 1,
                         [&](Index a, Index b) { return centres[a][longest] < centres[b][longest]; });
        addBranch(centres, first, middle);
        addBranch(centres, middle + 1, last);
    }
    m_branches[place].next = Index(m_branches.size());
}

void BoxTree::refit(const Boxes& boxes) {
    for (Index i = Index(m_branches.size()); i-- > 0;) {
        Branch& branch = m_branches[i];
        branch.min = Vector3(FAR);
        branch.max = Vector3(-FAR);
        const auto cover = [&branch](const Vector3& min, const Vector3& max) {
            branch.min.makeFloor(min);
            branch.max.makeCeil(max);
        };
        for (Index half = i + 1; half < branch.next; half = m_branches[half].next)
            cover(m_branches[half].min, m_branches[half].max);
        if (branch.next > i + 1) continue;
        for (Index j = branch.first; j <= branch.last; ++j) {
            const Ogre::AxisAlignedBox& box = boxes[m_order[j]];
            if (box.isFinite()) cover(box.getMinimum(), box.getMaximum());
            if (box.isInfinite()) cover(Vector3(-FAR), Vector3(FAR));
        }
    }
}

bool BoxTree::Branch::isMet(const Vector3& origin, const Vector3& slowness) const {
    // Rounding must not let a ray slip through between two boxes, nor miss one that is flat.
    constexpr float TOLERANCE = 1e-5f;
    float entry = 0, exit = FAR;
    for (size_t axis = 0; axis < 3; ++axis) {
        const float low = min[axis] - origin[axis], high = max[axis] - origin[axis];
        const float margin = TOLERANCE * (std::abs(low) + std::abs(high) + std::abs(origin[axis]) + 1);
        const float atLow = (low - margin) * slowness[axis], atHigh = (high + margin) * slowness[axis];
        entry = std::max(entry, slowness[axis] < 0 ? atHigh : atLow);
        exit = std::min(exit, slowness[axis] < 0 ? atLow : atHigh);
    }
    return entry <= exit;
}

} // namespace Brenlix::WRAPPER
