#pragma once

#include <OgreAxisAlignedBox.h>
#include <OgreNode.h>
#include <OgreRenderObjectListener.h>
#include <unordered_map>
#include <unordered_set>

namespace Brenlix::WRAPPER {

/// Decides which of two pieces of furniture shows where their surfaces lie in one plane.
///
/// Kitchen units that overlap by some centimetres have fronts like that. Rounding would choose anew for each
/// pixel, and where both are equally near, each would add its light to that of the other. So every piece gets
/// a rank that no piece has whose box it touches, and the higher one is drawn as if it were nearer by a hair.
/// Nothing but the depth changes: outlines, shadows and picking don't.
class FlushSurfaces : Ogre::Node::Listener, Ogre::RenderObjectListener {
public:
    /// The node of a piece. From then on it is looked after, wherever it moves, until it is destroyed.
    static void add(Ogre::SceneNode& piece);

private:
    struct Piece {
        Ogre::AxisAlignedBox box; ///< in the scene, with all that stands on the piece
        int rank = 0;
    };

    explicit FlushSurfaces(Ogre::SceneManager& scene);

    void nodeUpdated(const Ogre::Node* piece) override { m_moved.insert(piece); }
    void nodeDestroyed(const Ogre::Node* piece) override;
    void notifyRenderSingleObject(Ogre::Renderable* part, const Ogre::Pass* pass,
                                  const Ogre::AutoParamDataSource*, const Ogre::LightList*, bool) override;

    void rankMoved();
    int lowestFreeRank(const Piece& piece) const;
    int rankOf(const Ogre::Renderable& part) const;

    std::unordered_map<const Ogre::Node*, Piece> m_pieces;
    std::unordered_set<const Ogre::Node*> m_moved; ///< since the last frame
    bool m_isNearer = false;                       ///< whether the last part was drawn so
};

} // namespace Brenlix::WRAPPER
