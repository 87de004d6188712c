/*
 * Plays the push services for tests through a child process that prints each request it gets as
 * one line of JSON. takeRequests() empties the lines that are there, and waitForPushes() calls it
 * repeatedly until enough pushes have come.
 */
#include "PushServiceFixture.h"

#include <QJsonDocument>
#include <QTest>

using namespace Qt::StringLiterals;

QJsonObject PushServiceFixture::Request::json() const {
    return QJsonDocument::fromJson(body).object();
}

PushServiceFixture::PushServiceFixture() {
    m_url.setScheme(u"https"_s);
    m_url.setHost(u"127.0.0.1"_s);
    m_url.setPort(m_process.port());
}

PushServices PushServiceFixture::services() const {
    QUrl developmentUrl = m_url;
    // Both names lead to the same process and port; only the host in the URL tells the two
    // services apart.
    developmentUrl.setHost(u"localhost"_s);
    return {.productionApnsUrl = m_url,
            .developmentApnsUrl = developmentUrl,
            .fcmUrl = m_url,
            .pushTokenServerUrl = m_url};
}

QList<PushServiceFixture::Request> PushServiceFixture::takeRequests() {
    QList<Request> requests;
    while (m_process.hasLine()) {
        const QJsonObject json = QJsonDocument::fromJson(m_process.waitForLine()).object();
        requests.append({json["connection"_L1].toInt(), json["path"_L1].toString(),
                         json["query"_L1].toString(), json["headers"_L1].toObject(),
                         json["body"_L1].toString().toUtf8()});
    }
    return requests;
}

QList<PushServiceFixture::Request> PushServiceFixture::waitForPushes(qsizetype count) {
    QList<Request> pushes;
    // Each look consumes all waiting requests: those with other paths are dropped, and pushes
    // beyond the count are returned too. With a count of 1 and three waiting, the caller gets
    // three.
    const auto isComplete = [&] {
        for (const Request& request : takeRequests()) {
            if (request.path.startsWith("/v1/"_L1) || request.path.startsWith("/3/"_L1))
                pushes.append(request);
        }
        return pushes.size() >= count;
    };
    if (!QTest::qWaitFor(isComplete, 30'000))
        qFatal("Only %d of %d push notifications came.", int(pushes.size()), int(count));
    return pushes;
}
