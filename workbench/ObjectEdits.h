#pragma once

#include "base/math/Rotation.h"
#include "base/math/Scaling.h"
#include "globals/SmartPtr.h"
#include "globals/options/ObjectOptions.h"

namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::WORKBENCH {

class RedoUndoManager;
class Selection;
class WorkSpace;

/// Edits of the property panel, as undo steps. With `keepOpen` further edits of the object join the same
/// step.
class ObjectEdits {
public:
    using ObjectPtr = SmartPtr<MODEL::Object>;

    /// The token is that of the workspace's lock, for the edits that don't take it themselves.
    ObjectEdits(WorkSpace& workSpace, unsigned int token);

    enum class Outcome {
        DONE,
        NO_ROOM, ///< between the walls: it has stayed as it was
        FAILED
    };
    Outcome rotate(const ObjectPtr& object, const BASE::Rotation& rotation, bool keepOpen, bool takeLock);
    Outcome scale(const ObjectPtr& object, const BASE::Scaling& scaling, bool keepOpen, bool takeLock);
    bool setDistance(E_DirectionType direction, double distance, bool keepOpen); ///< of the one selected
    void resetSelected();
    void removeSelected();
    void remove(const ObjectPtr& object); ///< for good: there is no undo step

private:
    void reset(const ObjectPtr& object);

    WorkSpace& m_workSpace;
    RedoUndoManager& m_steps;
    Selection& m_selection;
    unsigned int m_token;
};

} // namespace Brenlix::WORKBENCH
