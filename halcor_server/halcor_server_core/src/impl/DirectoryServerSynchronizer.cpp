#include "DirectoryServerSynchronizer.h"

#include "DirectoryServerSession.h"
#include "DirectoryServerUserSynchronizerUtil.h"
#include "Engine.h"
#include "RandomUtil.h"
#include "ServerPropertyEngine.h"
#include "ServerPropertyEngineEvents.h"
#include "UserEngine.h"
#include "UserSet.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {

constexpr qint64 MinIntervalInMillis = 30'000;

// Nobody knows it, so that the directory alone lets the user in.
QString randomPasswordHash() {
    return User::passwordHash(QString::fromLatin1(RandomUtil::randomByteArray(16).toHex().toUpper()));
}

bool isCutShort(const LdapResultCode& code) {
    return code == LdapResultCode::TimeLimitExceeded || code == LdapResultCode::SizeLimitExceeded ||
           code == LdapResultCode::AdminLimitExceeded;
}

} // namespace

DirectoryServerSynchronizer::DirectoryServerSynchronizer(Engine* engine, QObject* parent)
    : QObject(parent), m_engine(engine) {
    connect(engine, &Engine::engineEvent, this, &DirectoryServerSynchronizer::onEngineEvent);
    m_timer.setSingleShot(true);
    connect(&m_timer, &GreenTimer::timeout, this, &DirectoryServerSynchronizer::sync);
    GreenTimer::singleShot(0, this, &DirectoryServerSynchronizer::sync);
}

void DirectoryServerSynchronizer::onEngineEvent(const EngineEvent& event) {
    const auto* changed = event.as<ServerPropertyChangedEngineEvent>();
    if (changed && changed->serverProperty.type() == ServerPropertyType::DirectoryServerOptions)
        sync();
}

void DirectoryServerSynchronizer::sync() {
    m_timer.stop();
    dropAdminSession();
    const DirectoryServerOptions options = m_engine->serverPropertyEngine()->directoryServerOptions();
    if (!options.isDirectoryServerEnabled() || !options.isUserSyncEnabled())
        return;
    m_adminSession = new DirectoryServerSession(options, options.adminDn(), options.adminPassword(), this);
    connect(m_adminSession->client(), &LdapClient::stateChanged, this,
            &DirectoryServerSynchronizer::onAdminSessionStateChanged);
    m_timer.start(std::max(options.userSyncIntervalInMillis(), MinIntervalInMillis));
}

void DirectoryServerSynchronizer::dropAdminSession() {
    if (m_adminSession)
        m_adminSession->drop();
    m_adminSession = nullptr;
}

void DirectoryServerSynchronizer::onAdminSessionStateChanged() {
    switch (m_adminSession->client()->state()) {
    case LdapClient::Connected:
        return;
    case LdapClient::Bound:
        return search();
    case LdapClient::Disconnected:
    case LdapClient::BindFailed:
    case LdapClient::SocketError:
        return dropAdminSession();
    }
}

void DirectoryServerSynchronizer::search() {
    const DirectoryServerOptions options = m_engine->serverPropertyEngine()->directoryServerOptions();
    const LdapSearchResults* results = m_adminSession->client()->search(
        {.baseDn = options.baseDnForUserAuth(),
         .timeLimit = 30,
         .filter = LdapSearchFilter::present(options.attrNameForUserAuth()),
         .attributeNames =
             DirectoryServerUserSynchronizerUtil::directoryAttributeNamesToSynchronize(options)});
    connect(results, &LdapSearchResults::stateChanged, this, [this, results] { onSearchEnded(*results); });
}

void DirectoryServerSynchronizer::onSearchEnded(const LdapSearchResults& results) {
    dropAdminSession();
    if (results.state() != LdapSearchResults::Done) {
        qDebug() << "Directory Server search failure";
        return;
    }
    const LdapResultCode code = results.result().code;
    if (!(code == LdapResultCode::Success))
        qWarning().noquote() << "Directory Server search ended early:" << code.displayName();
    if (!(code == LdapResultCode::Success) && !isCutShort(code))
        return;

    const DirectoryServerOptions options = m_engine->serverPropertyEngine()->directoryServerOptions();
    const UsersByName users = usersByName(options, results.entries());
    copyUsers(options, users);
    // A busy directory or a typing error in the settings must not lock everybody out.
    if (code == LdapResultCode::Success && !users.isEmpty())
        suspendUsersOtherThan(users);
}

DirectoryServerSynchronizer::UsersByName
DirectoryServerSynchronizer::usersByName(const DirectoryServerOptions& options,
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

void DirectoryServerSynchronizer::copyUsers(const DirectoryServerOptions& options, const UsersByName& users) {
    for (const auto& [userName, attributes] : users.asKeyValueRange()) {
        const User user = m_engine->userEngine()->findUserByUserName(userName);
        DirectoryServerUserSynchronizerUtil(m_engine, options, userName,
                                            user.isNull() ? randomPasswordHash() : user.passwordHash(),
                                            attributes)
            .sync();
    }
}

void DirectoryServerSynchronizer::suspendUsersOtherThan(const UsersByName& users) {
    for (User user : m_engine->userEngine()->allUsers()) {
        UserProperties properties = user.properties();
        if (!properties.isUserFromDirectoryServer() || users.contains(user.userName()))
            continue;
        qInfo() << "Suspending User due to not being in Directory Server, userName:" << user.userName();
        properties.setUserFromDirectoryServer(false);
        user.setProperties(properties);
        user.setStatus(UserStatus::Suspended);
        user.setLastModifiedUtcMillis(QDateTime::currentMSecsSinceEpoch());
        m_engine->userEngine()->updateUser(user);
    }
}
