#pragma once

#include <QWidget>

class QLabel;

namespace Brenlix::GUI {

class PushButton;

/// A row of a panel: a caption, and a switch beside it.
class SwitchRow : public QWidget {
    Q_OBJECT

public:
    static constexpr int CAPTION_WIDTH = 100;

    SwitchRow(QWidget* parent, bool on, int captionWidth = CAPTION_WIDTH);

    QLabel* caption() const { return m_caption; }
    PushButton* button() const { return m_button; }

    bool isOn() const;
    void setOn(bool on); ///< emits nothing

Q_SIGNALS:
    void switched(bool on); ///< by the user

private:
    QLabel* const m_caption;
    PushButton* const m_button;
};

} // namespace Brenlix::GUI
