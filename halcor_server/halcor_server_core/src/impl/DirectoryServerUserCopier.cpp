#include "DirectoryServerUserCopier.h"

#include "DirectoryServerUserSynchronizerUtil.h"
#include "Engine.h"
#include "RandomUtil.h"
#include "ServerPropertyEngine.h"
#include "UserEngine.h"
#include "UserSet.h"

#include <QDateTime>
#include <QDeadlineTimer>

namespace halcor_server_core_impl {

namespace {

constexpr int TurnMillis = 10;

// Nobody knows it, so that the directory alone lets the user in.
QString randomPasswordHash() {
    return User::passwordHash(QString::fromLatin1(RandomUtil::randomByteArray(16).toHex().toUpper()));
}

} // namespace

DirectoryServerUserCopier::DirectoryServerUserCopier(Engine* engine,
                                                     const QList<LdapSearchResultEntry>& entries,
                                                     bool areAllEntries, qint64 searchStartUtcMillis,
                                                     QObject* parent)
    : QObject(parent),
      m_engine(engine),
      m_options(engine->serverPropertyEngine()->directoryServerOptions()),
      m_users(usersByName(m_options, entries)),
      m_areAllEntries(areAllEntries),
      m_searchStartUtcMillis(searchStartUtcMillis) {
    connect(&m_timer, &QTimer::timeout, this, &DirectoryServerUserCopier::copyNextUsers);
    m_timer.start(0);
}

DirectoryServerUserCopier::UsersByName
DirectoryServerUserCopier::usersByName(const DirectoryServerOptions& options,
                                       const QList<LdapSearchResultEntry>& entries) {
    UsersByName users;
    for (const LdapSearchResultEntry& entry : entries) {
        const QString userName = DirectoryServerUserSynchronizerUtil::userName(options, entry.attributes);
        if (userName.isEmpty())
            continue;
        if (users.contains(userName))
            qWarning() << "Found duplicate userName records when synchronizing Directory Users,"
                       << "probably you have two or more Directory Users with different letters case,"
                       << "Halcor lower-cases all User names, duplicate userName :" << userName;
        else
            users.insert(userName, entry.attributes);
    }
    return users;
}

void DirectoryServerUserCopier::copyNextUsers() {
    const QDeadlineTimer endOfTurn(TurnMillis);
    while (m_nextUser != m_users.cend()) {
        const auto user = m_nextUser++; // also when the storage throws
        copyUser(user.key(), user.value());
        if (endOfTurn.hasExpired())
            return;
    }
    m_timer.stop();
    deleteLater();
    // A busy directory or a typing error in the settings must not lock everybody out.
    if (m_areAllEntries && !m_users.isEmpty())
        suspendOtherUsers();
}

void DirectoryServerUserCopier::copyUser(const QString& userName, const QList<LdapAttribute>& attributes) {
    const User user = m_engine->userEngine()->findUserByUserName(userName);
    DirectoryServerUserSynchronizerUtil(
        m_engine, m_options, userName, user.isNull() ? randomPasswordHash() : user.passwordHash(), attributes)
        .sync();
}

void DirectoryServerUserCopier::suspendOtherUsers() {
    for (User user : m_engine->userEngine()->allUsers()) {
        UserProperties properties = user.properties();
        if (!properties.isUserFromDirectoryServer() || m_users.contains(user.userName()))
            continue;
        if (user.status() == UserStatus::DeletionInProgress)
            continue; // another status would save them
        // The directory may have got them since; they have logged in with its password.
        if (user.createdUtcMillis() >= m_searchStartUtcMillis)
            continue;
        qInfo() << "Suspending User due to not being in Directory Server, userName:" << user.userName();
        properties.setUserFromDirectoryServer(false);
        user.setProperties(properties);
        user.setStatus(UserStatus::Suspended);
        user.setLastModifiedUtcMillis(QDateTime::currentMSecsSinceEpoch());
        m_engine->userEngine()->updateUser(user);
    }
}

} // namespace halcor_server_core_impl
