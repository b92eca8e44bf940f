#pragma once

#include "rozozodozeri/WebWidget.h"

#include <QWebElement>
#include <functional>
#include <string>

namespace Brenlix::TESTS {

/// The program's web view on the screen, used as a user would.
class Browser : public ROZOZODOZERI::WebWidget {
public:
    Browser();

    void open(const QUrl& address);
    void loadBy(const std::function<void()>& cause); ///< waits for the end of the load that `cause` starts
    void click(const QString& selector);

    QWebElement find(const QString& selector) const;
    std::string text() const;
    QVariant evaluate(const QString& script) const;
};

/// Runs the event loop until the condition holds; false when it never does.
bool eventually(const std::function<bool()>& condition);

} // namespace Brenlix::TESTS
