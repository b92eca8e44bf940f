#pragma once

#include "app/run/EndSignals.h"
#include "app/run/SingleInstance.h"

#include <QApplication>
#include <QTimer>

#include <memory>
#include <optional>

class QSessionManager;

namespace Brenlix {

class FileLock;
class SystemInfo;
class Workplace;

/// One run of the program, from its start to its end. Whatever is thrown while an event is handled ends here.
class Application : public QApplication {
    Q_OBJECT

public:
    Application(int& argc, char** argv, CommandLine commandLine);
    ~Application() override;

    int run(); ///< answers the exit code

    bool notify(QObject* receiver, QEvent* event) override;

protected:
    bool event(QEvent* event) override;

private:
    bool init();
    bool startWorkplace();
    void handleLaterStart(const std::vector<ROZOZODOZERI::Action>& actions);

    void shutdown(bool restart); ///< as soon as no job runs, and if the user agrees
    void prepareLogout(QSessionManager& session);
    void endUnasked();                     ///< keeps unsaved work for the next start
    [[noreturn]] void endWithoutDisplay(); ///< likewise, and at once
    void finish();                         ///< after the event loop

    void reportException(const QString& description, bool isFatal);
    static void handleQtMessage(QtMsgType type, const QMessageLogContext& context, const QString& text);
    [[noreturn]] void failFatally(const QString& description);

    const CommandLine m_commandLine;
    SingleInstance m_instance;
    EndSignals m_endSignals;
    std::unique_ptr<FileLock> m_lifeLock; ///< in the home, which other computers may share
    std::unique_ptr<SystemInfo> m_systemInfo;
    std::unique_ptr<Workplace> m_workplace;
    QTimer m_lifeTimer;
    bool m_isClosing = false;
    bool m_endsUnasked = false;
    bool m_hasLostDisplay = false;
    std::optional<CommandLine> m_nextRun; ///< that this one starts at its end
};

} // namespace Brenlix
