#pragma once

#include "CallStats.h"
#include "core/NetworkMessageType.h"

#include <QElapsedTimer>
#include <QObject>

// Counts the messages of each type and the time that they keep their thread busy. It logs the sums once a
// minute, and every message that takes too long.
class NetworkMessageStatistician : public QObject {
    Q_OBJECT

public:
    using NetworkMessageType = client_server_protocol::NetworkMessageType;

    // The name opens each line of sums.
    NetworkMessageStatistician(const QString& name, QObject* parent);

    // To be called around the work on each message.
    void onProcessingStarted() { m_processingTimer.start(); }
    void onProcessingFinished(NetworkMessageType type) {
        add(type, m_processingTimer.isValid() ? m_processingTimer.nsecsElapsed() : 0);
    }

    void add(NetworkMessageType type, qint64 nanosecsElapsed);
    // Logs the sums and starts anew.
    void dump();

private:
    CallStats m_callStats;
    QElapsedTimer m_processingTimer;
};
