#pragma once

#include <OgreRenderObjectListener.h>
#include <map>
#include <string>

namespace Brenlix::WRAPPER {

/// Keeps for the pass the colour by which the picture of objects tells this geometry from others.
void setIndexColor(Ogre::Pass& pass, const std::string& geometryId, const Ogre::ColourValue& color);

/// While it lives, every geometry is drawn in the colour that is kept for it, also when it shares its
/// material with others.
class IndexColors : Ogre::RenderObjectListener {
public:
    explicit IndexColors(Ogre::SceneManager& scene);
    ~IndexColors() override;
    IndexColors(const IndexColors&) = delete;
    IndexColors& operator=(const IndexColors&) = delete;

private:
    void notifyRenderSingleObject(Ogre::Renderable* part, const Ogre::Pass* pass,
                                  const Ogre::AutoParamDataSource*, const Ogre::LightList*, bool) override;

    Ogre::SceneManager& m_scene;
    std::map<Ogre::Pass*, Ogre::ColourValue> m_before; ///< the colours of passes that were changed
};

} // namespace Brenlix::WRAPPER
