#include "app/Application.h"

#include "app/JobQueue.h"
#include "app/Workplace.h"
#include "app/run/CrashCheck.h"
#include "app/run/FileLock.h"
#include "app/window/language.h"
#include "globals/Exception.h"
#include "globals/errorcodes/PECSetter.h"
#include "globals/logging/Log.h"
#include "globals/logging/LogManager.h"
#include "globals/logging/logName.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/SystemInfo.h"
#include "gui/Skin.h"
#include "gui/WindowManager.h"
#include "gui/dialogs/SplashScreen.h"
#include "gui/dialogs/showAtOnce.h"
#include "gui/frame/MainFrame.h"
#include "gui/frame/desktop.h"
#include "renderhost/OgreWidget.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/CredentialStore.h"

#include <QMetaEnum>
#include <QProcess>
#include <QScopeGuard>
#include <QScopedValueRollback>
#include <QSessionManager>
#include <QThread>

#include <atomic>
#include <cstdio>
#include <cstdlib>

namespace Brenlix {

using GUI::WindowManager;

namespace {

constexpr int LIFE_TIME_INTERVAL_MS = 1000;
constexpr int ERROR_MESSAGE_MS = 8000;

/// How a warning of Qt begins after which it ends the process at once, whether Xlib or Qt itself has noticed.
const QString DISPLAY_HAS_GONE = "The X11 connection broke";

/// An event that is being handled, and the one during which it has come.
struct Delivery {
    QEvent::Type type;
    const char* receiver; ///< its class
    const Delivery* outer;
};
thread_local const Delivery* innermostDelivery = nullptr;

QString eventsUnderWay() {
    QStringList events;
    for (const Delivery* each = innermostDelivery; each; each = each->outer) {
        const char* const name = QMetaEnum::fromType<QEvent::Type>().valueToKey(each->type);
        events.prepend(QString("%1 for %2").arg(name ? name : QString::number(each->type), each->receiver));
    }
    return events.join(", ");
}

struct Failure {
    QString description;
    bool isFatal;
};

/// For a `catch (...)`.
Failure currentFailure() {
    try {
        throw;
    } catch (const Exception& exception) {
        return {QString("%1 %2").arg(exception.what(), exception.getDescription()), exception.exitApp()};
    } catch (const std::exception& exception) {
        return {exception.what(), false};
    } catch (...) {
        return {"Unknown exception.", false};
    }
}

void setRuntimeState(E_RuntimeState state) {
    ConfigManager::getInstance()->getRuntimeStateManager()->setRuntimeState(state);
}

void openLog() {
    const QDateTime time = ConfigManager::getInstance()->getCurrentServerTime();
    LogManager::getInstance()->setActiveLog(new Log(logNameAt(time), false));
    logStatus("brenlix " + ConfigManager::getCurrentDisplayVersion().toStdString());
}

} // namespace

Application::Application(int& argc, char** argv, CommandLine commandLine)
    : QApplication(argc, argv), m_commandLine(std::move(commandLine)) {
    setOrganizationName("brenlix");
    setApplicationName("brenlix 3D-Reviziz");
    setApplicationVersion(ConfigManager::getCurrentDisplayVersion());
    setDesktopFileName("brenlix");
    setQuitOnLastWindowClosed(false);
    setFallbackSessionManagementEnabled(false); // it closes windows, and takes one that stays for a veto
    connect(this, &QGuiApplication::commitDataRequest, this, &Application::prepareLogout);
}

Application::~Application() {
    qInstallMessageHandler(nullptr);
}

int Application::run() {
    const SingleInstance::Role role = m_instance.claim(m_commandLine);
    if (role == SingleInstance::HANDED_OVER) return EXIT_SUCCESS;
    if (role == SingleInstance::UNREACHABLE) {
        applyLanguage();
        WindowManager::showMessageBox(
            tr("Start nicht möglich"),
            tr("Das Programm läuft bereits, antwortet aber nicht. Bitte beenden Sie es "
               "und starten Sie es neu."),
            E_LL_ERROR);
        return EXIT_FAILURE;
    }

    connect(&m_endSignals, &EndSignals::received, this, &Application::endUnasked);
    const bool hasStarted = init();
    if (hasStarted && !m_endsUnasked) exec();
    finish();
    return hasStarted ? EXIT_SUCCESS : EXIT_FAILURE;
}

// The start

bool Application::init() {
    ConfigManager* const config = ConfigManager::getInstance();
    config->setEnterpriseCustomer("");
    m_systemInfo = std::make_unique<SystemInfo>();
    connect(&m_instance, &SingleInstance::startedAgain, this, &Application::handleLaterStart);
    if (!startWorkplace()) return false;

    CrashCheck::storeVersions();
    connect(&m_lifeTimer, &QTimer::timeout, config, &ConfigManager::updateLifeTime);
    m_lifeTimer.start(LIFE_TIME_INTERVAL_MS);
    setRuntimeState(E_RS_STARTED);

    connect(m_workplace.get(), &Workplace::endRequested, this, &Application::shutdown);
    connect(this, &QApplication::lastWindowClosed, this, [this] { shutdown(false); });
    QTimer::singleShot(0, this, [this] { m_workplace->begin(m_commandLine.actions); });
    return true;
}

bool Application::startWorkplace() {
    m_lifeLock = std::make_unique<FileLock>(ConfigManager::getPath(E_PT_SETTINGS) + "running.lock");
    const CrashCheck previousRun(!m_lifeLock->isOurs());
    m_lifeLock->share();
    setRuntimeState(E_RS_INITIALIZING);
    ROZOZODOZERI::ConnectionManager::getInstance()->getCredentialStore()->restore();
    applyLanguage();
    qInstallMessageHandler(&Application::handleQtMessage);

    m_workplace = std::make_unique<Workplace>();
    try {
        GUI::Skin::load(); // for the picture; the workplace tells the user when it is missing
        GUI::SplashScreen splash(GUI::Skin::splash());
        const auto showStep = [&splash](const QString& text) {
            splash.showMessage(text, Qt::AlignLeft | Qt::AlignBottom, Qt::white);
        };
        connect(m_workplace.get(), &Workplace::stepBegun, &splash, showStep);
        GUI::showAtOnce(&splash);

        showStep(tr("Initialisiere Log."));
        openLog();
        previousRun.logPreviousRun();
        if (!m_workplace->connectToServer(m_commandLine.accessCode)) return false;
        previousRun.offerReport();
        return m_workplace->open();
    } catch (...) {
        const QString description = currentFailure().description;
        logError("The start has failed: " + description);
        Workplace::reportDamagedInstallation(description);
        return false;
    }
}

void Application::handleLaterStart(const std::vector<ROZOZODOZERI::Action>& actions) {
    JobQueue::getInstance()->add([this, actions] { m_workplace->perform(actions); });
    if (!m_lifeTimer.isActive()) return; // the window is yet to come, or going

    GUI::DESKTOP::show(*WindowManager::getInstance()->getMainWidget());
}

// The end

void Application::shutdown(bool restart) {
    if (std::exchange(m_isClosing, true)) return;
    JobQueue::getInstance()->add([this, restart] {
        const auto answered = qScopeGuard([this] { m_isClosing = false; });
        setRuntimeState(E_RS_CLOSING);
        if (!m_workplace->mayClose()) return setRuntimeState(E_RS_STARTED);
        if (restart) m_nextRun = {m_commandLine.accessCode, m_workplace->getActionsToResume()};
        JobQueue::getInstance()->setOpen(false);
        quit();
    });
}

void Application::prepareLogout(QSessionManager& session) {
    if (!m_workplace || m_workplace->keepWork()) return;
    if (!session.allowsErrorInteraction() || !Workplace::mayLoseWork()) session.cancel();
}

void Application::endUnasked() {
    if (std::exchange(m_endsUnasked, true)) return;
    logStatus("The system ends the program.");
    setRuntimeState(E_RS_CLOSING);
    if (m_workplace) {
        m_workplace->keepWork();
        m_workplace->stopWork();
    }
    setRuntimeState(E_RS_SHUTDOWN); // the screen may go at any moment now, and the program with it
    quit();                         // also leaves the loops of dialogs and waits
}

bool Application::event(QEvent* event) {
    if (event->type() != QEvent::Quit) return QApplication::event(event);
    endUnasked(); // only the session manager sends it
    return true;
}

void Application::endWithoutDisplay() {
    if (!std::exchange(m_hasLostDisplay, true)) {
        m_endsUnasked = true;
        logStatus("The display has gone.");
        setRuntimeState(E_RS_CLOSING);
        if (m_workplace) m_workplace->rescue(); // whatever there needs the display comes here again
    }
    setRuntimeState(E_RS_SHUTDOWN);
    std::_Exit(EXIT_FAILURE);
}

void Application::finish() {
    m_instance.stopListening(); // or a start that comes now would be taken over by a program that ends
    m_lifeTimer.stop();
    m_workplace.reset();

    const PECSetter step(E_PEC_CLOSE_8);
    if (m_lifeLock->claim()) ConfigManager::getInstance()->deleteDirectory(ConfigManager::getPath(E_PT_TMP));
    logStatus("The program has ended.");
    setRuntimeState(m_nextRun ? E_RS_RESTART : E_RS_SHUTDOWN);
    m_lifeLock.reset();
    m_instance.release();
    if (!m_nextRun) return;
    qputenv(CommandLine::ACCESS_CODE, m_nextRun->accessCode.toLocal8Bit());
    if (!QProcess::startDetached(applicationFilePath(), m_nextRun->actionWords()))
        logError("The program could not be started again.");
}

// Failures

// The web engine has no type information, which a sanitizer would take for a broken receiver.
[[gnu::no_sanitize("vptr")]] bool Application::notify(QObject* receiver, QEvent* event) {
    const Delivery delivery{event->type(), receiver->metaObject()->className(), innermostDelivery};
    const QScopedValueRollback<const Delivery*> underWay(innermostDelivery, &delivery);
    try {
        return QApplication::notify(receiver, event);
    } catch (...) {
        const Failure failure = currentFailure();
        reportException(failure.description, failure.isFatal);
        return false;
    }
}

void Application::reportException(const QString& description, bool isFatal) {
    if (isFatal) failFatally(description);
    logError(QString("Exception: %1 Events under way: %2").arg(description, eventsUnderWay()));
    StateHandler::getInstance()->newStatusMessage(
        tr("Ein Fehler ist aufgetreten.::Die Aktion wurde abgebrochen."), E_ST_ERROR, ERROR_MESSAGE_MS);
}

void Application::handleQtMessage(QtMsgType type, const QMessageLogContext& context, const QString& text) {
    std::fprintf(stderr, "%s\n", qPrintable(qFormatLogMessage(type, context, text)));
    auto* const application = static_cast<Application*>(instance());
    if (type == QtFatalMsg) application->failFatally(text);
    if (text.startsWith(DISPLAY_HAS_GONE)) application->endWithoutDisplay();
}

void Application::failFatally(const QString& description) {
    static std::atomic_bool hasFailed = false;
    if (hasFailed.exchange(true)) std::_Exit(EXIT_FAILURE);
    logError(QString("Fatal error: %1 Events under way: %2").arg(description, eventsUnderWay()));

    // Project and window belong to the thread of the user interface. The next start finds the bad end anyway.
    if (QThread::currentThread() != thread()) std::_Exit(EXIT_FAILURE);
    ConfigManager::getInstance()->getRuntimeStateManager()->writeToLog();
    setRuntimeState(E_RS_CRASHING);
    try {
        const PECSetter rescuing(E_PEC_CRASH_1);
        const bool isRescued = m_workplace && m_workplace->rescue();
        const PECSetter telling(E_PEC_CRASH_2);
        QString text = tr("Ein schwerer Fehler ist aufgetreten. Das Programm muss beendet werden.");
        if (isRescued) text += '\n' + tr("Ihre Arbeit wird Ihnen beim nächsten Start wieder angeboten.");
        WindowManager::showMessageBox(tr("Schwerer Fehler"), text, E_LL_ERROR);
        RENDERHOST::OgreWidget::quitOgre();
    } catch (...) {
        logError("Another exception on the way out: " + currentFailure().description);
    }
    std::_Exit(EXIT_FAILURE); // the callers can't be returned to
}

} // namespace Brenlix
