#pragma once

#include "model/Wall.h"
#include "model/WallPoint.h"
#include "workbench/undo/PrePostCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// The points between which a wall runs, before and after a change. An end that is not given stays alone.
class WallCmd : public PrePostCmd {
public:
    explicit WallCmd(SmartPtr<MODEL::Wall> wall) : m_wall(wall) {}

    void setStartWallPointOld(SmartPtr<MODEL::WallPoint> point) { m_start.pre = point; }
    void setStartWallPointNew(SmartPtr<MODEL::WallPoint> point) { m_start.post = point; }
    void setEndWallPointOld(SmartPtr<MODEL::WallPoint> point) { m_end.pre = point; }
    void setEndWallPointNew(SmartPtr<MODEL::WallPoint> point) { m_end.post = point; }

protected:
    void apply(Side side) override {
        m_start.apply(side, *m_wall, &MODEL::Wall::setStartPoint);
        m_end.apply(side, *m_wall, &MODEL::Wall::setEndPoint);
    }

private:
    SmartPtr<MODEL::Wall> m_wall;
    PrePost<SmartPtr<MODEL::WallPoint>> m_start{nullptr};
    PrePost<SmartPtr<MODEL::WallPoint>> m_end{nullptr};
};

} // namespace Brenlix::MODELCOMMANDS
