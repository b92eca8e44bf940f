#pragma once

#include "globals/errorcodes/PotentialErrorCode.h"

#include <QString>
#include <QVariant>
#include <memory>

namespace Brenlix::FLOORCONSTRUCT {
class GuiEditor;
}

namespace Brenlix::MANIPULATION {

class ConstructionEdit;

/// Carries out the panel's edits of the settings that hold for the whole room, from `E_FO_ROOM_HEIGHT` to
/// `E_FO_TOP_PLANES_ENABLED`: a start, any number of values, a finish. The drawing follows each value, the
/// workspace is locked meanwhile, and the whole is one undo step.
class FloorPlanGuiManipulator {
public:
    FloorPlanGuiManipulator();
    ~FloorPlanGuiManipulator();

    /// Starts nothing for another option, or while the workspace is locked.
    void startOption(int option, const QString& id);
    void setOption(const QVariant& value);
    void setOption(int, const QString&, const QVariant&) {} ///< no setting of the room changes in one call
    void finishOption();

private:
    template<typename Editor>
    void start(E_PotentialErrorCode code, const QString& editText);

    std::unique_ptr<ConstructionEdit> m_edit; ///< null between edits, like the editor
    std::unique_ptr<FLOORCONSTRUCT::GuiEditor> m_editor;
    QString m_editText;
};

} // namespace Brenlix::MANIPULATION
