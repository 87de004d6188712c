#pragma once

#include "PushServices.h"
#include "ServiceProcess.h"

#include <QJsonObject>

// All push services in one, on a free port of this machine. What a phone is answered depends on
// its token, as the script tells.
class PushServiceFixture {
public:
    struct Request {
        int connection; // a number of its own for each
        QString path;
        QString query;
        QJsonObject headers;
        QByteArray body;

        QJsonObject json() const;
    };

    PushServiceFixture();
    void stop() { m_process.stop(); }

    QUrl url() const { return m_url; }
    // The development service is the one that is called "localhost".
    PushServices services() const;

    // All up to now and since the last call.
    QList<Request> takeRequests();
    // The next ones for phones; access tokens are another matter.
    QList<Request> waitForPushes(qsizetype count = 1);

private:
    ServiceProcess m_process{QStringLiteral(":/push_service_test_support/push_service.py")};
    QUrl m_url;
};
