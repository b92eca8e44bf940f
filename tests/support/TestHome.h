#pragma once

#include <QProcess>
#include <QSize>
#include <QTemporaryDir>

namespace Brenlix::TESTS {

/// A home folder of its own for this process, so that tests can run side by side.
///
/// It holds the settings, the data, the temporary files and the working directory, and is removed
/// with the object. Create it before the `QApplication`: Qt reads the environment only once.
class TestHome {
public:
    TestHome();
    ~TestHome();

private:
    QTemporaryDir m_folder;
};

/// An X display for as long as it lives: the one that is there, or an Xvfb of its own.
class TestScreen {
public:
    explicit TestScreen(QSize size = {1280, 1024});
    ~TestScreen();

private:
    QProcess m_server; ///< not running when there was a display already
};

} // namespace Brenlix::TESTS
