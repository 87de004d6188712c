#pragma once

#include "HostPort.h"

#include <QMutex>
#include <QThread>

// Somebody who talks in a room of their own without a pause, and notes how long each message takes.
class Conversation : public QThread {
public:
    Conversation(const HostPort& server, const QString& userName, qint64 roomId);
    ~Conversation() override;

    // Of the messages since the last call.
    double takeMedianMillis();

private:
    void run() override;

    const HostPort m_server;
    const QString m_userName;
    const qint64 m_roomId;
    QMutex m_mutex;
    QList<qint64> m_times; // in nanoseconds
};
