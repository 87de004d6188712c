#pragma once

#include "ClientType.h"
#include "GreenTimer.h"
#include "PingStats.h"
#include "PushDeliveryContext.h"
#include "SvcVideoQualityManager.h"
#include "UserIntercomSummary.h"
#include "UserPushNotificationOptions.h"
#include "UserSessionDiagnosticSettings.h"

#include <QObject>

class HalcorServer;
class RemoteControlAccessKeeper;
class UserSessionExpirer;

// One logged-in client of a user. It outlives the connections that carry it: a client
// binds a new one by the session's id. To end a session, call deleteLater().
class UserSession : public QObject {
    Q_OBJECT

public:
    // Only for the pool, which owns and announces every session.
    UserSession(qint64 userId, const QByteArray& userSessionId, const ClientType& clientType,
                const QString& clientDeviceToken, const QString& voIpDeviceToken,
                const QByteArray& pushNotificationEncryptionKey, bool isClientSignedByProductionCertificate,
                HalcorServer* server, QObject* parent);
    ~UserSession() override;

    qint64 userId() const { return m_userId; }
    // A secret between the server and the client; others know the session by the hash.
    const QByteArray& userSessionId() const { return m_userSessionId; }
    const QByteArray& userSessionIdHash() const { return m_userSessionIdHash; }
    qint64 createdUtcMillis() const { return m_createdUtcMillis; }
    const ClientType& clientType() const { return m_clientType; }
    bool isClientSignedByProductionCertificate() const {
        return m_pushDeliveryContext->isClientSignedByProductionCertificate;
    }
    HalcorServer* server() const { return m_server; }
    UserSessionExpirer* expirer() const { return m_expirer; }
    SvcVideoQualityManager& svcVideoQualityManager() { return m_svcVideoQualityManager; }
    RemoteControlAccessKeeper* remoteControlAccessKeeper() const { return m_remoteControlAccessKeeper; }
    // True from the loss of its last connection on, when the session does not survive that.
    // The pool no longer finds such a session.
    bool isEnding() const { return m_isEnding; }
    // The user's log-in no longer holds. The session ends in a moment; until then its client gets
    // responses and events, but nobody can log in to it, and it does not come back after a restart.
    void condemn();
    bool isCondemned() const { return m_isCondemned; }

    const UserSessionDiagnosticSettings& userSessionDiagnosticSettings() const {
        return m_userSessionDiagnosticSettings;
    }
    bool isIdle() const { return m_isIdle; }
    const UserIntercomSummary& userIntercomSummary() const { return m_userIntercomSummary; }
    PingStats& pingStats() { return m_pingStats; }
    const QString& clientDeviceToken() const { return m_pushDeliveryContext->clientDeviceToken; }
    // Android has one token for both kinds of push.
    const QString& voIpDeviceToken() const;
    const QByteArray& pushNotificationEncryptionKey() const {
        return m_pushDeliveryContext->pushNotificationEncryptionKey;
    }
    const UserPushNotificationOptions& userPushNotificationOptions() const {
        return m_userPushNotificationOptions;
    }
    PushRecipient pushDeliveryContext() const { return m_pushDeliveryContext; }
    // Empty until the first turn of the event loop after the session's creation.
    const QByteArray& udpCryptKey() const { return m_udpCryptKey; }

    void setUserSessionDiagnosticSettings(const UserSessionDiagnosticSettings& settings);
    void setIdleState(bool isIdle);
    void setUserIntercomSummary(const UserIntercomSummary& summary);
    void setClientDeviceToken(const QString& token);
    void setVoIpDeviceToken(const QString& token);
    void setPushNotificationEncryptionKey(const QByteArray& key);
    void setUserPushNotificationOptions(const UserPushNotificationOptions& options);

    void onLastTcpConnectionForThisSessionIsAboutToBeDestroyed();

Q_SIGNALS:
    void isAboutToBeDestroyed(UserSession* userSession);
    void condemned(UserSession* userSession);
    void idleStateChanged(UserSession* userSession);
    void userIntercomSummaryChanged(UserSession* userSession);
    void userSessionDiagnosticSettingsChanged(UserSession* userSession);
    void udpCryptKeyChanged(UserSession* userSession);
    void clientDeviceTokenChanged(UserSession* userSession);
    void voIpDeviceTokenChanged(UserSession* userSession);
    void pushNotificationEncryptionKeyChanged(UserSession* userSession);
    void userPushNotificationOptionsChanged(UserSession* userSession);

private:
    void regenerateUdpCryptKey();

    const qint64 m_userId;
    const QByteArray m_userSessionId;
    const QByteArray m_userSessionIdHash;
    const qint64 m_createdUtcMillis;
    const ClientType m_clientType;
    const std::shared_ptr<PushDeliveryContext> m_pushDeliveryContext;
    HalcorServer* const m_server;
    UserSessionExpirer* m_expirer;
    SvcVideoQualityManager m_svcVideoQualityManager;
    RemoteControlAccessKeeper* m_remoteControlAccessKeeper;
    bool m_isEnding = false;
    bool m_isCondemned = false;
    UserSessionDiagnosticSettings m_userSessionDiagnosticSettings;
    bool m_isIdle = false;
    UserIntercomSummary m_userIntercomSummary;
    PingStats m_pingStats;
    UserPushNotificationOptions m_userPushNotificationOptions;
    QByteArray m_udpCryptKey;
    GreenTimer m_udpCryptKeyTimer; // thousands of Qt's own would slow down all others
};
