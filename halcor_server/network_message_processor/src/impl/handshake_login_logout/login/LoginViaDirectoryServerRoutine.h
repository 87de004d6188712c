#pragma once

#include "DirectoryServerOptions.h"
#include "LdapAttribute.h"
#include "LoginViaLocalDatabaseRoutine.h"
#include "handshake_login_logout/LoginRequest.h"

#include <QObject>
#include <QPointer>

class DirectoryServerSession;
class EngineEvent;
class LdapSearchResults;

namespace network_message_processor_impl {

// Has the directory server check a log-in: finds the user's entry as its administrator, logs in there as the
// user, and copies the user. What is left is a log-in against the stored users.
class LoginViaDirectoryServerRoutine : public QObject {
    Q_OBJECT

public:
    using Result = LoginViaLocalDatabaseRoutine::Result;
    using LoginRequest = client_server_protocol::LoginRequest;

    // The time for an answer counts from here.
    LoginViaDirectoryServerRoutine(const LoginRequest& request, HalcorServer* server, QObject* parent);

    // What a log-in that waits keeps in memory.
    qsizetype textSize() const;
    void start();
    void refuse(const LoginResponseStatus& status);

Q_SIGNALS:
    void done(const network_message_processor_impl::LoginViaLocalDatabaseRoutine::Result& result);

private:
    void onEngineEvent(const EngineEvent& event);
    void openSession(const QString& dn, const QString& password,
                     void (LoginViaDirectoryServerRoutine::*onBound)(), const LoginResponseStatus& refusal);
    void search();
    void onSearchEnded(const LdapSearchResults& results);
    void onUserBound();
    void loginLocally();
    QString localUserName() const;
    void finish(const Result& result);

    const LoginRequest m_request;
    HalcorServer* const m_server;
    const DirectoryServerOptions m_options;     // when they change, the log-in ends
    QPointer<DirectoryServerSession> m_session; // the administrator's, then the user's
    QList<LdapAttribute> m_attributes;
    bool m_isDone = false;
};

} // namespace network_message_processor_impl
