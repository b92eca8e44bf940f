#include "tests/journeys/SessionManager.h"

#include "tests/journeys/Desktop.h"

#include <QThread>
#include <algorithm>
#include <stdexcept>
#include <utility>

#include <X11/ICE/ICElib.h>
#include <X11/SM/SMlib.h>
#include <poll.h>
#include <unistd.h>

namespace Brenlix::TESTS {

namespace {

Bool admitAnybody(char*) {
    return True;
}

bool hasNews(int file) {
    pollfd source{file, POLLIN, 0};
    return poll(&source, 1, 0) > 0;
}

} // namespace

/// They are called under the mutex.
struct SessionManager::Callbacks {
    static SessionManager& self(SmPointer pointer) { return *static_cast<SessionManager*>(pointer); }

    static Status welcome(SmsConn, SmPointer self, unsigned long* mask, SmsCallbacks* callbacks, char**) {
        *mask = (SmsGetPropertiesProcMask << 1) - 1; // all of them
        callbacks->register_client = {enter, self};
        callbacks->interact_request = {[](SmsConn client, SmPointer, int) { SmsInteract(client); }, self};
        callbacks->interact_done = {finishInteraction, self};
        callbacks->save_yourself_request = {[](SmsConn, SmPointer, int, Bool, int, Bool, Bool) {}, self};
        callbacks->save_yourself_phase2_request = {
            [](SmsConn client, SmPointer) { SmsSaveYourselfPhase2(client); }, self};
        callbacks->save_yourself_done = {finishSaving, self};
        callbacks->close_connection = {leave, self};
        callbacks->set_properties = {takeProperties, self};
        callbacks->delete_properties = {[](SmsConn, SmPointer, int, char**) {}, self};
        callbacks->get_properties = {
            [](SmsConn client, SmPointer) { SmsReturnProperties(client, 0, nullptr); }, self};
        return True;
    }

    static Status enter(SmsConn client, SmPointer pointer, char* formerId) {
        self(pointer).m_client = client;
        self(pointer).m_agrees.reset();
        SmsRegisterClientReply(client, formerId ? formerId : SmsGenerateClientID(client));
        SmsSaveYourself(client, SmSaveLocal, False, SmInteractStyleNone,
                        False); // every new one is asked that
        return True;
    }

    static void finishInteraction(SmsConn, SmPointer pointer, Bool callsOff) {
        self(pointer).m_callsOff = callsOff;
    }

    static void finishSaving(SmsConn, SmPointer pointer, Bool) {
        self(pointer).m_agrees = !std::exchange(self(pointer).m_callsOff, false);
    }

    static void takeProperties(SmsConn, SmPointer pointer, int number, SmProp** properties) {
        for (SmProp** each = properties; each != properties + number; ++each) {
            if (qstrcmp((*each)->name, SmRestartCommand) == 0) {
                QStringList& words = self(pointer).m_restartCommand;
                words.clear();
                for (int i = 0; i < (*each)->num_vals; ++i)
                    words << QString::fromLocal8Bit(static_cast<const char*>((*each)->vals[i].value),
                                                    (*each)->vals[i].length);
            }
            SmFreeProperty(*each);
        }
        free(properties);
    }

    static void leave(SmsConn client, SmPointer pointer, int numReasons, char** reasons) {
        SmFreeReasons(numReasons, reasons);
        self(pointer).m_client = nullptr;
        IceConn connection = SmsGetIceConnection(client);
        SmsCleanUp(client);
        IceSetShutdownNegotiation(connection, False);
        IceCloseConnection(connection);
    }
};

SessionManager::SessionManager() {
    IceSetIOErrorHandler([](IceConn) {}); // a program may be killed; the library would end the test
    char error[256] = "";
    int numDoors = 0;
    IceListenObj* doors = nullptr;
    if (!SmsInitialize("test", "1", Callbacks::welcome, this, admitAnybody, sizeof(error), error) ||
        !IceListenForConnections(&numDoors, &doors, sizeof(error), error))
        throw std::runtime_error(error);
    for (int i = 0; i < numDoors; ++i)
        IceSetHostBasedAuthProc(doors[i], admitAnybody);
    char* const address = IceComposeNetworkIdList(numDoors, doors);
    qputenv("SESSION_MANAGER", address);
    free(address);

    m_thread = std::thread([this, numDoors, doors] {
        for (; !m_isOver; QThread::msleep(5)) {
            const std::lock_guard lock(m_mutex);
            run(numDoors, doors);
        }
        IceFreeListenObjs(numDoors, doors);
    });
}

SessionManager::~SessionManager() {
    qunsetenv("SESSION_MANAGER");
    m_isOver = true;
    m_thread.join();
    for (IceConn connection : m_connections)
        close(IceConnectionNumber(connection));
}

void SessionManager::run(int numDoors, IceListenObj* doors) {
    for (int i = 0; i < numDoors; ++i) {
        IceAcceptStatus status = IceAcceptSuccess;
        if (!hasNews(IceGetListenConnectionNumber(doors[i]))) continue;
        if (IceConn connection = IceAcceptConnection(doors[i], &status)) m_connections.push_back(connection);
    }
    const auto isClosed = [this](IceConn connection) {
        if (!hasNews(IceConnectionNumber(connection))) return false;
        const IceProcessMessagesStatus status = IceProcessMessages(connection, nullptr, nullptr);
        if (status == IceProcessMessagesSuccess) return false;
        if (status == IceProcessMessagesIOError) {
            m_client = nullptr;
            IceCloseConnection(connection);
        }
        return true;
    };
    m_connections.erase(std::remove_if(m_connections.begin(), m_connections.end(), isClosed),
                        m_connections.end());
}

std::unique_lock<std::mutex> SessionManager::lockReadyClient() {
    std::unique_lock lock(m_mutex, std::defer_lock);
    waitFor("the program to answer the session manager", [&] {
        lock.lock();
        if (m_client && m_agrees) return true;
        lock.unlock();
        return false;
    });
    return lock;
}

bool SessionManager::askToEnd() {
    {
        const auto lock = lockReadyClient();
        m_agrees.reset();
        SmsSaveYourself(m_client, SmSaveBoth, True, SmInteractStyleAny, False);
    }
    const auto lock = lockReadyClient();
    return *m_agrees;
}

void SessionManager::callOff() {
    const auto lock = lockReadyClient();
    SmsShutdownCancelled(m_client);
}

void SessionManager::end() {
    const auto lock = lockReadyClient();
    SmsDie(m_client);
}

QStringList SessionManager::restartCommand() const {
    const std::lock_guard lock(m_mutex);
    return m_restartCommand;
}

} // namespace Brenlix::TESTS
