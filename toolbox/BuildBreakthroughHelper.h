#pragma once

#include "base/math/Translation.h"
#include "model/Ground.h"
#include "toolbox/BreakthroughHelper.h"

#include <QString>
#include <optional>

namespace Brenlix::TOOLBOX {

/// Prepares the opening of a door or window in its wall: the opening with its reveals, the wall's faces with
/// the new hole, and the place of the object within the wall. Call `validate`, `calculate` and
/// `processMaterials` in this order, and stop when one gives false.
///
/// Of what exists already, only the registry of openings changes: it knows the new one once `validate` has
/// given true, and forgets it when `calculate` gives false.
class BuildBreakthroughHelper : public BreakthroughHelper {
public:
    explicit BuildBreakthroughHelper(SmartPtr<MODEL::Object> object);
    explicit BuildBreakthroughHelper(std::string objectId);

    /// The least way, in the frame of its wall's inner face, that takes a door or window between the edges of
    /// both faces; none when it is larger than one of them.
    static std::optional<BASE::Vector3> findWayIntoWall(MODEL::Object& object, const BASE::Pose& pose,
                                                        const SmartPtr<MODEL::Plane>& face);
    /// Takes the place of one that hangs on that face like a picture there. Says why it can't have its
    /// opening in that place, for the user; empty when it can.
    static QString slideToFreePlace(MODEL::Object& object, BASE::Pose& pose);

    /// Whether the object fits into the wall beside the other openings. Tells the user why it doesn't.
    bool validate(SmartPtr<MODEL::Ground> ground);
    bool calculate();
    bool processMaterials(); ///< always true; the reveals look like the inner face

    SmartPtr<MODEL::Breakthrough> getBreakthrough() const { return whenValid(m_breakthrough); }
    BASE::Translation getTranslation() const { return whenValid(m_translation); }

private:
    void placeBreakthrough(); ///< and gives it its outlines
    bool createExtensionPlanes();
    double wallThickness() const;

    SmartPtr<MODEL::Breakthrough> m_breakthrough;
    BASE::Translation m_translation;
    SmartPtr<MODEL::Ground> m_ground;
};

} // namespace Brenlix::TOOLBOX
