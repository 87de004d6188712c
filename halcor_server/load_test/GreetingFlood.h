#pragma once

#include "HostPort.h"

#include <QThread>

// Somebody who greets the server for TLS a hundred times a second, always in the same words, and then says
// nothing more.
class GreetingFlood : public QThread {
public:
    explicit GreetingFlood(const HostPort& server);
    ~GreetingFlood() override;

private:
    void run() override;

    const HostPort m_server;
};
