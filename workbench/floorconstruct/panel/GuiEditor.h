#pragma once

#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "workbench/floorconstruct/editors/StateRestorer.h"

#include <QVariant>

namespace Brenlix::FLOORCONSTRUCT {

/// A base of `GuiEditor`, so that the validator is there before the `Editor` that is given it.
struct OwnValidator {
    Validator m_ownValidator;
};

/// Changes one setting of the room while the user works a control of the panel: `beginEdit`, `edit` for each
/// value, `endEdit`. Values are taken as they come.
class GuiEditor : private OwnValidator, public Editor, public StateRestorer {
public:
    virtual void beginEdit() = 0;
    virtual void edit(QVariant value) = 0;
    virtual void endEdit() = 0;

    /// Whether the edit has ended on another value than it began with; only then there are commands to push.
    bool hadEffect() const { return m_hadEffect; }

protected:
    explicit GuiEditor(const SmartPtr<FloorConstruct>& floorConstruct)
        : OwnValidator{Validator(floorConstruct)}, Editor(floorConstruct, &m_ownValidator) {}

    bool m_hadEffect = false;
};

} // namespace Brenlix::FLOORCONSTRUCT
