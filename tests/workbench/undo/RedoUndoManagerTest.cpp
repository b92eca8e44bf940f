#include "tests/support/Workbench.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/undo/PassingStep.h"
#include "workbench/undo/PrePostCmd.h"

#include <QAction>
#include <QSignalSpy>
#include <QTest>
#include <QUndoView>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace WORKBENCH;

namespace {

/// Writes its letter into the diary: as a capital when it is done, small when it is undone.
class Note : public QUndoCommand {
public:
    Note(std::string& diary, char letter) : QUndoCommand(QString(letter)), m_diary(diary), m_letter(letter) {}
    ~Note() override { ++numDeleted; }
    void redo() override { m_diary += char(std::toupper(m_letter)); }
    void undo() override { m_diary += m_letter; }

    static inline int numDeleted = 0;

private:
    std::string& m_diary;
    char m_letter;
};

struct PassingNote : Note, PassingStep {
    using Note::Note;
};

/// Like a click that turns or resizes nothing.
class IdleNote : public MODELCOMMANDS::PrePostCmd {
public:
    explicit IdleNote(std::string& diary) : PrePostCmd(false), m_diary(diary) {}
    bool isChange() override { return false; }

protected:
    void apply(MODELCOMMANDS::Side side) override {
        m_diary += side == MODELCOMMANDS::Side::POST ? 'I' : 'i';
    }

private:
    std::string& m_diary;
};

struct Undo : testing::Test, TESTS::Workbench {
    Undo() { Note::numDeleted = 0; }

    bool push(char letter, unsigned int token = 0) {
        return undoManager.pushUndoCommand(std::make_unique<Note>(diary, letter), token);
    }
    void undo() { undoManager.undo(0); }
    void redo() { undoManager.redo(0); }
    void pushIdle(unsigned int token = 0) {
        undoManager.pushUndoCommand(std::make_unique<IdleNote>(diary), token);
    }
    SmartPtr<RedoUndoMacro> collect(const std::string& letters, unsigned int token = 0) {
        const SmartPtr<RedoUndoMacro> macro = undoManager.createRedoUndoMacro(letters.c_str(), token);
        for (const char letter : letters)
            macro->addCommand(new Note(diary, letter));
        return macro;
    }
    /// What undoing everything writes, with a bar after each step.
    std::string undoAll() {
        diary.clear();
        for (; undoManager.canUndo(); diary += '|')
            undoManager.undo(0);
        return diary;
    }

    std::string diary;
};

} // namespace

TEST_F(Undo, AForeignLockRefusesEverything) {
    push('a');
    collect("b");
    {
        const WorkSpaceLock lock = WorkSpaceLock::take(workSpace);
        const unsigned int foreign = lock.token() + 1;
        EXPECT_FALSE(push('x', foreign));
        EXPECT_EQ(undoManager.beginMacro("x", foreign), 0U);
        EXPECT_FALSE(undoManager.endMacro(foreign));
        EXPECT_FALSE(undoManager.undo(foreign));
        EXPECT_FALSE(undoManager.redo(foreign));
        EXPECT_FALSE(undoManager.createRedoUndoMacro("x", foreign));
        EXPECT_FALSE(undoManager.getRedoUndoMacro(foreign));
        EXPECT_FALSE(undoManager.finishRedoUndoMacro());
        undoManager.abortRedoUndoMacro(foreign);
        EXPECT_FALSE(undoManager.canUndo());
        QCoreApplication::processEvents();
        EXPECT_FALSE(undoManager.getUndoAction()->isEnabled());
        EXPECT_EQ(diary, "A");
    }
    EXPECT_TRUE(undoManager.getUndoAction()->isEnabled());
    EXPECT_EQ(undoAll(), "Bb|a|");
}

TEST_F(Undo, OnlyTheMacroThatTookTheLockReleasesIt) {
    const unsigned int token = undoManager.beginMacro("outer", 0);
    push('a', token);
    EXPECT_EQ(undoManager.beginMacro("inner", token), token);
    push('b', token);
    EXPECT_TRUE(undoManager.endMacro(token));
    EXPECT_TRUE(workSpace.isLocked());
    collect("c", token);
    EXPECT_FALSE(undoManager.endMacro(token + 1));
    EXPECT_TRUE(undoManager.endMacro(token));

    EXPECT_FALSE(workSpace.isLocked());
    EXPECT_TRUE(project().isDirty(false));
    EXPECT_EQ(undoAll(), "cba|");
}

TEST_F(Undo, APendingMacroBecomesAStepBeforeWhatFollowsIt) {
    collect("ab");
    push('c');
    collect("");
    collect("d"); // typed into the panel; then a drag takes the lock
    {
        const WorkSpaceLock lock = WorkSpaceLock::take(workSpace);
        push('e', lock.token());
    }
    EXPECT_EQ(undoAll(), "e|d|c|ba|");
}

TEST_F(Undo, WhatChangesNothingIsNoStepAndLeavesTheOthersAlone) {
    push('a');
    project().noteSaved();
    push('b');
    undo();
    diary.clear();

    pushIdle();
    undoManager.createRedoUndoMacro("idle", 0)->addCommand(new IdleNote(diary));
    undoManager.finishRedoUndoMacro();
    const unsigned int token = undoManager.beginMacro("idle", 0);
    pushIdle(token);
    undoManager.beginMacro("inner", token);
    pushIdle(token);
    undoManager.endMacro(token);
    undoManager.endMacro(token);
    EXPECT_EQ(diary, "IIii") << "both are taken back";
    EXPECT_EQ((undoManager.undoText() + undoManager.redoText()).toStdString(), "ab");
    EXPECT_FALSE(project().isDirty(false));
}

TEST_F(Undo, WhatChangesNothingByItselfKeepsItsPlaceInAMacroWithAChange) {
    const unsigned int token = undoManager.beginMacro("a", 0);
    pushIdle(token);
    undoManager.beginMacro("b", token);
    push('b', token);
    pushIdle(token);
    undoManager.endMacro(token);
    push('c', token);
    pushIdle(token);
    undoManager.endMacro(token);
    EXPECT_EQ(diary, "IBICI");
    EXPECT_EQ(undoAll(), "icibi|");
}

TEST_F(Undo, AnAbortedMacroIsUndoneAndDeleted) {
    push('a');
    undoManager.undo(0);
    const SmartPtr<RedoUndoMacro> macro = collect("bc");
    macro->addCommand(macro->getLastCommand());
    undoManager.abortRedoUndoMacro();

    EXPECT_EQ(diary, "Aacb");
    EXPECT_EQ(Note::numDeleted, 2);
    EXPECT_FALSE(undoManager.canUndo());
    EXPECT_TRUE(undoManager.getRedoAction()->isEnabled());
    Note late(diary, 'x');
    macro->addCommand(&late);
    EXPECT_EQ(macro->getLastCommand(), nullptr);
}

TEST_F(Undo, ClearingKeepsAPendingMacroOutOfTheNextProject) {
    collect("a");
    workSpace.clear(true, 0);
    EXPECT_EQ(diary, "");
    EXPECT_EQ(Note::numDeleted, 1);
    EXPECT_FALSE(undoManager.finishRedoUndoMacro());
    EXPECT_FALSE(undoManager.getUndoAction()->isEnabled());
}

TEST_F(Undo, TheActionsCountThePendingMacro) {
    const QSignalSpy texts(undoManager.getProxy(), &RedoUndoProxy::undoTextChanged);
    collect("a");
    EXPECT_TRUE(undoManager.getUndoAction()->isEnabled());
    collect("b");
    EXPECT_EQ(undoManager.getUndoAction()->text().trimmed(), "b");
    EXPECT_EQ(texts.last().first(), "b");

    diary.clear();
    undoManager.getUndoAction()->trigger();
    EXPECT_EQ(undoManager.getRedoAction()->text().trimmed(), "b");
    undoManager.getRedoAction()->trigger();
    EXPECT_EQ(diary, "BbB");
    EXPECT_FALSE(undoManager.getRedoAction()->isEnabled());
}

TEST_F(Undo, LeadsBackToTheSavedProjectUnlessMoreThanStepsHasChanged) {
    const QSignalSpy dirty(&project(), &Project::projectDirty), clean(&project(), &Project::projectClean);
    const auto isClean = [this](void (Undo::*move)()) {
        (this->*move)();
        return !project().isDirty(false);
    };
    push('a');
    collect("b"); // still pending
    EXPECT_TRUE(project().isDirty(false));
    project().noteSaved();
    EXPECT_FALSE(isClean(&Undo::undo));
    EXPECT_TRUE(isClean(&Undo::redo));
    EXPECT_EQ(dirty.size(), 2);
    EXPECT_EQ(clean.size(), 2);
    EXPECT_EQ(project().getProjectVersion(), 1U);

    undo();
    push('c'); // the saved steps are gone
    EXPECT_FALSE(isClean(&Undo::undo));
    project().noteSaved();
    push('d');
    project().setDirty(true);
    EXPECT_FALSE(isClean(&Undo::undo));
}

TEST_F(Undo, PassingStepsLeaveTheProjectSaved) {
    const auto pass = [this] {
        undoManager.createRedoUndoMacro("pass", 0)->addCommand(new PassingNote(diary, 'p'));
        undoManager.finishRedoUndoMacro();
        return !project().isDirty(false);
    };
    push('a');
    EXPECT_FALSE(pass());
    project().noteSaved();
    undo();
    EXPECT_TRUE(pass()) << "the steps at the time of the save are gone";
    push('b');
    EXPECT_FALSE(pass());
    undo();
    undo();
    EXPECT_FALSE(project().isDirty(false));
    undo();
    undo();
    EXPECT_TRUE(project().isDirty(false));
}

TEST_F(Undo, TheViewTakesThePendingMacroBackFirst) {
    const std::unique_ptr<QUndoView> view(undoManager.getUndoView());
    push('a');
    collect("b");
    QTest::keyClick(view.get(), Qt::Key_Up);
    EXPECT_EQ(diary, "ABb");
}
