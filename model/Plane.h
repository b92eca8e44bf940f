#pragma once

#include "base/registry/AttributedBaseObject.h"
#include "model/Children.h"
#include "model/PlaneType.h"

#include <map>

namespace Brenlix::MODEL {

class ActionPoint;
class BaseBoard;
class Breakthrough;
class CoverStrip;
class EndStrip;
class ExtrusionObject;
class Object;
class Room;
class TextureArea;

/// One typed surface of the building, and what stands, hangs or lies on it.
///
/// The surface lies in the x-z plane of its own node and faces along +y.
class Plane : public BASE::AttributedBaseObject, public BASE::Node {
    BRENLIX_OBJECT
    BRENLIX_CHILDREN(TextureArea, TextureArea, TextureAreas)
    BRENLIX_CHILDREN(Object, Object, Objects)
    BRENLIX_CHILDREN(ExtrusionObject, ExtrusionObject, ExtrusionObjects)
    BRENLIX_CHILDREN(ActionPoint, ActionPoint, ActionPoints)
    BRENLIX_REFERENCE(Room, Room)

public:
    /// The two pieces into which an opening divides the strip along the plane.
    struct S_BaseBoardSplit {
        SmartPtr<BaseBoard> left;
        SmartPtr<BaseBoard> right;
    };
    struct S_CoverStripSplit {
        SmartPtr<CoverStrip> left;
        SmartPtr<CoverStrip> right;
    };
    template<typename Split>
    using SplitMap = std::map<SmartPtr<Breakthrough>, Split, Compare<Breakthrough>>;

    Plane(const SmartPtr<BASE::BaseObject>& parent, E_PlaneType type);
    ~Plane() override;

    /// The wall, ceiling, strip, opening or extrusion that the surface belongs to; not kept alive.
    BASE::BaseObject* getParent() const { return m_parent; }
    void setParent(BASE::BaseObject* parent) { m_parent = parent; }

    E_PlaneType getPlaneType() const { return m_planeType; }
    void setPlaneType(E_PlaneType type) { m_planeType = type; }

    double getArea() const { return m_area; } ///< in square centimetres, as the geometry toolbox stored it
    void setArea(double area) { m_area = area; }

    bool getPlaceable() const { return m_placeable; }
    void setPlaceable(bool placeable) { m_placeable = placeable; }
    bool getGhost() const { return m_ghost; } ///< only stored with the project
    void setGhost(bool ghost) { m_ghost = ghost; }

    const std::vector<SmartPtr<EndStrip>>& getEndStrips() const { return m_endStrips; }
    void setEndStrips(const std::vector<SmartPtr<EndStrip>>& endStrips);
    bool addEndStrip(const SmartPtr<EndStrip>& endStrip);
    bool removeEndStrip(const SmartPtr<EndStrip>& endStrip);
    bool hasEndStrip(const SmartPtr<EndStrip>& endStrip) const;

    /// Without a record for the opening: two nulls.
    S_BaseBoardSplit getBaseBoardSplit(const SmartPtr<Breakthrough>& breakthrough) const;
    void setBaseBoardSplit(const SmartPtr<Breakthrough>& breakthrough, const S_BaseBoardSplit& split);
    bool removeBaseBoardSplit(const SmartPtr<Breakthrough>& breakthrough);
    const SplitMap<S_BaseBoardSplit>& getBaseBoardSplits() const { return m_baseBoardSplits; }
    void setBaseBoardSplits(const SplitMap<S_BaseBoardSplit>& splits);

    S_CoverStripSplit getCoverStripSplit(const SmartPtr<Breakthrough>& breakthrough) const;
    void setCoverStripSplit(const SmartPtr<Breakthrough>& breakthrough, const S_CoverStripSplit& split);
    bool removeCoverStripSplit(const SmartPtr<Breakthrough>& breakthrough);
    const SplitMap<S_CoverStripSplit>& getCoverStripSplits() const { return m_coverStripSplits; }
    void setCoverStripSplits(const SplitMap<S_CoverStripSplit>& splits);

    /// Keeps type, room, ghost and placeable.
    void clear() override;

private:
    BASE::BaseObject* m_parent;
    double m_area = 0.0;
    bool m_placeable = true;
    bool m_ghost = false;
    E_PlaneType m_planeType;
    std::vector<SmartPtr<EndStrip>> m_endStrips;
    SplitMap<S_BaseBoardSplit> m_baseBoardSplits;
    SplitMap<S_CoverStripSplit> m_coverStripSplits;
};

} // namespace Brenlix::MODEL
