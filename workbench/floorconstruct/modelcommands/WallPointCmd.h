#pragma once

#include "model/WallPoint.h"
#include "workbench/undo/PrePostCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// The position of a wall point, before and after a change.
class WallPointCmd : public PrePostCmd {
public:
    explicit WallPointCmd(SmartPtr<MODEL::WallPoint> point) : m_point(point), m_position(point->getPos()) {}

    SmartPtr<MODEL::WallPoint> getWallPoint() const { return m_point; }

    void setPrePos(const BASE::Vector2& position) { m_position.pre = position; }
    void setPostPos(const BASE::Vector2& position) { m_position.post = position; }

protected:
    void apply(Side side) override { m_point->setPos(m_position[side]); }

private:
    SmartPtr<MODEL::WallPoint> m_point;
    PrePost<BASE::Vector2> m_position;
};

} // namespace Brenlix::MODELCOMMANDS
