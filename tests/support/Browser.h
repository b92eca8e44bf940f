#pragma once

#include "rozozodozeri/WebWidget.h"

#include <QSignalSpy>
#include <QTest>
#include <QWebElement>
#include <QWebFrame>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

/// The program's web view on the screen, used as a user would.
class Browser : public ROZOZODOZERI::WebWidget {
public:
    static constexpr int PATIENCE = 20'000; ///< milliseconds

    explicit Browser(const QSize& size = {1100, 760}) {
        resize(size);
        show();
    }

    /// Runs `cause` and waits for the end of the load that it starts.
    template<typename Function>
    void loadBy(Function cause) {
        QSignalSpy loaded(this, &QWebView::loadFinished);
        cause();
        EXPECT_TRUE(!loaded.isEmpty() || loaded.wait(PATIENCE));
    }
    void open(const QUrl& address) {
        loadBy([&] { load(address); });
    }

    QWebElement find(const QString& selector) const {
        return page()->mainFrame()->findFirstElement(selector);
    }
    std::string text() const { return page()->mainFrame()->toPlainText().toStdString(); }
    QVariant evaluate(const QString& script) const { return page()->mainFrame()->evaluateJavaScript(script); }

    void click(const QString& selector) {
        ASSERT_FALSE(find(selector).isNull()) << qPrintable(selector);
        QTest::mouseClick(this, Qt::LeftButton, {}, find(selector).geometry().center());
    }
};

/// Runs the event loop until the condition holds; false when it never does.
template<typename Condition>
bool eventually(Condition condition) {
    return QTest::qWaitFor(condition, Browser::PATIENCE);
}

} // namespace Brenlix::TESTS
