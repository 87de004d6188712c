#include "PushConnection.h"

#include <QNetworkReply>

namespace {

constexpr qint64 MaxStuckTimeInMillis = 1000;

} // namespace

namespace push_notification_sender_impl {

PushConnection::PushConnection(QObject* parent) : QNetworkAccessManager(parent) {
    setAutoDeleteReplies(true);
    m_stuckTimer.setSingleShot(true);
    m_stuckTimer.setInterval(MaxStuckTimeInMillis);
    // After a pause of this thread, what has left in the meantime is told first: nothing may arrive twice.
    connect(&m_stuckTimer, &GreenTimer::timeout, this, &PushConnection::abandon, Qt::QueuedConnection);
}

QNetworkReply* PushConnection::createRequest(Operation operation, const QNetworkRequest& request,
                                             QIODevice* body) {
    QNetworkReply* reply = QNetworkAccessManager::createRequest(operation, request, body);
    m_waitingRequests.insert(reply);
    connect(reply, &QNetworkReply::socketStartedConnecting, this, [this] {
        m_isConnected = false;
        watch();
    });
    connect(reply, &QNetworkReply::requestSent, this, [this, reply] {
        m_isConnected = true;
        if (m_waitingRequests.remove(reply))
            ++m_unansweredRequests;
        watch();
    });
    connect(reply, &QNetworkReply::finished, this, [this, reply] {
        if (!m_waitingRequests.remove(reply))
            --m_unansweredRequests;
        watch();
    });
    watch();
    return reply;
}

// A slow service still owes answers, and one that takes few requests at a time takes the next with each
// answer.
bool PushConnection::isStuck() const {
    return m_isConnected && m_unansweredRequests == 0 && !m_waitingRequests.isEmpty();
}

void PushConnection::watch() {
    if (!isStuck())
        m_stuckTimer.stop();
    else if (!m_stuckTimer.isActive())
        m_stuckTimer.start();
}

void PushConnection::abandon() {
    if (!isStuck() || m_stuckTimer.isActive())
        return;
    m_isAbandoned = true;
    const QSet<QNetworkReply*> requests = m_waitingRequests;
    for (QNetworkReply* request : requests)
        request->abort();
}

} // namespace push_notification_sender_impl
