#pragma once

#include <QHostAddress>

class ListenAddress {
public:
    // The address to listen on: a literal one, an IPv6 one also in brackets, or "localhost".
    // Null for anything else, because listening on a null address would open all interfaces.
    static QHostAddress fromHost(const QString& host);
};
