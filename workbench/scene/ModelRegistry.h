#pragma once

#include "base/materials/Color.h"
#include "globals/SmartPtr.h"
#include "globals/options/Lod.h"

#include <array>
#include <map>
#include <set>
#include <string>

namespace Brenlix::BASE {
class BaseObject;
class Material;
} // namespace Brenlix::BASE

namespace Brenlix::MODEL {
class ModelParser;
class Object;
class Plane;
} // namespace Brenlix::MODEL

namespace Brenlix::WRAPPER {
class UpdateMapping;
}

namespace Brenlix::WORKBENCH {

/// The workspace's index of the furniture, the planes and their materials that are in the scene: what they
/// are in the catalog, which of them may be drawn as a box while the scene moves, and the colour that tells
/// each apart in a picture of objects.
///
/// It keeps alive what it lists, and never walks the building itself. Registering answers false for null and
/// for what is registered, unregistering for what is not. For the thread of the user interface only.
class ModelRegistry {
public:
    template<typename T>
    using Set = std::set<SmartPtr<T>, Compare<T>>;
    using CatalogIds = std::map<std::string, std::string>;  ///< by object id
    using IndexColors = std::map<std::string, BASE::Color>; ///< by object id

    static constexpr int HIGHEST_PRIORITY = 0; ///< never drawn as a box
    static constexpr int LOWEST_PRIORITY = 7;

    ModelRegistry();
    ~ModelRegistry();
    ModelRegistry(const ModelRegistry&) = delete;
    ModelRegistry& operator=(const ModelRegistry&) = delete;

    void initialize(); ///< once the scene is there
    void clear();      ///< all but the static objects

    // All objects, planes and plane materials that the parser found.
    void registerFromParser(const MODEL::ModelParser& parser);
    void unregisterFromParser(const MODEL::ModelParser& parser);

    bool registerObject(SmartPtr<MODEL::Object> object); ///< without what stands on it
    bool unregisterObject(SmartPtr<MODEL::Object> object);
    bool registerPlane(SmartPtr<MODEL::Plane> plane); ///< without its material
    bool unregisterPlane(SmartPtr<MODEL::Plane> plane);

    /// The material of the first layer. One that several planes share counts for the first of them only.
    bool registerPlaneMaterial(SmartPtr<MODEL::Plane> plane);
    bool unregisterPlaneMaterial(SmartPtr<MODEL::Plane> plane);

    /// Only keeps it alive, through all projects.
    bool registerStaticObject(SmartPtr<BASE::BaseObject> object);
    bool unregisterStaticObject(SmartPtr<BASE::BaseObject> object);

    // By catalog id. The calls for one give any of them, or null.

    bool hasCatalogObject(const std::string& catalogId) const;
    SmartPtr<MODEL::Object> getObjectCatalogObject(const std::string& catalogId) const;
    Set<MODEL::Object> getObjectCatalogObjects(const std::string& catalogId) const;
    bool hasCatalogMaterial(const std::string& catalogId) const;
    SmartPtr<BASE::Material> getMaterialCatalogMaterial(const std::string& catalogId) const;
    Set<BASE::Material> getMaterialCatalogMaterials(const std::string& catalogId) const;

    CatalogIds getObjectCatalogObjectIdMap() const { return m_objectCatalogIdMap; }
    CatalogIds getObjectCatalogMaterialIdMap() const { return m_materialCatalogIdMap; } ///< of the planes

    // Render priorities. An object whose priority is a greater number than `threshold` is shown one level
    // coarser than `lod`, if it has such a geometry. Its natural priority follows from its size, its
    // triangles and its catalog entry. Its group is itself and, when it stands on a piece of furniture, that
    // piece with all that stands directly on it.

    /// False, and no change, also when it has this priority already.
    bool setObjectPriority(SmartPtr<MODEL::Object> object, int priority, int threshold, E_Lod lod);
    bool setObjectGroupPriority(SmartPtr<MODEL::Object> object, int priority, int threshold, E_Lod lod);
    void restoreObjectPriority(SmartPtr<MODEL::Object> object, int threshold, E_Lod lod); ///< the natural one
    void restoreObjectGroupPriority(SmartPtr<MODEL::Object> object, int threshold, E_Lod lod);

    void restoreAllObjectPriorities(int threshold, E_Lod lod); ///< coarsens what lies beyond the threshold
    void forceAllObjectsPriority(int);                         ///< all in full detail, whatever the number

    /// After the threshold has moved: refines what lies within it, or else coarsens what lies beyond.
    void updateObjectPriorityAndLod(int threshold, E_Lod lod, bool improve);

    // Index colours. White is left for the background; black is a colour like any other.

    void updateBaseObjectIndexColors();          ///< gives them out anew, and to the scene's materials
    IndexColors getBaseObjectIdColorMap() const; ///< as last given out, of what is still registered

protected:
    bool registerBaseObject(const SmartPtr<BASE::BaseObject>& object);
    bool unregisterBaseObject(const SmartPtr<BASE::BaseObject>& object);
    bool registerMaterial(const SmartPtr<BASE::Material>& material, const SmartPtr<BASE::BaseObject>& owner);
    bool unregisterMaterial(const SmartPtr<BASE::Material>& material,
                            const SmartPtr<BASE::BaseObject>& owner);

    static int gatherObjectPriority(const SmartPtr<MODEL::Object>& object); ///< -1 for null

    void buildBaseObjectColorIdMap();
    static void updateBaseObjectIndexColor(const SmartPtr<BASE::BaseObject>& object, BASE::Color color);

private:
    void leaveBuckets(const SmartPtr<MODEL::Object>& object);
    void showLevel(const SmartPtr<MODEL::Object>& object, int level);
    void showLevel(int firstPriority, int lastPriority, int level);

    WRAPPER::UpdateMapping* m_updateMapping = nullptr;
    Set<BASE::BaseObject> m_staticObjects;

    Set<BASE::BaseObject> m_baseObjects; ///< the furniture and the planes
    std::map<std::string, SmartPtr<BASE::BaseObject>> m_baseObjectsById;
    IndexColors m_baseObjectColorIdMap;

    /// The registered furniture, with its natural priorities.
    std::map<SmartPtr<MODEL::Object>, int, Compare<MODEL::Object>> m_objectPriorities;
    std::array<Set<MODEL::Object>, LOWEST_PRIORITY + 1> m_priorityBuckets; ///< by the priority of the moment
    Set<BASE::Material> m_materials;

    // What has no catalog id is in none of these, and no set is empty.
    CatalogIds m_objectCatalogIdMap;
    CatalogIds m_materialCatalogIdMap;
    std::map<std::string, Set<MODEL::Object>> m_objectCatalogObjectSetMap;
    std::map<std::string, Set<BASE::Material>> m_materialCatalogObjectSetMap;
};

} // namespace Brenlix::WORKBENCH
