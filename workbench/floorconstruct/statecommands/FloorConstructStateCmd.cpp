#include "workbench/floorconstruct/statecommands/FloorConstructStateCmd.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"

namespace Brenlix::STATECOMMANDS {

/// QVariant's own comparison of numbers is fuzzy.
template<typename T>
static bool differAs(const QVariant& pre, const QVariant& post) {
    return pre.value<T>() != post.value<T>();
}

const FloorConstructStateCmd::Senders FloorConstructStateCmd::SENDERS = {
    {E_FCS_SELECT, {sendSelection<&Delegate::constructRoomSelection>, differAs<bool>}},
    {E_FCS_SKETCH, {sendAs<bool, &Delegate::isSketchChanged>, differAs<bool>}},
    {E_FCS_ROOM_HEIGHT, {sendAs<float, &Delegate::roomHeightChanged>, differAs<float>}},
    {E_FCS_WALL_THICKNESS, {sendAs<float, &Delegate::wallThicknessChanged>, differAs<float>}},
    {E_FCS_BASE_BOARD_THICKNESS, {sendAs<float, &Delegate::basebaordThicknessChanged>, differAs<float>}},
    {E_FCS_BASE_BOARD_HEIGHT, {sendAs<float, &Delegate::baseboardHeightChanged>, differAs<float>}},
    {E_FCS_BASE_BOARDS_ENABLED, {sendAs<bool, &Delegate::baseboardEnableChanged>, differAs<bool>}},
    {E_FCS_TOP_PLANES_ENABLED, {sendAs<bool, &Delegate::topplaneEnableChanged>, differAs<bool>}}};

FloorConstructStateCmd::FloorConstructStateCmd(WORKBENCH::ConstructionSpace* space)
    : StateCmd(space->getGuiStateDelegate(), SENDERS) {
    const SmartPtr<FLOORCONSTRUCT::FloorConstruct> room = space->getFloorConstruct();
    setPreState(E_FCS_SELECT, room->isSelected());
    setPreState(E_FCS_SKETCH, room->isSketch());
    setPreState(E_FCS_ROOM_HEIGHT, room->getRoomHeight());
    setPreState(E_FCS_WALL_THICKNESS, room->getWallThickness());
    setPreState(E_FCS_BASE_BOARD_THICKNESS, room->getBaseBoardThickness());
    setPreState(E_FCS_BASE_BOARD_HEIGHT, room->getBaseBoardHeight());
    setPreState(E_FCS_BASE_BOARDS_ENABLED, room->getBaseBoardsEnabled());
    setPreState(E_FCS_TOP_PLANES_ENABLED, room->getTopPlanesEnabled());
}

} // namespace Brenlix::STATECOMMANDS
