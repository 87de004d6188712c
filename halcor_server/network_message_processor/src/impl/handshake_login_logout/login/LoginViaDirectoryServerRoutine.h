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

// Has the directory server check a log-in: finds the user's entry as its administrator, and logs in there as
// the user. What is left is a log-in against the stored users.
class LoginViaDirectoryServerRoutine : public QObject {
    Q_OBJECT

public:
    using Result = LoginViaLocalDatabaseRoutine::Result;
    using LoginRequest = client_server_protocol::LoginRequest;

    LoginViaDirectoryServerRoutine(const LoginRequest& request, HalcorServer* server, QObject* parent);

    void startInTurn(TurnQueue* queue, NetworkId clientNetwork);
    // With a copy of the user, whom the directory has accepted.
    Result loginLocally() const;

Q_SIGNALS:
    // Only the first of them counts.
    void accepted();
    void refused(const LoginResponseStatus& status);

private:
    void loginThere(const LdapSearchResultEntry& entry);
    void onUserBound();
    QString localUserName() const;
    void refuse(const LoginResponseStatus& status);

    const LoginRequest m_request;
    HalcorServer* const m_server;
    DirectoryUserSearch* const m_search;
    QPointer<DirectoryServerSession> m_session;
    QList<LdapAttribute> m_attributes;
};

} // namespace network_message_processor_impl
