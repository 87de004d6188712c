/*
 * Sends one text message after another on a thread of its own and hands out the median time they
 * took. The mutex guards the list of times, which run fills and takeMedianMillis empties.
 */
#include "Conversation.h"

#include "ProtocolClient.h"
#include "handshake_login_logout/LoginResponse.h"

#include <QElapsedTimer>

#include <algorithm>

using namespace Qt::StringLiterals;

Conversation::Conversation(const HostPort& server, const QString& userName, qint64 roomId)
    : m_server(server), m_userName(userName), m_roomId(roomId) {
    start();
}

Conversation::~Conversation() {
    requestInterruption();
    wait();
}

double Conversation::takeMedianMillis() {
    const QMutexLocker locker(&m_mutex);
    QList<qint64> times = std::exchange(m_times, {});
    if (times.isEmpty())
        return 0;
    // Of 5 times this is the third smallest, of 4 the third as well, without averaging the middle
    // two.
    const auto median = times.begin() + times.size() / 2;
    std::nth_element(times.begin(), median, times.end());
    return double(*median) * 1e-6;
}

void Conversation::run() {
    ProtocolClient client(m_server);
    client.logIn(m_userName);
    while (!isInterruptionRequested()) {
        QElapsedTimer timer;
        timer.start();
        client.createTextMessage(m_roomId, u"The meeting has been moved to three o'clock."_s);
        const qint64 time = timer.nsecsElapsed();
        // Empties the queue after the time was taken, so this does not count.
        client.takeMessages();
        const QMutexLocker locker(&m_mutex);
        m_times.append(time);
    }
}
