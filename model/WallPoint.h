#pragma once

#include "base/math/Vector2.h"
#include "base/registry/BaseObject.h"
#include "model/Children.h"

namespace Brenlix::MODEL {

class Level;

/// A corner of the floor plan, and the levels on which it exists.
class WallPoint : public BASE::BaseObject {
    BRENLIX_OBJECT
    BRENLIX_CHILDREN(Level, Level, Levels)

public:
    WallPoint();
    ~WallPoint() override;

    BASE::Vector2 getPos() const { return m_pos; } ///< on the construction plane, in centimetres
    void setPos(BASE::Vector2 pos) { m_pos = pos; }

    bool inLevel(const SmartPtr<Level>& level) const { return inList(level); }
    SmartPtr<Level> getLevelByHeight(double height) const;

    virtual void clear();

private:
    BASE::Vector2 m_pos;
};

} // namespace Brenlix::MODEL
