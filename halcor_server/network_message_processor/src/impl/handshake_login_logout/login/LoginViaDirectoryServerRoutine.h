#pragma once

#include "LdapAttribute.h"
#include "LoginViaLocalDatabaseRoutine.h"
#include "NetworkId.h"
#include "handshake_login_logout/LoginRequest.h"

#include <QObject>
#include <QPointer>

class DirectoryServerSession;
struct LdapSearchResultEntry;

namespace network_message_processor_impl {

class DirectoryUserSearch;
class TurnQueue;

// Has the directory server check a log-in: finds the user's entry as its administrator, logs in there as the
// user, and copies the user. What is left is a log-in against the stored users.
class LoginViaDirectoryServerRoutine : public QObject {
    Q_OBJECT

public:
    using Result = LoginViaLocalDatabaseRoutine::Result;
    using LoginRequest = client_server_protocol::LoginRequest;

    LoginViaDirectoryServerRoutine(const LoginRequest& request, HalcorServer* server, QObject* parent);

    void startInTurn(TurnQueue* queue, NetworkId clientNetwork);

Q_SIGNALS:
    // Only the first one counts.
    void done(const network_message_processor_impl::LoginViaLocalDatabaseRoutine::Result& result);

private:
    void loginThere(const LdapSearchResultEntry& entry);
    void onUserBound();
    void loginLocally();
    QString localUserName() const;
    void refuse(const LoginResponseStatus& status);

    const LoginRequest m_request;
    HalcorServer* const m_server;
    DirectoryUserSearch* const m_search;
    QPointer<DirectoryServerSession> m_session;
    QList<LdapAttribute> m_attributes;
};

} // namespace network_message_processor_impl
