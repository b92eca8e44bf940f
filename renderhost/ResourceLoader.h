#pragma once

namespace Brenlix::RENDERHOST {

/// Makes the program's fonts, scripts, shader programs and textures known to OGRE by name.
class ResourceLoader {
public:
    /// False when something is missing without which the program can't draw; the log says what.
    bool loadResources();

    /// Takes everything out of the graphics card's memory. What is drawn after that is loaded again.
    void unloadResources();
};

} // namespace Brenlix::RENDERHOST
