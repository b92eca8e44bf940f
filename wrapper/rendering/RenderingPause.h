#pragma once

#include "wrapper/rendering/SceneRenderingManager.h"

namespace Brenlix::WRAPPER {

/// While one lives, no frame is drawn: for changes of the scene that let events run before they are complete.
class RenderingPause {
public:
    RenderingPause() { SceneRenderingManager::getInstance()->disableRendering(); }
    ~RenderingPause() { SceneRenderingManager::getInstance()->enableRendering(); }
    RenderingPause(const RenderingPause&) = delete;
    RenderingPause& operator=(const RenderingPause&) = delete;
};

} // namespace Brenlix::WRAPPER
