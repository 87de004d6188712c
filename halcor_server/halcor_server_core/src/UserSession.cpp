/*
 * Holds the state of one logged-in client and emits a signal when a part of it changes, so that
 * others can follow it without polling. Most setters go through change(), which lets a signal out
 * only when the stored value differs. The push tokens and the push key sit in one shared context
 * that the setters modify in place. A session ends through deleteLater(), be it after condemn(),
 * by expiry or with its last connection; the destructor then announces the end and deletes the
 * connections that are left.
 */
#include "UserSession.h"

#include "AesCrypt.h"
#include "Engine.h"
#include "ExecutionMonitor.h"
#include "HalcorServer.h"
#include "RemoteControlAccessKeeper.h"
#include "TcpConnectionPool.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSessionExpirer.h"

#include <QDateTime>
#include <QTimer>

#include <chrono>

using namespace std::chrono_literals;

namespace {

// False when the member had that value already.
template <class Value>
bool change(Value* member, const Value& value) {
    // Callers emit their signal only on true, so setting an equal value stays silent.
    if (*member == value)
        return false;
    *member = value;
    return true;
}

// No push service gives out longer tokens or keys. What a client sends here stays in memory and is stored
// again every minute, for as long as its phone may sleep.
template <class Text>
Text unlessTooLong(const Text& text) {
    // Longer text is dropped whole, since a token or key that was cut off would be of no use: size
    // 4096 passes, 4097 gives an empty text.
    constexpr qsizetype maxSize = 4096;
    return text.size() > maxSize ? Text() : text;
}

UserIntercomSummary emptyIntercomSummary(qint64 userId) {
    return UserIntercomSummary(userId, {}, {}, {}, {});
}

} // namespace

// UserSessionExpirer reads clientType() and server() in its constructor, so m_clientType and
// m_server must stay declared before m_expirer. On Android the client token also fills the place
// of the VoIP token.
UserSession::UserSession(qint64 userId, const QByteArray& userSessionId, const ClientType& clientType,
                         const QString& clientDeviceToken, const QString& voIpDeviceToken,
                         const QByteArray& pushNotificationEncryptionKey,
                         bool isClientSignedByProductionCertificate, HalcorServer* server, QObject* parent)
    : QObject(parent),
      m_userId(userId),
      m_userSessionId(userSessionId),
      m_userSessionIdHash(client_server_protocol::NetworkMessage::userSessionIdHash(userSessionId)),
      m_createdUtcMillis(QDateTime::currentMSecsSinceEpoch()),
      m_clientType(clientType),
      m_pushDeliveryContext(std::make_shared<PushDeliveryContext>(PushDeliveryContext{
          userId, clientType, unlessTooLong(clientDeviceToken),
          unlessTooLong(clientType == ClientType::Android ? clientDeviceToken : voIpDeviceToken),
          isClientSignedByProductionCertificate, unlessTooLong(pushNotificationEncryptionKey)})),
      m_server(server),
      m_expirer(new UserSessionExpirer(this)),
      m_remoteControlAccessKeeper(new RemoteControlAccessKeeper(this)),
      m_userIntercomSummary(emptyIntercomSummary(userId)) {
    // The session must be announced before its first key is.
    QTimer::singleShot(0, this, &UserSession::regenerateUdpCryptKey);
    connect(&m_udpCryptKeyTimer, &GreenTimer::timeout, this, &UserSession::regenerateUdpCryptKey);
    // The session gets a new key every hour, counted from its creation, for as long as it lives.
    m_udpCryptKeyTimer.start(std::chrono::milliseconds(1h).count());
    qDebug().nospace() << "UserSession created (userId: " << userId << ")";
}

UserSession::~UserSession() {
    // Comes first, while all members are still intact for the receivers to read.
    Q_EMIT isAboutToBeDestroyed(this);
    // By now the pool has dropped this session from its indexes, so its handler for an ending
    // connection finds no session and does not call back into this half-destroyed one.
    qDeleteAll(m_server->tcpConnectionPool()->connectionsByUserSessionId(m_userSessionId));
    // The name may have to be read from a disk that fails.
    ExecutionMonitor::execute([this] {
        const QString userName = m_server->engine()->userEngine()->findUserByUserId(m_userId).userName();
        qDebug().nospace() << "UserSession destroyed for user " << userName << " ("
                           << qPrintable(m_clientType.name()) << ")";
    });
}

void UserSession::condemn() {
    // A second call changes nothing: there is one signal and one timer per session.
    if (!change(&m_isCondemned, true))
        return;
    // The timer is bound to this object, so nothing fires if the session is gone before the second
    // is over.
    QTimer::singleShot(1s, this, &QObject::deleteLater);
    Q_EMIT condemned(this);
}

const QString& UserSession::voIpDeviceToken() const {
    return m_clientType == ClientType::Android ? m_pushDeliveryContext->clientDeviceToken
                                               : m_pushDeliveryContext->voIpDeviceToken;
}

void UserSession::setUserSessionDiagnosticSettings(const UserSessionDiagnosticSettings& settings) {
    if (change(&m_userSessionDiagnosticSettings, settings))
        Q_EMIT userSessionDiagnosticSettingsChanged(this);
}

void UserSession::setIdleState(bool isIdle) {
    if (change(&m_isIdle, isIdle))
        Q_EMIT idleStateChanged(this);
}

void UserSession::setUserIntercomSummary(const UserIntercomSummary& summary) {
    if (change(&m_userIntercomSummary, summary))
        Q_EMIT userIntercomSummaryChanged(this);
}

void UserSession::setClientDeviceToken(const QString& token) {
    // The comparison is with the text after the length check, so an overlong token counts as an
    // empty one.
    if (!change(&m_pushDeliveryContext->clientDeviceToken, unlessTooLong(token)))
        return;
    // Both tokens are in place before clientDeviceTokenChanged goes out; on Android the signal for
    // the VoIP token comes first.
    if (m_clientType == ClientType::Android)
        setVoIpDeviceToken(token);
    Q_EMIT clientDeviceTokenChanged(this);
}

void UserSession::setVoIpDeviceToken(const QString& token) {
    if (change(&m_pushDeliveryContext->voIpDeviceToken, unlessTooLong(token)))
        Q_EMIT voIpDeviceTokenChanged(this);
}

void UserSession::setPushNotificationEncryptionKey(const QByteArray& key) {
    if (change(&m_pushDeliveryContext->pushNotificationEncryptionKey, unlessTooLong(key)))
        Q_EMIT pushNotificationEncryptionKeyChanged(this);
}

void UserSession::setUserPushNotificationOptions(const UserPushNotificationOptions& options) {
    // Unlike the other setters this one does not compare, so the signal goes out even for equal
    // options.
    m_userPushNotificationOptions = options;
    Q_EMIT userPushNotificationOptionsChanged(this);
}

void UserSession::onLastTcpConnectionForThisSessionIsAboutToBeDestroyed() {
    setUserIntercomSummary(emptyIntercomSummary(m_userId));
    setUserSessionDiagnosticSettings(UserSessionDiagnosticSettings());
    // A mobile client with a token can still be woken by a push, so its session stays and only
    // forgets the ping statistics of the lost connection. Without a token it ends like any other
    // client's.
    if (m_clientType.isMobile() && !clientDeviceToken().isEmpty()) {
        m_pingStats.clear();
        return;
    }
    qDebug() << "The" << qPrintable(m_clientType.name())
             << "client UserSession will be deleted because the last TcpConnection with the client was "
                "destroyed.";
    // The pool asks isEnding() right after this call and then stops finding the session, although
    // the object lives on until the deferred delete.
    m_isEnding = true;
    deleteLater();
}

void UserSession::regenerateUdpCryptKey() {
    m_udpCryptKey = AesCrypt::generateCryptKey();
    Q_EMIT udpCryptKeyChanged(this);
}
