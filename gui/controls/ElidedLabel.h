#pragma once

#include <QLabel>

namespace Brenlix::GUI {

/// Plain text that takes the room there is, and ends in an ellipsis where that is too little. It is one line
/// unless it wraps.
class ElidedLabel : public QLabel {
    Q_OBJECT

public:
    explicit ElidedLabel(QWidget* parent);

    QSize minimumSizeHint() const override { return {0, QLabel::minimumSizeHint().height()}; }

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QString cutText(const QSize& room) const;
};

} // namespace Brenlix::GUI
