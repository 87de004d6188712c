#pragma once

#include "LdapResults.h"

namespace ldap_impl {
class LdapFrameReader;
class LdapSocket;
struct LdapResponse;
} // namespace ldap_impl

// Talks to a directory server in LDAP version 3 without ever blocking: connect(), bind() when the state is
// Connected, and then the operations, whose results change their own state when the answer is there. An
// operation in any other state does nothing and gives null. Discard a client with deleteLater(): its signals
// may still be on the stack.
class LdapClient : public QObject {
    Q_OBJECT

public:
    enum State { Disconnected = 0, Connected = 1, Bound = 2, BindFailed = 3, SocketError = 4 };

    explicit LdapClient(QObject* parent);
    ~LdapClient() override;

    State state() const { return m_state; }

    // Hides QObject::connect().
    void connect(const QString& host, quint16 port, bool isSslEnabled);
    void bind(const QString& dn, const QString& password);
    void unbind();

    // The client owns the results.
    LdapSearchResults* search(const LdapSearchConfig& config);
    LdapOperationResult* add(const QString& dn, const QList<LdapAttribute>& attributes);
    LdapOperationResult* remove(const QString& dn);
    LdapOperationResult* compare(const QString& dn, const QString& attributeName,
                                 const LdapAttributeValue& value);
    LdapOperationResult* modify(const QString& dn, const QList<LdapModifyOption>& changes);
    // Moves or renames an entry; without a new superior it stays where it is.
    LdapOperationResult* modify(const QString& dn, const QString& newRdn, bool deleteOldRdn,
                                const QString& newSuperior);

Q_SIGNALS:
    void stateChanged();
    void responseReceived(const ldap_impl::LdapResponse& response);

private:
    void onSocketReady();
    void onSocketError(int error);
    void onSocketDisconnected();
    void onSocketReadyRead();
    void onResponseReceived(const ldap_impl::LdapResponse& response);

    void setState(State state);
    qint32 send(const QByteArray& operation);
    LdapOperationResult* startOperation(const QByteArray& operation);

    State m_state = Disconnected;
    ldap_impl::LdapSocket* m_socket = nullptr;
    const std::unique_ptr<ldap_impl::LdapFrameReader> m_frameReader;
    qint32 m_nextMessageId = 1;
};
