#pragma once

#include "gui/controls/PushButton.h"

namespace Brenlix::GUI {

class BaseWidget;

/// The bar above a section of a panel, which folds and unfolds it. Checked means open.
class SectionHeader : public PushButton {
    Q_OBJECT

public:
    SectionHeader(QWidget* parent, BaseWidget* body, bool open = true);
};

} // namespace Brenlix::GUI
