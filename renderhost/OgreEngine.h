#pragma once

#include "renderhost/TextureCodec.h"
#include "renderhost/TextureOpener.h"

#include <Ogre.h>
#include <OgreOverlaySystem.h>
#include <memory>
#include <vector>

namespace Brenlix::RENDERHOST {

/// OGRE itself: the root with its plug-ins, the render system and the overlays.
///
/// A small window that is never shown holds the GL context that the others share. With it the graphics card
/// can be asked before there is a view, and what was loaded stays loaded when a view goes.
class OgreEngine : Ogre::LogListener {
public:
    OgreEngine(); ///< throws when the renderer can't start
    ~OgreEngine() override;

    /// Has GL draw into the hidden window, so that the native window of a view may go: touching one that is
    /// gone leaves the driver with a picture of random size.
    void leaveViews();

    int mostSamples() const { return m_mostSamples; } ///< for each pixel of an off-screen picture

private:
    void start();
    void messageLogged(const Ogre::String& message, Ogre::LogMessageLevel level, bool, const Ogre::String&,
                       bool&) override;

    int m_mostSamples = 0;

    // In the order in which they are made; they go the other way round.
    Ogre::LogManager m_logs;
    TextureOpener m_textureOpener;
    std::vector<std::unique_ptr<TextureCodec>> m_textureCodecs;
    std::unique_ptr<Ogre::Root> m_root;
    std::unique_ptr<Ogre::OverlaySystem> m_overlays;
    Ogre::RenderWindow* m_hiddenWindow = nullptr; ///< the root's
};

} // namespace Brenlix::RENDERHOST
