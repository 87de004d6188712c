/*
 * Takes an LDAP client through connecting and binding, and reports the outcome as bound(),
 * refused() or lost(). The constructor only queues the connect, so the creator can attach to the
 * signals first. From then on each state change arrives in onClientStateChanged(), which binds as
 * soon as the connection stands.
 */
#include "DirectoryServerSession.h"

#include "DirectoryServerOptions.h"

DirectoryServerSession::DirectoryServerSession(const DirectoryServerOptions& options, const QString& dn,
                                               const QString& password, QObject* parent)
    : QObject(parent), m_dn(dn), m_password(password), m_client(new LdapClient(this)) {
    connect(m_client, &LdapClient::stateChanged, this, &DirectoryServerSession::onClientStateChanged);
    // An address without a route fails at once, and then nobody would hear of it.
    QMetaObject::invokeMethod(
        this,
        [this, hostPort = options.hostPort(), isSslEnabled = options.isSslEnabled()] {
            // The lambda holds its own copies of the address and the SSL flag, as the caller's
            // options may be gone when it runs.
            m_client->connect(hostPort.host(), hostPort.port(), isSslEnabled);
        },
        Qt::QueuedConnection);
}

void DirectoryServerSession::drop() {
    // Detaches all receivers first, so the state change that the client's disconnect may cause
    // reaches nobody as lost(). Deletion is deferred because a handler of this object's own signal
    // may be the caller.
    disconnect();
    m_client->disconnect();
    deleteLater();
}

void DirectoryServerSession::onClientStateChanged() {
    switch (m_client->state()) {
    case LdapClient::Connected:
        qDebug() << "Directory Server binding, DN:" << m_dn;
        return m_client->bind(m_dn, m_password);
    case LdapClient::Bound:
        qDebug() << "Directory Server binding success, DN:" << m_dn;
        Q_EMIT bound();
        return;
    case LdapClient::BindFailed:
        qWarning() << "Directory Server binding failure, DN:" << m_dn;
        Q_EMIT refused();
        return;
    case LdapClient::Disconnected:
    case LdapClient::SocketError:
        qDebug() << "Directory Server communication failure, DN:" << m_dn;
        Q_EMIT lost();
    }
}
