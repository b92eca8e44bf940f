#pragma once

#include "app/BaseController.h"

namespace Brenlix {

/// Finishes what is typed or edited in the panels as soon as the user turns to the rest of the window, and
/// all that is under way when a key calls for an action: before the click or key arrives, since an open edit
/// or gesture disables much of what it may be meant for, and before it is entered there may be nothing to
/// save. Tools that erase don't get a click that has ended what was typed.
class EditFinisher : public BaseController {
    Q_OBJECT

public:
    using BaseController::BaseController;

    void initGui() override;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    static bool turnsAway(QObject* watched, const QEvent& event);
    static bool wouldErase(QObject* watched, const QEvent& event);

    bool m_hasLeftTyping = false; ///< by the click whose press comes next
};

} // namespace Brenlix
