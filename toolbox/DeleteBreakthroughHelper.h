#pragma once

#include "base/math/Translation.h"
#include "model/Ground.h"
#include "toolbox/BreakthroughHelper.h"

namespace Brenlix::TOOLBOX {

/// Prepares a wall for losing the openings of one door or window: its faces with only the holes that stay,
/// and the place to which the object moves, in front of the wall. Call `validate`, `calculate` and
/// `processMaterials` in this order, and stop when one gives false.
class DeleteBreakthroughHelper : public BreakthroughHelper {
public:
    // Not valid when the object has no openings.
    explicit DeleteBreakthroughHelper(SmartPtr<MODEL::Object> object);
    explicit DeleteBreakthroughHelper(std::string objectId);

    bool validate(SmartPtr<MODEL::Ground> ground); ///< finds the openings that stay; always true
    bool calculate();
    bool processMaterials(); ///< always true

    std::vector<SmartPtr<MODEL::Breakthrough>> getBreakthroughsToDelete() const {
        return whenValid(m_breakthroughsToDelete);
    }
    BASE::Translation getTranslation() const { return m_translation; }

private:
    Breakthroughs m_remainingBreakthroughs;
    Breakthroughs m_breakthroughsToDelete;
    BASE::Translation m_translation;
    SmartPtr<MODEL::Ground> m_ground;
};

} // namespace Brenlix::TOOLBOX
