#pragma once

#include "model/Breakthrough.h"
#include "model/BreakthroughObject.h"
#include "model/Plane.h"
#include "model/Wall.h"

namespace Brenlix::TOOLBOX {

/// The wall in which a door or window stands, and new geometries for its two faces with a hole for each of
/// its openings. The planes keep the geometries that they have: replacing them is for a command that can be
/// undone.
///
/// One helper serves one change. Getters give null, zero or an empty list when it is not valid.
class BreakthroughHelper {
public:
    explicit BreakthroughHelper(SmartPtr<MODEL::Object> object);
    explicit BreakthroughHelper(std::string objectId);

    /// Whether the object stands in a wall that has exactly one inner face, and an outer one.
    bool isValid() const { return m_valid; }

    SmartPtr<MODEL::Wall> getParentWall() const { return whenValid(m_parentWall); }
    SmartPtr<MODEL::Plane> getParentPlane() const { return whenValid(m_parentPlane); } ///< the inner face
    SmartPtr<MODEL::Plane> getOppositePlane() const { return whenValid(m_oppositePlane); }
    SmartPtr<BASE::Geometry> getOriginalParentGeom() const { return whenValid(m_originalParentGeom); }
    SmartPtr<BASE::Geometry> getOriginalOppositeGeom() const { return whenValid(m_originalOppositeGeom); }
    SmartPtr<BASE::Geometry> getNewParentGeom() const { return whenValid(m_newParentGeom); }
    SmartPtr<BASE::Geometry> getNewOppositeGeom() const { return whenValid(m_newOppositeGeom); }

protected:
    using Breakthroughs = std::vector<SmartPtr<MODEL::Breakthrough>>;

    static SmartPtr<MODEL::Object> findObject(const std::string& id); ///< or null

    template<typename T>
    T whenValid(const T& result) const {
        return m_valid ? result : T();
    }

    /// Makes both faces with the holes of these openings. False when one of the openings has no object or no
    /// outline, or a face can't be meshed.
    bool createNewGeoms(Breakthroughs breakthroughs);

    /// Each opening of the wall once: those that it lists itself, then those of its doors and windows.
    Breakthroughs openingsOfWall() const;

    /// Gives the new faces copies of the materials that the original ones wear.
    void copyFaceMaterials();
    /// With `sharesCoordinates` all layers use the first texture coordinates.
    static void copyMaterials(const SmartPtr<BASE::Geometry>& source, const SmartPtr<BASE::Geometry>& target,
                              bool sharesCoordinates = false);

    bool m_valid = false;
    SmartPtr<MODEL::Object> m_object;
    SmartPtr<MODEL::BreakthroughObject> m_breakthroughObject; ///< the same; null when it can't have openings
    SmartPtr<MODEL::Plane> m_parentPlane;
    SmartPtr<MODEL::Plane> m_oppositePlane;
    SmartPtr<BASE::Geometry> m_originalParentGeom;
    SmartPtr<BASE::Geometry> m_originalOppositeGeom;
    SmartPtr<BASE::Geometry> m_newParentGeom;
    SmartPtr<BASE::Geometry> m_newOppositeGeom;
    SmartPtr<MODEL::Wall> m_parentWall;
};

} // namespace Brenlix::TOOLBOX
