#pragma once

#include "base/registry/AttributedBaseObject.h"
#include "globals/options/ObjectOptions.h"
#include "model/Children.h"
#include "model/DescriptionIds.h"

namespace Brenlix::MODEL {

class ActionPoint;

/// A piece of furniture from the catalog, standing on a plane or on another object.
///
/// Its node holds its geometry and its place relative to what it stands on. The loader fills objects on
/// worker threads, one object per thread, before they join the building.
class Object : public BASE::AttributedBaseObject, public BASE::Node, public DescriptionIds {
    BRENLIX_OBJECT
    BRENLIX_CHILDREN(Object, Object, Objects) ///< what stands on this one
    BRENLIX_CHILDREN(ActionPoint, ActionPoint, ActionPoints)

public:
    Object() : Object(nullptr) {}
    explicit Object(const SmartPtr<BASE::BaseObject>& parent);
    ~Object() override;

    using DescriptionIds::inList;
    bool addDescriptionId(unsigned int id) { return id != 0 && DescriptionIds::addDescriptionId(id); }

    /// What it stands on; a door or window stands in its wall. Not kept alive.
    BASE::BaseObject* getParent() const { return m_parent; }
    void setParent(BASE::BaseObject* parent) { m_parent = parent; }

    std::string getCatalogId() const { return m_catalogId; }
    void setCatalogId(const std::string& id) { m_catalogId = id; }
    std::string getCatalogName() const { return m_catalogName; }
    void setCatalogName(const std::string& name) { m_catalogName = name; }

    /// The model file that the geometry came from.
    std::string getFilename() const { return m_filename; }
    void setFilename(const std::string& filename);
    void clearFilename();
    bool isLoadedFromFile() const { return m_loadedFromFile; } ///< stays true when the name is set to ""

    bool getPlaceable() const { return m_placeable; }
    void setPlaceable(bool placeable) { m_placeable = placeable; }

    /// The kinds of surface that it may stand on; at first all.
    const std::vector<E_ValidParent>& getValidParents() const { return m_validParents; }
    void setValidParents(const std::vector<E_ValidParent>& parents) { m_validParents = parents; }
    bool isParentValid(E_ValidParent parent) const;

    /// Keeps placeable and the valid parents. Objects on this one and action points are only let go.
    void clear() override;

private:
    BASE::BaseObject* m_parent;
    std::string m_catalogId;
    std::string m_catalogName;
    std::string m_filename;
    bool m_loadedFromFile = false;
    bool m_placeable = true;
    std::vector<E_ValidParent> m_validParents;
};

} // namespace Brenlix::MODEL
