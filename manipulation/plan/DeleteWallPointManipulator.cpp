#include "manipulation/plan/DeleteWallPointManipulator.h"

#include "workbench/floorconstruct/Builder.h"
#include "workbench/floorconstruct/CmdPusher.h"
#include "workbench/floorconstruct/ElementFactory.h"
#include "workbench/floorconstruct/editors/CloseEditor.h"

#include <QMouseEvent>
#include <algorithm>

namespace Brenlix::MANIPULATION {

using namespace FLOORCONSTRUCT;

namespace {

/// The corners and walls as they were before a removal, which renumbers them.
class FormerChain {
public:
    explicit FormerChain(const FloorConstruct& construct)
        : m_construct(construct), m_points(construct.getConstructPoints()),
          m_edges(construct.getConstructEdges()) {}

    /// What has become of the element; nothing when it is gone or no longer shows.
    ConstructElement find(ConstructElement element) const {
        bool shows = element.type == E_FS_ROOM && !m_construct.isSketch();
        if (element.isCorner())
            shows = m_construct.getIndexFromConstructPoint(m_points[element.index], &element.index);
        if (element.isWall())
            shows = m_construct.getIndexFromConstructEdge(m_edges[element.index], &element.index) &&
                    !m_construct.isHiddenEdge(element.index);
        return shows ? element : ConstructElement();
    }

    void takeRemovedOutOfScene() const {
        takeOutOfScene(m_points, m_construct.getConstructPoints());
        takeOutOfScene(m_edges, m_construct.getConstructEdges());
    }

private:
    template<typename List>
    static void takeOutOfScene(const List& former, const List& kept) {
        for (const auto& element : former)
            if (std::find(kept.begin(), kept.end(), element) == kept.end())
                ElementFactory::removeFromScene(*element);
    }

    const FloorConstruct& m_construct;
    const FloorConstruct::Points m_points;
    const FloorConstruct::Edges m_edges;
};

} // namespace

QString DeleteWallPointManipulator::getManipulationName() const {
    return QObject::tr("Wand/Wandpunkte löschen.");
}

bool DeleteWallPointManipulator::manipulate(QEvent* event) {
    if (event->type() == QEvent::Leave) {
        setManipulationState(E_MS_READY);
        return true;
    }
    if (!isLeftPress(*event)) return false;
    const std::optional<Pick> picked = pickNearby(static_cast<QMouseEvent*>(event)->pos());
    return picked && (picked->element.isCorner() || picked->element.isWall()) && remove(picked->element);
}

bool DeleteWallPointManipulator::remove(const ConstructElement& element) {
    const auto edit = ConstructionEdit::begin(element.isWall() ? E_PEC_REMOVE_WALL : E_PEC_REMOVE_WALL_POINT);
    if (!edit) return false;
    const unsigned int count = element.isWall() ? 2 : 1;
    const ConstructElement follower{E_FS_WALL_POINT, m_floorConstruct->step(element.index, int(count))};
    const FormerChain former(*m_floorConstruct);

    // What stays selected is selected anew: it may have other ends, or end the chain, afterwards.
    const ConstructElement selected = ConstructElement::selected();
    edit->select({});
    edit->validator().clearWidgetErrorStates();

    CloseEditor opener(m_floorConstruct, &edit->validator());
    if (!m_floorConstruct->isSketch() &&
        m_floorConstruct->getNumConstructPoints() < FloorConstruct::FEWEST_CORNERS + count)
        opener.openFloorConstruct();

    Builder builder(m_floorConstruct);
    if (element.isWall())
        builder.removeEdge(element.index);
    else
        builder.removePoint(element.index);
    former.takeRemovedOutOfScene();

    Editor editor(m_floorConstruct, &edit->validator());
    if (const ConstructElement corner = former.find(follower); corner.isCorner())
        updateAround(editor, corner.index);
    editor.setFloorConstructDirty();
    edit->select(former.find(selected));

    edit->commit(element.isWall() ? QObject::tr("Entferne Wand") : QObject::tr("Entferne Wandpunkt"),
                 [&](CmdPusher& pusher) {
                     pusher.pushEditorCommands(&opener);
                     pusher.pushBuilderCommands(&builder);
                     pusher.pushEditorCommands(&editor);
                 });
    return true;
}

} // namespace Brenlix::MANIPULATION
