#pragma once

#include "globals/options/FloorplanOptions.h"
#include "workbench/commands/GroundPlotCmd.h"

namespace Brenlix::COMMANDS {

/// Moves, resizes or turns the background image. `isMade` is for a change that is on the screen already.
/// Angles are radians.
class TransformGroundPlotCmd : public GroundPlotCmd {
public:
    /// Valid for `E_GPO_TRANSLATE` and `E_GPO_SCALE`.
    TransformGroundPlotCmd(E_GroundPlotOption option, const BASE::Vector2& pre, const BASE::Vector2& post,
                           bool isMade);
    /// Turns by a multiple of a right angle, from the present rotation.
    TransformGroundPlotCmd(double angle, bool isMade);
    TransformGroundPlotCmd(double preAngle, double postAngle, bool isMade);

protected:
    void apply(Side side) override;

private:
    struct Value {
        BASE::Vector2 pair = {}; ///< the translation or the scale
        double angle = 0.0;
    };

    void change(const Value& from, const Value& to);

    E_GroundPlotOption m_option;
    Value m_pre;
    Value m_post;
};

} // namespace Brenlix::COMMANDS
