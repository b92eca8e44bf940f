#pragma once

#include "globals/SmartPtr.h"

#include <vector>

namespace Brenlix::BASE {
class Light;
class Material;
} // namespace Brenlix::BASE
namespace Brenlix::MODEL {
class GroundArea;
}

namespace Brenlix::WORKBENCH {

class ModelRegistry;

/// What every scene holds, whatever the project: the construction area with its light, the standard
/// materials, and the shapes that stand in for models and lamps. Others find them by `StaticNames.h`.
class StaticScene {
public:
    StaticScene();
    ~StaticScene();

    void create(ModelRegistry& registry);

private:
    void createConstructionScene();
    void createStandardMaterials();
    void loadStaticGeometries(ModelRegistry& registry); ///< which keeps them alive

    SmartPtr<BASE::Light> m_constructionLight;
    SmartPtr<MODEL::GroundArea> m_constructionArea;
    std::vector<SmartPtr<BASE::Material>> m_standardMaterials;
};

} // namespace Brenlix::WORKBENCH
