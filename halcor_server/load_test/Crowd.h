#pragma once

#include "ClientThreads.h"
#include "HostPort.h"

#include <QStringList>

#include <atomic>

// Clients that log in and then only ping. Whoever is refused tries again.
class Crowd {
public:
    explicit Crowd(const HostPort& server) : m_server(server) {}

    // At the same moment, as after a restart of the server.
    void logIn(const QStringList& userNames);
    bool areAllIn() const { return m_missingCount == 0; }

private:
    void comeBack(QObject* client, const QString& userName);

    const HostPort m_server;
    std::atomic<qsizetype> m_missingCount = 0;
    ClientThreads m_threads;
};
