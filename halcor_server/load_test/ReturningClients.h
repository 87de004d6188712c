#pragma once

#include "ClientThreads.h"
#include "HostPort.h"
#include "core/NetworkMessageType.h"

#include <QMap>
#include <QSemaphore>

#include <atomic>

class ProtocolConnection;
struct GrownOrganisation;

// Client programs with copies of their rooms, as people have them open all day.
class ReturningClients {
public:
    // They log in one after the other.
    ReturningClients(const HostPort& server, const GrownOrganisation& organisation);

    // All ask at once for whatever may have changed, as after a restart of the server, or when it tells them
    // to. Returns when they know.
    void synchronise();

private:
    void onFrame(const QByteArray& data);

    const QMap<quint16, QByteArray> m_answerTypeToRequestFrame;
    std::vector<ProtocolConnection*> m_connections;
    std::atomic<qint64> m_missingCount = 0;
    QSemaphore m_allAnswered;
    ClientThreads m_threads; // ends before what its clients tell
};
