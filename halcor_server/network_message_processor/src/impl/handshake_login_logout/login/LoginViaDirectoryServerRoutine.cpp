/*
 * Has a directory server vouch for a log-in and then finishes it against the stored users. The
 * search started by startInTurn() leads to loginThere(), which opens a session on the directory
 * server as the found user; its outcome ends in accepted() or refused(). loginLocally() belongs
 * after accepted(), because it copies the user from the attributes that loginThere() has kept.
 */
#include "LoginViaDirectoryServerRoutine.h"

#include "DirectoryServerSession.h"
#include "DirectoryServerUserSynchronizerUtil.h"
#include "DirectoryUserSearch.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "User.h"
#include "UserEngine.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

LoginViaDirectoryServerRoutine::LoginViaDirectoryServerRoutine(const LoginRequest& request,
                                                               HalcorServer* server, QObject* parent)
    : QObject(parent),
      m_request(request),
      m_server(server),
      m_search(new DirectoryUserSearch(request.userName(), server->engine(), this)) {
    // All outcomes of the search are connected before startInTurn() sets it off, so none can be
    // missed.
    connect(m_search, &DirectoryUserSearch::found, this, &LoginViaDirectoryServerRoutine::loginThere);
    connect(m_search, &DirectoryUserSearch::nobodyFound, this,
            [this] { refuse(LoginResponseStatus::NoSuchUserError); });
    connect(m_search, &DirectoryUserSearch::failed, this, &LoginViaDirectoryServerRoutine::refuse);
}

// An empty password is refused before this method returns, so the caller has to be connected to
// refused() by then.
void LoginViaDirectoryServerRoutine::startInTurn(TurnQueue* queue, NetworkId clientNetwork) {
    // Many directories let everybody in who has a name and no password, as nobody in particular.
    if (m_request.password().isEmpty())
        return refuse(LoginResponseStatus::DirectoryServerInvalidCredentialsError);
    m_search->startInTurn(queue, clientNetwork, m_request.receivedArgsSize());
}

void LoginViaDirectoryServerRoutine::loginThere(const LdapSearchResultEntry& entry) {
    // Kept beyond this call, since loginLocally() reads them after the directory server has
    // accepted the user.
    m_attributes = entry.attributes;
    // The session uses the name of the entry that was found, not the name typed by the user.
    m_session = new DirectoryServerSession(m_search->options(), entry.objectName, m_request.password(), this);
    connect(m_session, &DirectoryServerSession::bound, this, &LoginViaDirectoryServerRoutine::onUserBound);
    connect(m_session, &DirectoryServerSession::refused, this,
            [this] { refuse(LoginResponseStatus::DirectoryServerInvalidCredentialsError); });
    connect(m_session, &DirectoryServerSession::lost, this,
            [this] { refuse(LoginResponseStatus::DirectoryServerUnavailableError); });
}

void LoginViaDirectoryServerRoutine::onUserBound() {
    m_session->drop();
    Q_EMIT accepted();
}

// Refuses a name held by a purely local user, synchronizes the directory's user, then logs in as
// usual. A name not stored yet passes the first check, as sync() comes before login() looks the
// user up.
LoginViaDirectoryServerRoutine::Result LoginViaDirectoryServerRoutine::loginLocally() const {
    const auto refusal = [this](const LoginResponseStatus& status) {
        return LoginViaLocalDatabaseRoutine::refuse(m_request, status, m_server);
    };
    Engine* engine = m_server->engine();
    const QString userName = localUserName();
    const User user = engine->userEngine()->findUserByUserName(userName);
    // A local "admin" doesn't belong to whoever is called so in the directory.
    if (!user.isNull() && !user.properties().isUserFromDirectoryServer())
        return refusal(LoginResponseStatus::NoSuchUserError);
    if (!DirectoryServerUserSynchronizerUtil(engine, m_search->options(), userName,
                                             User::passwordHash(m_request.password()), m_attributes)
             .sync())
        return refusal(LoginResponseStatus::DirectoryServerUnsupportedUserNameError);
    // The user may be stored under another name than the one sent, so the request is made again
    // with that name. The request ID stays, which lets the client match the response.
    const LoginRequest request(m_request.requestId(), userName, m_request.password(), m_request.clientType(),
                               m_request.clientDeviceToken(),
                               m_request.isClientSignedByProductionCertificate());
    return LoginViaLocalDatabaseRoutine::login(request, m_server);
}

// Some directories also find people by another spelling of their name.
QString LoginViaDirectoryServerRoutine::localUserName() const {
    // A sent "Anna" is looked up as "anna". If that is a stored directory user, the name stands;
    // otherwise the name is derived from the directory's attributes.
    const QString sentName = m_request.userName().toLower();
    const User user = m_server->engine()->userEngine()->findUserByUserName(sentName);
    return user.properties().isUserFromDirectoryServer()
               ? sentName
               : DirectoryServerUserSynchronizerUtil::userName(m_search->options(), m_attributes);
}

void LoginViaDirectoryServerRoutine::refuse(const LoginResponseStatus& status) {
    // There is no session yet when the password was empty or the search came to nothing.
    if (m_session)
        m_session->drop();
    Q_EMIT refused(status);
}

} // namespace network_message_processor_impl
