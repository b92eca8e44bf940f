#pragma once

#include "globals/progress/StateHandler.h"
#include "gui/BaseWidget.h"

class QLabel;

namespace Brenlix::GUI {

/// Shows one status message: the picture of its kind, a headline and a description.
class StatusLine : public BaseWidget {
    Q_OBJECT

public:
    explicit StatusLine(QWidget* parent);

    void setMessage(E_StateType type, const QString& headline, const QString& description);
    bool shows(const QString& headline, const QString& description) const;

private:
    QLabel* const m_icon;
    QLabel* const m_headline;
    QLabel* const m_description;
};

} // namespace Brenlix::GUI
