#include "ListenAddress.h"

using namespace Qt::StringLiterals;

QHostAddress ListenAddress::fromHost(const QString& host) {
    if (host.compare("localhost"_L1, Qt::CaseInsensitive) == 0)
        return QHostAddress(QHostAddress::LocalHost);
    if (host.startsWith(u'[') && host.endsWith(u']'))
        return QHostAddress(host.sliced(1, host.size() - 2));
    return QHostAddress(host);
}
