#pragma once

#include <QHostAddress>

// The network of a client, as far as one organisation or household has one to itself.
using NetworkId = quint64;

NetworkId networkIdOf(const QHostAddress& address);
