#include "rozozodozeri/CredentialStore.h"

#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/sharedSettings.h"
#include "rozozodozeri/transport/protocol.h"

#include <QCoreApplication>
#include <QJsonDocument>
#include <QJsonObject>
#include <qt5keychain/keychain.h>

namespace Brenlix::ROZOZODOZERI {

namespace {

// The settings say which keys the key store has, so that it is left alone, and locked, for all who store
// none.
constexpr char STORED_KEYS[] = "credential_keys";

QStringList storedKeys() {
    return ConfigManager::getInstance()->getSetting(SERVER_SETTINGS, STORED_KEYS).toStringList();
}

void markStored(const QString& key, bool stored) {
    QStringList keys = storedKeys();
    keys.removeAll(key);
    if (stored) keys.append(key);
    ConfigManager::getInstance()->setSetting(SERVER_SETTINGS, STORED_KEYS, keys);
}

/// A job that deletes itself. `succeeded` is called with it if it has.
template<typename Job, typename Function>
Job* createJob(const QString& key, QObject* owner, Function succeeded) {
    auto* job = new Job(QCoreApplication::applicationName(), owner);
    job->setKey(key);
    job->setInsecureFallback(false); // that would be plain text in the settings
    QObject::connect(job, &Job::finished, owner, [job, succeeded] {
        if (job->error() == QKeychain::NoError) return succeeded(*job);
        logWarning("The desktop's key store can't be used: " + job->errorString());
    });
    return job;
}

} // namespace

void CredentialStore::restore() {
    for (const QString& key : storedKeys()) {
        createJob<QKeychain::ReadPasswordJob>(key, this, [this, key](const QKeychain::ReadPasswordJob& job) {
            // The user may have been quicker than the key store.
            if (m_credentials.contains(key) || !storedKeys().contains(key)) return;
            const QJsonDocument entry = QJsonDocument::fromJson(job.textData().toUtf8());
            m_credentials[key] = {entry["user"].toString(), entry["password"].toString(),
                                  entry["domain"].toString()};
        })->start();
    }
}

std::optional<Credentials> CredentialStore::find(const QString& key) const {
    if (!m_credentials.contains(key)) return {};
    return m_credentials[key];
}

void CredentialStore::store(const QString& key, const Credentials& credentials) {
    m_credentials[key] = credentials;
    const QJsonObject entry{
        {"user", credentials.user}, {"password", credentials.password}, {"domain", credentials.domain}};
    auto* job = createJob<QKeychain::WritePasswordJob>(key, this, [this, key](const QKeychain::Job&) {
        markStored(key, true);
        if (!m_credentials.contains(key)) remove(key); // it was taken back meanwhile
    });
    job->setTextData(QJsonDocument(entry).toJson(QJsonDocument::Compact));
    job->start();
}

void CredentialStore::remove(const QString& key) {
    m_credentials.remove(key);
    if (!storedKeys().contains(key)) return;
    markStored(key, false);
    createJob<QKeychain::DeletePasswordJob>(key, this, [](const QKeychain::Job&) {})->start();
}

} // namespace Brenlix::ROZOZODOZERI
