#pragma once

#include "globals/units/MeasurementManager.h"
#include "gui/Skin.h"
#include "tests/support/Hand.h"

#include <QDoubleSpinBox>
#include <QLabel>
#include <QTest>
#include <QVector2D>
#include <QWheelEvent>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

/// A panel on the screen, in the skin, in English and in centimetres, and a record of what it says.
template<typename Panel>
class PropertyPanelTest : public testing::Test {
protected:
    static void SetUpTestSuite() { QLocale::setDefault(QLocale::English); }

    PropertyPanelTest() {
        EXPECT_TRUE(GUI::Skin::load());
        GUI::Skin::apply();
        setUnit(E_MU_CM);
        panel.setFocusPolicy(Qt::StrongFocus); // like the main window around it
        panel.setGeometry(20, 20, 266, 720);
        panel.show();
        panel.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&panel));
    }

    static void setUnit(E_MeasurementUnit unit) {
        MeasurementManager::getInstance()->setPrefferedConstructionUnit(unit);
        MeasurementManager::getInstance()->setPrefferedArrangementUnit(unit);
    }

    /// The widgets of a name count as they are read: downwards, and within a line to the right.
    template<typename Widget = QWidget>
    Widget* part(const QString& name, int index = 0) {
        QList<Widget*> found = panel.template findChildren<Widget*>(name);
        const auto place = [this](const QWidget* widget) {
            const QPoint corner = widget->mapTo(&panel, {});
            return std::pair(corner.y(), corner.x());
        };
        std::sort(found.begin(), found.end(), [&](auto a, auto b) { return place(a) < place(b); });
        return found.at(index);
    }
    QDoubleSpinBox* field(int index) { return part<QDoubleSpinBox>("dsp_property", index); }
    std::string shown(int index) { return field(index)->text().toStdString(); }

    void click(const QString& name, int index = 0) { Hand().click(part(name, index)); }
    void clickWords(const QString& words) {
        for (QLabel* const label : panel.template findChildren<QLabel*>())
            if (label->text() == words) return Hand().click(label);
        ADD_FAILURE() << words.toStdString();
    }
    void type(QWidget* target, const QString& keys) {
        panel.setFocus();
        target->setFocus();
        QTest::keyClicks(target, keys);
    }
    void type(int index, const QString& keys) { type(field(index), keys); }
    static void turnWheelOn(QWidget* target) {
        const QPoint middle = target->rect().center();
        QWheelEvent wheel(middle, target->mapToGlobal(middle), {}, {0, 120}, {}, {}, Qt::NoScrollPhase,
                          false);
        QCoreApplication::sendEvent(target, &wheel);
    }

    void hear(const QString& word, const QVariantList& values = {}) {
        m_heard << word;
        for (const QVariant& value : values) {
            const auto point = value.value<QVector2D>();
            if (value.userType() == QMetaType::QVector2D)
                m_heard.last() += QString(":%1/%2").arg(point.x()).arg(point.y());
            else if (value.userType() == QMetaType::Double)
                m_heard.last() += ':' + QString::number(value.toDouble());
            else if (value.isValid())
                m_heard.last() += ':' + value.toString();
        }
    }
    /// Since the last call.
    std::string heard() { return std::exchange(m_heard, {}).join(' ').toStdString(); }
    std::string heardNext() {
        EXPECT_TRUE(QTest::qWaitFor([this] { return !m_heard.isEmpty(); }));
        return heard();
    }

private:
    QStringList m_heard;

protected:
    Panel panel{nullptr}; ///< goes first: it may speak when it loses the focus
};

} // namespace Brenlix::TESTS
