/*
 * Drives one LDAP connection as a state machine on top of an asynchronous socket. Requests get a
 * message number in send() and go out at once; the result object returned to the caller remembers
 * that number. Received bytes pass through the frame reader and the response parser and leave as
 * responseReceived(), which the client itself and the pending results listen to. The state decides
 * what is allowed: bind() needs Connected, the operations need Bound, and connect() needs
 * Disconnected.
 */
#include "LdapClient.h"

#include "LdapFrameReader.h"
#include "LdapRequests.h"
#include "LdapResponse.h"
#include "LdapSocket.h"

using ldap_impl::LdapFrameReader;
using ldap_impl::LdapResponse;
using ldap_impl::LdapSocket;
namespace requests = ldap_impl::requests;

namespace {

const LdapAttribute& attributeOf(const LdapAttribute& attribute) {
    return attribute;
}

const LdapAttribute& attributeOf(const LdapModifyOption& change) {
    return change.attribute;
}

// One item without values refuses the whole request, and that goes for Delete and Replace changes
// too. An empty list of items passes.
template <class Item>
bool haveValues(const QList<Item>& items, const char* operation) {
    for (const Item& item : items) {
        if (!attributeOf(item).values.isEmpty())
            continue;
        qCritical().noquote() << "Can't do LDAP" << operation
                              << "operation with empty LdapAttribute values, LdapAttribute name:"
                              << attributeOf(item).name;
        return false;
    }
    return true;
}

} // namespace

LdapClient::LdapClient(QObject* parent)
    : QObject(parent), m_frameReader(std::make_unique<LdapFrameReader>()) {
    // Connected before any result can be, so on each response the client's own slot runs first.
    QObject::connect(this, &LdapClient::responseReceived, this, &LdapClient::onResponseReceived);
}

// Stands here because the header only declares LdapFrameReader, and unique_ptr needs the full type
// to delete it.
LdapClient::~LdapClient() = default;

void LdapClient::connect(const QString& host, quint16 port, bool isSslEnabled) {
    if (m_state != Disconnected)
        return;
    if (port == 389 && isSslEnabled)
        qWarning("You set LDAP port 389 AND using SSL, double check that you NEED SSL for this port.");
    if (port == 636 && !isSslEnabled)
        qWarning("You set LDAP port 636 AND NOT using SSL, double check that you DON'T NEED SSL for this "
                 "port.");

    if (m_socket) {
        // Late signals of the old socket must not change the state of the new connection.
        m_socket->disconnect(this);
        m_socket->deleteLater(); // it may have called
    }
    // Half a message from the last connection would otherwise be read as the start of the new
    // stream.
    m_frameReader->clear();
    m_socket = new LdapSocket(this);
    // With SSL the client is Connected only after the handshake, so bind() can't send a password
    // before that.
    if (isSslEnabled)
        QObject::connect(m_socket, &QSslSocket::encrypted, this, &LdapClient::onSocketReady);
    else
        QObject::connect(m_socket, &QAbstractSocket::connected, this, &LdapClient::onSocketReady);
    QObject::connect(m_socket, &QAbstractSocket::errorOccurred, this, &LdapClient::onSocketError);
    QObject::connect(m_socket, &QAbstractSocket::disconnected, this, &LdapClient::onSocketDisconnected);
    QObject::connect(m_socket, &QIODevice::readyRead, this, &LdapClient::onSocketReadyRead);
    if (isSslEnabled)
        m_socket->connectToHostEncrypted(host, port);
    else
        m_socket->connectToHost(host, port);
}

void LdapClient::bind(const QString& dn, const QString& password) {
    if (m_state == Connected)
        send(requests::bind(dn, password));
}

void LdapClient::unbind() {
    if (m_state != Bound)
        return;
    // LDAP has no answer to an unbind, so the state changes without waiting.
    send(requests::unbind());
    setState(Connected);
}

LdapSearchResults* LdapClient::search(const LdapSearchConfig& config) {
    return m_state == Bound ? new LdapSearchResults(this, send(requests::search(config))) : nullptr;
}

LdapOperationResult* LdapClient::add(const QString& dn, const QList<LdapAttribute>& attributes) {
    // The state is checked first, so a client that isn't Bound logs nothing about empty values.
    return m_state == Bound && haveValues(attributes, "Add") ? startOperation(requests::add(dn, attributes))
                                                             : nullptr;
}

LdapOperationResult* LdapClient::remove(const QString& dn) {
    return startOperation(requests::remove(dn));
}

LdapOperationResult* LdapClient::compare(const QString& dn, const QString& attributeName,
                                         const LdapAttributeValue& value) {
    return startOperation(requests::compare(dn, attributeName, value));
}

LdapOperationResult* LdapClient::modify(const QString& dn, const QList<LdapModifyOption>& changes) {
    return m_state == Bound && haveValues(changes, "MODIFY") ? startOperation(requests::modify(dn, changes))
                                                             : nullptr;
}

LdapOperationResult* LdapClient::modify(const QString& dn, const QString& newRdn, bool deleteOldRdn,
                                        const QString& newSuperior) {
    return startOperation(requests::modifyDn(dn, newRdn, deleteOldRdn, newSuperior));
}

qint32 LdapClient::send(const QByteArray& operation) {
    // Numbers start at 1 and go on over reconnects: after a bind with 1 the first search has 2. An
    // old result thus doesn't take an answer of the next connection for its own.
    const qint32 messageId = m_nextMessageId++;
    m_socket->write(requests::toMessage(messageId, operation));
    return messageId;
}

LdapOperationResult* LdapClient::startOperation(const QByteArray& operation) {
    // The request is written before the result exists. That works because answers are read in a
    // later turn of the event loop, when the result is already listening.
    return m_state == Bound ? new LdapOperationResult(this, send(operation)) : nullptr;
}

void LdapClient::onSocketReady() {
    setState(Connected);
}

void LdapClient::onSocketError(int error) {
    // That the directory has closed the connection is told a second time, by the end of the connection.
    if (error == QAbstractSocket::RemoteHostClosedError && m_state != Disconnected)
        return;
    // Drops all connections of the socket's signals, so its end can't turn SocketError into
    // Disconnected afterwards.
    m_socket->disconnect();
    m_frameReader->clear();
    setState(SocketError);
}

void LdapClient::onSocketDisconnected() {
    setState(Disconnected);
}

// One message a turn: whoever hears of it may end this client.
void LdapClient::onSocketReadyRead() {
    // A queued call from below may come after the connection has ended.
    if (m_state == Disconnected || m_state == SocketError)
        return;
    m_frameReader->append(m_socket->readAll());
    const std::optional<QByteArray> frame = m_frameReader->takeFrame();
    // Aborting ends the connection, which leads to Disconnected and makes pending results Failed.
    if (m_frameReader->isBroken())
        return m_socket->abort();
    if (!frame)
        return;
    // Queued before the signal, because this object must not be touched after it; Qt drops the
    // call if the client is gone. It is needed since readyRead doesn't come again for buffered
    // messages: three that arrive together take three turns, and a fourth finds nothing.
    QMetaObject::invokeMethod(this, &LdapClient::onSocketReadyRead, Qt::QueuedConnection);
    if (const std::optional<LdapResponse> response = LdapResponse::fromByteArray(*frame))
        Q_EMIT responseReceived(*response);
}

void LdapClient::onResponseReceived(const LdapResponse& response) {
    if (response.type != LdapResponse::BindResponse)
        return;
    // Any other code counts as a refusal, SaslBindInProgress included.
    const bool isBound = response.result.code == LdapResultCode::Success;
    if (!isBound)
        qDebug().noquote() << "LDAP bind error, result:" << response.result.toString();
    setState(isBound ? Bound : BindFailed);
}

void LdapClient::setState(State state) {
    // The new state is stored before the signal, so listeners already see it. Setting the same
    // state again is silent.
    if (std::exchange(m_state, state) != state)
        Q_EMIT stateChanged();
}
