#include "NetworkId.h"

#include <QtEndian>

// Whoever has one address of IPv6 has the other 2^64 of its network, too.
NetworkId networkIdOf(const QHostAddress& address) {
    bool isIpV4 = false;
    const quint32 ipV4Address = address.toIPv4Address(&isIpV4);
    return isIpV4 ? ipV4Address : qFromBigEndian<quint64>(address.toIPv6Address().c);
}
