#include "wrapper/mapping/FlushSurfaces.h"

#include <Ogre.h>
#include <utility>

namespace Brenlix::WRAPPER {

namespace {

// What each rank adds to the depth: steps of the depth buffer, and the way of the surface's own depth over a
// part of a pixel. Rounding stays below, also on surfaces that are seen almost from the side. With more, the
// edges of a unit's sides would show as bright stitches through the front that they end at.
constexpr float STEPS = 4, PART_OF_PIXEL = 0.01f;

constexpr int HIGHEST_RANK = 31; ///< or a heap of furniture would be drawn before what stands in front of it

} // namespace

void FlushSurfaces::add(Ogre::SceneNode& piece) {
    static auto* const instance = new FlushSurfaces(*piece.getCreator()); // has to outlast the scene
    instance->m_pieces[&piece];
    instance->m_moved.insert(&piece);
    piece.setListener(instance);
}

FlushSurfaces::FlushSurfaces(Ogre::SceneManager& scene) {
    scene.addRenderObjectListener(this);
}

void FlushSurfaces::nodeDestroyed(const Ogre::Node* piece) {
    m_pieces.erase(piece);
    m_moved.erase(piece);
}

void FlushSurfaces::rankMoved() {
    for (const Ogre::Node* const node : std::exchange(m_moved, {})) {
        Piece& piece = m_pieces[node];
        const Ogre::AxisAlignedBox& box = static_cast<const Ogre::SceneNode*>(node)->_getWorldAABB();
        if (box == piece.box) continue;
        piece.box = box;
        piece.rank = lowestFreeRank(piece);
    }
}

int FlushSurfaces::lowestFreeRank(const Piece& piece) const {
    uint32_t taken = 0;
    for (const auto& [node, other] : m_pieces)
        if (&other != &piece && other.box.intersects(piece.box)) taken |= 1u << other.rank;
    int rank = 0;
    while (rank < HIGHEST_RANK && taken >> rank & 1)
        ++rank;
    return rank;
}

int FlushSurfaces::rankOf(const Ogre::Renderable& part) const {
    const auto* const ofEntity = dynamic_cast<const Ogre::SubEntity*>(&part);
    // The node of a level of detail carries the entity, and hangs on that of the piece.
    const Ogre::Node* const level = ofEntity ? ofEntity->getParent()->getParentNode() : nullptr;
    const auto piece = level ? m_pieces.find(level->getParent()) : m_pieces.end();
    return piece == m_pieces.end() ? 0 : piece->second.rank;
}

void FlushSurfaces::notifyRenderSingleObject(Ogre::Renderable* part, const Ogre::Pass* pass,
                                             const Ogre::AutoParamDataSource*, const Ogre::LightList*, bool) {
    if (!m_moved.empty()) rankMoved();
    const int rank = rankOf(*part);
    if (rank == 0 && !m_isNearer) return;
    m_isNearer = rank > 0;
    Ogre::Root::getSingleton().getRenderSystem()->_setDepthBias(
        pass->getDepthBiasConstant() + float(rank) * STEPS,
        pass->getDepthBiasSlopeScale() + float(rank) * PART_OF_PIXEL);
}

} // namespace Brenlix::WRAPPER
