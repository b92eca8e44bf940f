#include "tests/support/Browser.h"

#include <QSignalSpy>
#include <QTest>
#include <QWebFrame>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

Browser::Browser() {
    resize(1100, 760);
    show();
}

void Browser::open(const QUrl& address) {
    loadBy([&] { load(address); });
}

void Browser::loadBy(const std::function<void()>& cause) {
    const QSignalSpy loaded(this, &QWebView::loadFinished);
    cause();
    EXPECT_TRUE(eventually([&] { return !loaded.isEmpty(); }));
}

void Browser::click(const QString& selector) {
    ASSERT_FALSE(find(selector).isNull()) << qPrintable(selector);
    QTest::mouseClick(this, Qt::LeftButton, {}, find(selector).geometry().center());
}

QWebElement Browser::find(const QString& selector) const {
    return page()->mainFrame()->findFirstElement(selector);
}

std::string Browser::text() const {
    return page()->mainFrame()->toPlainText().toStdString();
}

QVariant Browser::evaluate(const QString& script) const {
    return page()->mainFrame()->evaluateJavaScript(script);
}

bool eventually(const std::function<bool()>& condition) {
    constexpr int PATIENCE = 20'000; // milliseconds
    return QTest::qWaitFor(condition, PATIENCE);
}

} // namespace Brenlix::TESTS
