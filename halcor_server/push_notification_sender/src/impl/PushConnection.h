#pragma once

#include "GreenTimer.h"

#include <QNetworkAccessManager>
#include <QSet>

namespace push_notification_sender_impl {

// Notices when its service has left it. Such a connection silently swallows every further request: none
// leaves, and none fails before its time is up.
class PushConnection : public QNetworkAccessManager {
    Q_OBJECT

public:
    explicit PushConnection(QObject* parent);

    // Then all requests that had not left were aborted.
    bool isAbandoned() const { return m_isAbandoned; }

protected:
    QNetworkReply* createRequest(Operation operation, const QNetworkRequest& request,
                                 QIODevice* body) override;

private:
    bool isStuck() const;
    void watch();
    void abandon();

    QSet<QNetworkReply*> m_waitingRequests;
    int m_unansweredRequests = 0; // of those that have left
    bool m_isConnected = false;
    bool m_isAbandoned = false;
    GreenTimer m_stuckTimer;
};

} // namespace push_notification_sender_impl
