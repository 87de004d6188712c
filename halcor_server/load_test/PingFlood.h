#pragma once

#include "ClientThreads.h"
#include "HostPort.h"

// Strangers who ping without a pause, each with many pings under way.
class PingFlood {
public:
    PingFlood(const HostPort& server, int clientCount);

private:
    ClientThreads m_threads;
};
