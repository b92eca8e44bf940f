#include "workbench/floorconstruct/editors/SelectionEditor.h"
#include "workbench/floorconstruct/widgetStates.h"

namespace Brenlix::FLOORCONSTRUCT {

using namespace WIDGETS;

namespace {

template<typename W>
void changeState(ChangeLog<W>& changes, const SmartPtr<W>& widget, E_WidgetState bit, bool before,
                 bool after) {
    changes.record(widget, before, after);
    showState(widget, bit, after);
}

template<typename T>
void changeSelection(ChangeLog<T>& changes, const SmartPtr<T>& element, bool select) {
    changes.record(element, element->isSelected(), select);
    element->setSelected(select);
}

template<typename W>
void restoreState(const ChangeLog<W>& changes, E_WidgetState bit) {
    for (const auto& change : changes)
        showState(change.object, bit, change.before);
}

template<typename T>
void restoreSelection(const ChangeLog<T>& changes) {
    for (const auto& change : changes)
        change.object->setSelected(change.before);
}

} // namespace

SelectionEditor::SelectionEditor(SmartPtr<FloorConstruct> floorConstruct)
    : m_floorConstruct(std::move(floorConstruct)) {}

void SelectionEditor::selectConstructPoint(unsigned int index, bool select) {
    beginChange(select);
    const SmartPtr<ConstructPoint> point = m_floorConstruct->getConstructPoint(index);
    const bool endsChain = m_floorConstruct->isSketch() &&
                           (index == 0 || index + 1 == m_floorConstruct->getNumConstructPoints());
    changeState(m_changes.wallPointWidgetSelect, point->getWallPointWidget(), E_WS_SELECTED,
                point->isSelected(), select);
    selectLabel(point->getAngleOverlay(), select, select && !endsChain);
    changeSelection(m_changes.constructPointSelect, point, select);
}

void SelectionEditor::selectConstructEdge(unsigned int index, bool select) {
    beginChange(select);
    const SmartPtr<ConstructEdge> edge = m_floorConstruct->getConstructEdge(index);
    const bool wasSelected = edge->isSelected();
    for (const SmartPtr<WallWidget>& widget : {edge->getWallLineWidget(), edge->getWallWidget()})
        changeState(m_changes.wallWidgetSelect, widget, E_WS_SELECTED, wasSelected, select);
    selectLabel(edge->getLengthOverlay(), select, !m_floorConstruct->isHiddenEdge(index));
    changeSelection(m_changes.constructEdgeSelect, edge, select);

    const SmartPtr<ConstructPoint> reference = m_floorConstruct->getReferencePoint(index);
    if (!reference) return;
    m_changes.constructPointReference.record(reference, wasSelected, select);
    reference->setReference(select);
    changeState(m_changes.wallPointWidgetReference, reference->getWallPointWidget(), E_WS_REFERENCED,
                wasSelected, select);
}

void SelectionEditor::selectConstructRoom(bool select) {
    if (select && m_floorConstruct->isSketch()) return unselectAll();
    beginChange(select);
    if (const SmartPtr<RoomWidget> floor = m_floorConstruct->getRoomWidget())
        changeState(m_changes.roomWidgetSelect, floor, E_WS_SELECTED, m_floorConstruct->isSelected(), select);
    changeSelection(m_changes.floorConstructSelect, m_floorConstruct, select);
}

void SelectionEditor::unselectAll() {
    unsigned int index = 0;
    if (m_floorConstruct->getSelectedPointIdx(&index)) selectConstructPoint(index, false);
    if (m_floorConstruct->getSelectedEdgeIdx(&index)) selectConstructEdge(index, false);
    if (m_floorConstruct->isSelected()) selectConstructRoom(false);
}

void SelectionEditor::beginChange(bool select) {
    if (select) unselectAll();
    (select ? m_changes.selectionMade : m_changes.deselectionMade) = true;
}

void SelectionEditor::selectLabel(const SmartPtr<SceneTextWidget>& label, bool select, bool visible) {
    changeState(m_changes.sceneTextWidgetSelect, label, E_WS_SELECTED, label->hasState(E_WS_SELECTED),
                select);
    m_changes.sceneTextWidgetVisibility.record(label, label->isVisible(), visible);
    show(label, visible);
}

bool SelectionEditor::hasSelectionChange() const {
    if (m_changes.selectionMade != m_changes.deselectionMade) return true;
    return !m_changes.floorConstructSelect.empty() || !m_changes.constructPointSelect.empty() ||
           !m_changes.constructEdgeSelect.empty();
}

void SelectionEditor::restore() {
    restoreSelection(m_changes.floorConstructSelect);
    restoreSelection(m_changes.constructPointSelect);
    restoreSelection(m_changes.constructEdgeSelect);
    restoreState(m_changes.wallPointWidgetSelect, E_WS_SELECTED);
    restoreState(m_changes.wallWidgetSelect, E_WS_SELECTED);
    restoreState(m_changes.sceneTextWidgetSelect, E_WS_SELECTED);
    restoreState(m_changes.roomWidgetSelect, E_WS_SELECTED);
    restoreState(m_changes.wallPointWidgetReference, E_WS_REFERENCED);
    for (const auto& change : m_changes.constructPointReference)
        change.object->setReference(change.before);
    for (const auto& change : m_changes.sceneTextWidgetVisibility)
        show(change.object, change.before);
}

} // namespace Brenlix::FLOORCONSTRUCT
