#pragma once

#include "ClientThreads.h"
#include "HostPort.h"

#include <QStringList>

#include <atomic>

// Clients that connect and log in at the same moment, as after a restart of the server. Whoever is refused
// tries again.
class ReturningClients {
public:
    ReturningClients(const HostPort& server, const QStringList& userNames);

    bool areAllIn() const { return m_missingCount == 0; }

private:
    void comeBack(QObject* client, const QString& userName);

    const HostPort m_server;
    std::atomic<qsizetype> m_missingCount;
    ClientThreads m_threads;
};
