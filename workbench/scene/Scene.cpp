#include "workbench/scene/Scene.h"

#include "workbench/environment/Environment.h"

namespace Brenlix::WORKBENCH {

Scene* Scene::s_active = nullptr;

Scene::Scene() = default;

Scene::~Scene() {
    if (s_active == this) s_active = nullptr;
}

} // namespace Brenlix::WORKBENCH
