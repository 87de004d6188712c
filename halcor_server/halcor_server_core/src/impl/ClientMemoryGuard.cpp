/*
 * Compares the memory held for client connections with a limit ten times a second and aborts
 * connections until the excess is covered. Connections are added up per holder, so many middling
 * ones of one user weigh as much as a single huge one. After each abort the holders are compared
 * again, so the loss moves on to whoever then holds most.
 */
#include "ClientMemoryGuard.h"

#include "HalcorServer.h"
#include "NetworkId.h"
#include "RamInfo.h"
#include "TcpConnectionPool.h"
#include "UserSession.h"
#include "UserSessionPool.h"

#include <QDebug>

#include <limits>
#include <map>

namespace halcor_server_core_impl {

namespace {

constexpr int IntervalMillis = 100;

using HolderId = std::pair<bool, quint64>; // a user's or, before log-in, a network's

// size is the sum of the keys in connections, and whoever removes an entry must lower it too.
struct Holder {
    qint64 size = 0;
    std::multimap<qint64, TcpConnection*> connections = {}; // by their size
};

std::map<HolderId, Holder> findHolders(const HalcorServer* server) {
    std::map<HolderId, Holder> holders;
    for (TcpConnection* connection : server->tcpConnectionPool()->connections()) {
        const UserSession* userSession =
            server->userSessionPool()->findUserSessionByUserSessionId(connection->userSessionId());
        // The bool keeps a user id apart from a network id with the same number.
        Holder& holder = holders[userSession ? HolderId(true, userSession->userId())
                                             : HolderId(false, networkIdOf(connection->peerAddress()))];
        const qint64 connectionSize = connection->memorySize();
        holder.size += connectionSize;
        holder.connections.emplace(connectionSize, connection);
    }
    return holders;
}

} // namespace

ClientMemoryGuard::ClientMemoryGuard(HalcorServer* server, qint64 maxSize)
    : QObject(server), m_server(server), m_maxSize(maxSize) {
    connect(&m_timer, &GreenTimer::timeout, this, &ClientMemoryGuard::check);
    m_timer.start(IntervalMillis);
}

qint64 ClientMemoryGuard::quarterOfTheMachine() {
    const RamInfo ram = RamInfo::fetch();
    // When the RAM is unknown the limit is so high that the guard never acts.
    return ram.isNull() ? std::numeric_limits<qint64>::max() : ram.totalRam() / 4;
}

void ClientMemoryGuard::check() {
    const qint64 excess = TcpConnectionPool::memorySize() - m_maxSize;
    if (excess > 0)
        freeMemory(excess);
}

void ClientMemoryGuard::freeMemory(qint64 size) {
    // Say 50 must go, A holds 40 and 30, and B holds 60. A has most with 70 and loses 40; 10 are
    // still to go, B now leads with 60 and loses that, and the loop ends.
    std::map<HolderId, Holder> holders = findHolders(m_server);
    while (size > 0 && !holders.empty()) {
        const auto sizeOf = [](const auto& holder) { return holder.second.size; };
        Holder& holder = std::ranges::max_element(holders, {}, sizeOf)->second;
        // A holder whose connections are all taken has size 0 as well, so there is always an entry
        // to take below.
        if (holder.size == 0)
            return; // what there is belongs to connections that have ended
        // The map is sorted by size, so its last entry is the largest. It is copied before the
        // erase.
        const auto [connectionSize, connection] = *holder.connections.rbegin();
        holder.connections.erase(std::prev(holder.connections.end()));
        holder.size -= connectionSize;
        // Counts by the sizes found at the start and does not measure again between aborts.
        size -= connectionSize;
        qWarning() << "Clients take too much memory; ending a connection with" << connectionSize
                   << "bytes, peer:" << connection->peerAddress().toString();
        connection->abort();
    }
}

} // namespace halcor_server_core_impl
