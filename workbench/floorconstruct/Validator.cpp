#include "workbench/floorconstruct/Validator.h"
#include "base/math/Line2.h"
#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/ShapeGenerator.h"
#include "workbench/floorconstruct/angles.h"
#include "workbench/floorconstruct/widgetStates.h"

#include <QMessageBox>
#include <QtMath>

namespace Brenlix::FLOORCONSTRUCT {

using BASE::Line2;
using Indices = Validator::Indices;
using Outline = ShapeGenerator::Outline;

namespace {

constexpr float MIN_POINT_DISTANCE = 5.0f; // centimetres
constexpr double MIN_CORNER_ANGLE = 5.0;   // degrees
constexpr float CLEARANCE = 0.5f;          // centimetres, in front of each wall

Indices getSuperimposedPointIds(const Outline& ring) {
    Indices points;
    for (unsigned int i = 0; i < ring.size(); ++i)
        for (unsigned int j = i + 1; j < ring.size(); ++j)
            if (ring[i].distance(ring[j]) < MIN_POINT_DISTANCE) points.insert({i, j});
    return points;
}

Indices getSharpLineIds(const Outline& ring) {
    const auto count = static_cast<unsigned int>(ring.size());
    Indices edges;
    for (unsigned int i = 0; i < count; ++i) {
        const unsigned int before = (i + count - 1) % count;
        const double angle =
            qRadiansToDegrees(getClockwiseAngle(ring[before] - ring[i], ring[(i + 1) % count] - ring[i]));
        if (std::min(angle, 360.0 - angle) < MIN_CORNER_ANGLE) edges.insert({before, i});
    }
    return edges;
}

/// The two long sides of a wall or of a base board.
struct Faces {
    bool meet(const Faces& other) const {
        return inner.intersects(other.inner) || inner.intersects(other.outer) ||
               outer.intersects(other.inner) || outer.intersects(other.outer);
    }

    Line2 inner, outer;
};

/// Neighbours always touch, and are not compared.
Indices getCuttingShapeIds(const Outline& inner, const Outline& outer) {
    const auto count = static_cast<unsigned int>(inner.size());
    std::vector<Faces> faces;
    faces.reserve(count);
    for (unsigned int i = 0; i < count; ++i)
        faces.push_back({{inner[i], inner[(i + 1) % count]}, {outer[i], outer[(i + 1) % count]}});

    Indices edges;
    for (unsigned int i = 0; i < count; ++i)
        for (unsigned int j = i + 2; j < (i == 0 ? count - 1 : count); ++j)
            if (faces[i].meet(faces[j])) edges.insert({i, j});
    return edges;
}

/// A short wall in a nook crosses itself when its mitres overtake each other: its outer face runs backwards.
Indices getTwistedWallIds(const Outline& ring, const Outline& outer) {
    Indices edges;
    for (unsigned int i = 0; i < ring.size(); ++i) {
        const size_t next = (i + 1) % ring.size();
        if ((outer[next] - outer[i]) * (ring[next] - ring[i]) <= 0.0f) edges.insert(i);
    }
    return edges;
}

template<typename W>
void mark(ChangeLog<W>& changes, const SmartPtr<W>& widget, bool error) {
    if (widget->hasState(WIDGETS::E_WS_ERROR) == error) return;
    changes.record(widget, !error, error);
    showState(widget, WIDGETS::E_WS_ERROR, error);
}

template<typename W>
void restore(const ChangeLog<W>& changes) {
    for (const auto& change : changes)
        showState(change.object, WIDGETS::E_WS_ERROR, change.before);
}

} // namespace

Validator::Validator(SmartPtr<FloorConstruct> floorConstruct) : m_floorConstruct(std::move(floorConstruct)) {}

bool Validator::validate() {
    if (!m_floorConstruct || m_floorConstruct->getNumConstructPoints() < FloorConstruct::FEWEST_CORNERS)
        return true;
    clearWidgetErrorStates();
    m_sharpEdgeIds.clear();
    m_lastError = findFault();
    return m_lastError == NO_FAULT;
}

Validator::Fault Validator::findFault() {
    if (!checkSuperimposedPoints()) return SUPERIMPOSED_POINTS;
    if (!checkSharpLines()) return SHARP_LINES;
    ShapeGenerator shapes(m_floorConstruct, CLEARANCE);
    shapes.generateShapes(true);
    if (!checkCuttedWalls(shapes)) {
        const Outline& drawn = m_floorConstruct->getPositions();
        return getCuttingShapeIds(drawn, drawn).empty() ? THICK_WALLS : CUTTED_WALLS;
    }
    return checkCuttedBaseBoards(shapes) ? NO_FAULT : CUTTED_BASE_BOARDS;
}

bool Validator::checkSuperimposedPoints() {
    const Indices points = getSuperimposedPointIds(m_floorConstruct->getPositions());
    for (const unsigned int i : points)
        mark(m_wallPointErrorChanges, m_floorConstruct->getConstructPoint(i)->getWallPointWidget(), true);
    return points.empty();
}

bool Validator::checkSharpLines() {
    m_sharpEdgeIds = getSharpLineIds(m_floorConstruct->getPositions());
    for (const unsigned int i : m_sharpEdgeIds) {
        const SmartPtr<ConstructEdge> edge = m_floorConstruct->getConstructEdge(i);
        if (m_floorConstruct->isSketch())
            mark(m_wallLineErrorChanges, edge->getWallLineWidget(), true);
        else
            mark(m_wallErrorChanges, edge->getWallWidget(), true);
    }
    return m_sharpEdgeIds.empty();
}

bool Validator::checkCuttedWalls(const ShapeGenerator& shapes) {
    Indices edges = getCuttingShapeIds(shapes.getInnerWallPoints(), shapes.getOuterWallPoints());
    if (edges.empty())
        edges = getTwistedWallIds(m_floorConstruct->getPositions(), shapes.getOuterWallPoints());
    for (const unsigned int i : edges)
        mark(m_wallErrorChanges, m_floorConstruct->getConstructEdge(i)->getWallWidget(), true);
    return edges.empty();
}

bool Validator::checkCuttedBaseBoards(const ShapeGenerator& shapes) {
    if (!m_floorConstruct->getBaseBoardsEnabled()) return true;
    const Indices edges =
        getCuttingShapeIds(shapes.getInnerBaseBoardPoints(), shapes.getOuterBaseBoardPoints());
    for (const unsigned int i : edges)
        mark(m_baseBoardErrorChanges, m_floorConstruct->getConstructEdge(i)->getBaseBoardWidget(), true);
    return edges.empty();
}

void Validator::clearWidgetErrorStates() {
    if (!m_floorConstruct) return;
    for (const SmartPtr<ConstructPoint>& point : m_floorConstruct->getConstructPoints())
        mark(m_wallPointErrorChanges, point->getWallPointWidget(), false);
    for (const SmartPtr<ConstructEdge>& edge : m_floorConstruct->getConstructEdges()) {
        mark(m_wallLineErrorChanges, edge->getWallLineWidget(), false);
        mark(m_wallErrorChanges, edge->getWallWidget(), false);
        mark(m_baseBoardErrorChanges, edge->getBaseBoardWidget(), false);
    }
}

void Validator::restoreErrorStates() {
    restore(m_wallPointErrorChanges);
    restore(m_wallErrorChanges);
    restore(m_baseBoardErrorChanges);
    restore(m_wallLineErrorChanges);
    clearErrorChanges();
}

void Validator::clearErrorChanges() {
    m_wallPointErrorChanges.clear();
    m_wallErrorChanges.clear();
    m_baseBoardErrorChanges.clear();
    m_wallLineErrorChanges.clear();
}

void Validator::printLastErrorMessage(const QString& consequence) const {
    const auto warn = [&consequence](const QString& title, const QString& text) {
        QMessageBox::warning(nullptr, title, text + consequence, QMessageBox::Ok, QMessageBox::NoButton);
    };
    switch (m_lastError) {
    case NO_FAULT:
        return;
    case SUPERIMPOSED_POINTS:
        return warn(
            QObject::tr("Überlagernde Wandpunkte"),
            QObject::tr("Der Raum kann nicht erstellt werden - Wandepunkte liegen zu dicht aneinander "
                        "(rot gefärbt).\nBitte richten Sie die Wandepunkte aus"));
    case SHARP_LINES:
        return warn(QObject::tr("Überlagernde Wände"),
                    QObject::tr("Der Raum kann nicht erstellt werden - Wände liegen zu dicht aneinander "
                                "(rot gefärbt).\nBitte richten Sie die Wände aus"));
    case CUTTED_WALLS:
    case THICK_WALLS: {
        QString text = QObject::tr("Der Raum kann nicht erstellt werden - Wände überschneiden sich "
                                   "(rot gefärbt).\nBitte entfernen Sie die Überschneidung(en)");
        if (m_lastError == THICK_WALLS)
            text +=
                "\n\n" +
                QObject::tr("Für diese Wände ist zu wenig Platz: Verringern Sie die „Wandstärke“, bis ein "
                            "Pfeiler oder das Ende einer Zwischenwand mehr als doppelt so breit ist.");
        return warn(QObject::tr("Überschneidende Wände"), text);
    }
    case CUTTED_BASE_BOARDS:
        return warn(QObject::tr("Überschneidende Sockelleisten"),
                    QObject::tr("Der Raum kann nicht erstellt werden - Sockelleisten überschneiden sich "
                                "(rot gefärbt).\nBitte entfernen Sie die Überschneidung(en)"));
    }
}

} // namespace Brenlix::FLOORCONSTRUCT
