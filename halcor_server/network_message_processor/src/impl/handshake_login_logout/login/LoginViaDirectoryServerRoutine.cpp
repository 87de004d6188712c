#include "LoginViaDirectoryServerRoutine.h"

#include "DirectoryServerSession.h"
#include "DirectoryServerUserSynchronizerUtil.h"
#include "Engine.h"
#include "ExecutionMonitor.h"
#include "HalcorServer.h"
#include "ServerPropertyEngine.h"
#include "ServerPropertyEngineEvents.h"
#include "User.h"
#include "UserEngine.h"

#include <QTimer>

#include <chrono>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;
using namespace client_server_protocol;

namespace network_message_processor_impl {

LoginViaDirectoryServerRoutine::LoginViaDirectoryServerRoutine(const LoginRequest& request,
                                                               HalcorServer* server, QObject* parent)
    : QObject(parent),
      m_request(request),
      m_server(server),
      m_options(server->engine()->serverPropertyEngine()->directoryServerOptions()) {
    connect(server->engine(), &Engine::engineEvent, this, &LoginViaDirectoryServerRoutine::onEngineEvent);
    QTimer::singleShot(60s, this, [this] { refuse(LoginResponseStatus::DirectoryServerUnavailableError); });
}

qsizetype LoginViaDirectoryServerRoutine::textSize() const {
    return m_request.userName().size() + m_request.password().size() + m_request.clientDeviceToken().size();
}

void LoginViaDirectoryServerRoutine::start() {
    if (m_isDone)
        return;
    // Many directories let everybody in who has a name and no password, as nobody in particular.
    if (m_request.password().isEmpty())
        return refuse(LoginResponseStatus::DirectoryServerInvalidCredentialsError);
    openSession(m_options.adminDn(), m_options.adminPassword(), &LoginViaDirectoryServerRoutine::search,
                LoginResponseStatus::DirectoryServerMisconfigurationError);
}

void LoginViaDirectoryServerRoutine::openSession(const QString& dn, const QString& password,
                                                 void (LoginViaDirectoryServerRoutine::*onBound)(),
                                                 const LoginResponseStatus& refusal) {
    m_session = new DirectoryServerSession(m_options, dn, password, this);
    connect(m_session, &DirectoryServerSession::bound, this, onBound);
    connect(m_session, &DirectoryServerSession::refused, this, [this, refusal] { refuse(refusal); });
    connect(m_session, &DirectoryServerSession::lost, this,
            [this] { refuse(LoginResponseStatus::DirectoryServerUnavailableError); });
}

void LoginViaDirectoryServerRoutine::refuse(const LoginResponseStatus& status) {
    finish(LoginViaLocalDatabaseRoutine::refuse(m_request, status, m_server));
}

void LoginViaDirectoryServerRoutine::onEngineEvent(const EngineEvent& event) {
    const auto* changed = event.as<ServerPropertyChangedEngineEvent>();
    if (changed && changed->serverProperty.type() == ServerPropertyType::DirectoryServerOptions)
        refuse(LoginResponseStatus::DirectoryServerUnavailableError);
}

void LoginViaDirectoryServerRoutine::search() {
    const LdapSearchResults* results = m_session->client()->search(
        {.baseDn = m_options.baseDnForUserAuth(),
         .timeLimit = 8,
         .filter = LdapSearchFilter::equalityMatch(m_options.attrNameForUserAuth(), m_request.userName()),
         .attributeNames =
             DirectoryServerUserSynchronizerUtil::directoryAttributeNamesToSynchronize(m_options)});
    connect(results, &LdapSearchResults::stateChanged, this, [this, results] { onSearchEnded(*results); });
}

void LoginViaDirectoryServerRoutine::onSearchEnded(const LdapSearchResults& results) {
    m_session->drop();

    const LdapResultCode code = results.result().code;
    const bool isAnswered = results.state() == LdapSearchResults::Done &&
                            (code == LdapResultCode::Success || code == LdapResultCode::NoSuchObject);
    const qsizetype count = results.entries().size();
    if (!isAnswered || count != 1) {
        const char* outcome = !isAnswered ? "failure," : count == 0 ? "empty," : "found duplicates,";
        qDebug() << "Directory Server search" << outcome
                 << "search query:" << u"%1=%2"_s.arg(m_options.attrNameForUserAuth(), m_request.userName());
        return refuse(!isAnswered  ? LoginResponseStatus::DirectoryServerUserSearchError
                      : count == 0 ? LoginResponseStatus::NoSuchUserError
                                   : LoginResponseStatus::DirectoryServerDuplicateUsersError);
    }

    const LdapSearchResultEntry& entry = results.entries().constFirst();
    m_attributes = entry.attributes;
    openSession(entry.objectName, m_request.password(), &LoginViaDirectoryServerRoutine::onUserBound,
                LoginResponseStatus::DirectoryServerInvalidCredentialsError);
}

// A full disk may not take the copy of the user.
void LoginViaDirectoryServerRoutine::onUserBound() {
    if (ExecutionMonitor::execute([this] { loginLocally(); }) != 0)
        refuse(LoginResponseStatus::DirectoryServerUnavailableError);
}

void LoginViaDirectoryServerRoutine::loginLocally() {
    Engine* engine = m_server->engine();
    const QString userName = localUserName();
    const User user = engine->userEngine()->findUserByUserName(userName);
    // A local "admin" doesn't belong to whoever is called so in the directory.
    if (!user.isNull() && !user.properties().isUserFromDirectoryServer())
        return refuse(LoginResponseStatus::NoSuchUserError);
    if (!DirectoryServerUserSynchronizerUtil(engine, m_options, userName,
                                             User::passwordHash(m_request.password()), m_attributes)
             .sync())
        return refuse(LoginResponseStatus::DirectoryServerUnsupportedUserNameError);
    const LoginRequest request(m_request.requestId(), userName, m_request.password(), m_request.clientType(),
                               m_request.clientDeviceToken(),
                               m_request.isClientSignedByProductionCertificate());
    finish(LoginViaLocalDatabaseRoutine::login(request, m_server));
}

// Some directories also find people by another spelling of their name.
QString LoginViaDirectoryServerRoutine::localUserName() const {
    const QString sentName = m_request.userName().toLower();
    const User user = m_server->engine()->userEngine()->findUserByUserName(sentName);
    return user.properties().isUserFromDirectoryServer()
               ? sentName
               : DirectoryServerUserSynchronizerUtil::userName(m_options, m_attributes);
}

void LoginViaDirectoryServerRoutine::finish(const Result& result) {
    if (std::exchange(m_isDone, true))
        return;
    if (m_session)
        m_session->drop();
    Q_EMIT done(result);
}

} // namespace network_message_processor_impl
