#include "workbench/undo/UpdateCmd.h"
#include "tests/support/Workbench.h"
#include "widgets/WidgetFactory.h"
#include "workbench/scene/UpdateHandler.h"
#include "workbench/scene/WidgetManager.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using STATECOMMANDS::UpdateCmd;
using WORKBENCH::UpdateHandler;

namespace {

struct TheUpdateCommand : testing::Test, TESTS::Workbench {
    static SmartPtr<WIDGETS::Widget> guide() {
        return WIDGETS::createGuide<WIDGETS::Widget>(WIDGETS::E_WT_LINE);
    }

    WORKBENCH::WidgetManager& widgets = *WORKBENCH::WidgetManager::getInstance();
};

} // namespace

TEST_F(TheUpdateCommand, RefreshesBackwardsOnUndoAndForwardsOnARedoThatFollowsOne) {
    std::string seen;
    const QObject listener;
    const SmartPtr<WIDGETS::Widget> first = guide(), second = guide();
    QObject::connect(UpdateHandler::getInstance(), &UpdateHandler::objectUpdated, &listener,
                     [&](const BASE::BaseObjectPtr& object) { seen += object == first ? '1' : '2'; });

    for (const auto& [mode, expected] : {std::pair{0, "||"}, {1, "||12"}, {2, "|21|"}, {3, "|21|12"}}) {
        UpdateCmd cmd("", mode);
        EXPECT_FALSE(cmd.addAffectedObject(nullptr, E_UOT_UPDATE) || cmd.isValid());
        for (const auto& widget : {first, second, first})
            cmd.addAffectedObject(widget, E_UOT_NONE);
        EXPECT_EQ(cmd.isValid(), mode != 0);
        seen.clear();
        cmd.redo();
        seen += '|';
        cmd.undo();
        seen += '|';
        cmd.redo();
        EXPECT_EQ(seen, expected);
    }
}

TEST_F(TheUpdateCommand, LetsTheLastAdditionOrRemovalCount) {
    const struct {
        std::vector<E_UpdateOperationType> changes;
        bool staysAtLast;
    } cases[] = {{{E_UOT_ADD, E_UOT_UPDATE, E_UOT_REBUILD}, true},
                 {{E_UOT_REBUILD, E_UOT_REMOVE, E_UOT_UPDATE}, false},
                 {{E_UOT_ADD, E_UOT_REMOVE}, false},
                 {{E_UOT_REMOVE, E_UOT_ADD}, true}};
    for (const auto& row : cases) {
        const SmartPtr<WIDGETS::Widget> widget = guide();
        if (row.staysAtLast) widgets.addWidget(widget, false);
        UpdateCmd cmd("", UpdateCmd::ON_BOTH);
        for (const E_UpdateOperationType change : row.changes)
            cmd.addAffectedObject(widget, change);
        cmd.undo();
        EXPECT_EQ(widgets.hasWidget(widget), !row.staysAtLast);
        cmd.redo();
        EXPECT_EQ(widgets.hasWidget(widget), row.staysAtLast);
    }
}
