#include "workbench/commands/TransformGroundPlotCmd.h"

#include <QObject>
#include <cmath>

namespace Brenlix::COMMANDS {

using BASE::Vector2;

namespace {

constexpr double FULL_TURN = 6.283185307;

double withinOneTurn(double angle) {
    if (angle > FULL_TURN) angle -= FULL_TURN;
    return angle < 0 ? angle + FULL_TURN : angle;
}

/// Whether the image's width and height change places.
bool isQuarterTurn(double angle) {
    constexpr double TOLERANCE = 0.001;
    return std::abs(std::remainder(angle, FULL_TURN / 2)) >= TOLERANCE;
}

/// The translation counts in sizes of the image, so it has to follow for the image to keep its place. A
/// cleared plot has no size.
void rescale(GroundPlot::Placement& placement, const Vector2& from, const Vector2& to) {
    for (const unsigned int axis : {0, 1})
        if (from[axis] != 0 && to[axis] != 0)
            placement.translation[axis] = from[axis] * placement.translation[axis] / to[axis];
    placement.scale = to;
}

} // namespace

TransformGroundPlotCmd::TransformGroundPlotCmd(E_GroundPlotOption option, const Vector2& pre,
                                               const Vector2& post, bool isMade)
    : GroundPlotCmd(isMade), m_option(option), m_pre{pre}, m_post{post} {
    m_valid = m_plot.isValid() && (option == E_GPO_TRANSLATE || option == E_GPO_SCALE);
    if (!m_valid) return;
    setText(option == E_GPO_TRANSLATE ? QObject::tr("Verschiebe Grundrissplan.")
                                      : QObject::tr("Skaliere Grundrissplan."));
}

TransformGroundPlotCmd::TransformGroundPlotCmd(double angle, bool isMade)
    : TransformGroundPlotCmd(0.0, 0.0, isMade) {
    m_pre.angle = m_plot.read().rotation;
    m_post.angle = withinOneTurn(m_pre.angle + angle);
}

TransformGroundPlotCmd::TransformGroundPlotCmd(double preAngle, double postAngle, bool isMade)
    : GroundPlotCmd(isMade), m_option(E_GPO_ROTATE), m_pre{{}, preAngle}, m_post{{}, postAngle} {
    m_valid = m_plot.isValid();
    if (m_valid) setText(QObject::tr("Drehe Grundrissplan."));
}

void TransformGroundPlotCmd::apply(Side side) {
    if (side == Side::POST)
        change(m_pre, m_post);
    else
        change(m_post, m_pre);
}

void TransformGroundPlotCmd::change(const Value& from, const Value& to) {
    GroundPlot::Placement placement = m_plot.read();
    if (m_option == E_GPO_TRANSLATE) {
        placement.translation = to.pair;
    } else if (m_option == E_GPO_SCALE) {
        rescale(placement, from.pair, to.pair);
    } else {
        placement.rotation = to.angle;
        const Vector2 scale = placement.scale;
        if (isQuarterTurn(to.angle - from.angle)) rescale(placement, scale, Vector2(scale.y(), scale.x()));
    }
    m_plot.show(placement);
}

} // namespace Brenlix::COMMANDS
