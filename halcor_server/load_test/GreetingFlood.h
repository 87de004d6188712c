#pragma once

#include "ClientThreads.h"
#include "HostPort.h"

// Somebody who greets the server for TLS a hundred times a second, always in the same words, and then says
// nothing more.
class GreetingFlood {
public:
    explicit GreetingFlood(const HostPort& server);

private:
    ClientThreads m_threads;
};
