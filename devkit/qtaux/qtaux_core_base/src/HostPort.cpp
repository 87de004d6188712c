/*
 * Turns HOST:PORT text into a host and port and back, checking the form of the text but not that
 * of the host.
 */
#include "HostPort.h"

#include "Scalars.h"
#include "ToStringHelper.h"

HostPort HostPort::fromHostPortString(const QString& text) {
    const qsizetype colon = text.lastIndexOf(u':');
    if (colon < 0)
        return HostPort();
    const QString host = text.left(colon).trimmed();
    quint16 port = 0;
    // The port must fit into 16 bits, so "a:65536" gives null, while "a:0" is parsed and only
    // isValid() turns it down.
    if (host.isEmpty() || !Scalars::fromString(text.mid(colon + 1).trimmed(), &port))
        return HostPort();
    return HostPort(host, port);
}

QString HostPort::toHostPortString() const {
    return QString(m_host + u':' + QString::number(m_port));
}

bool HostPort::isValid() const {
    return !m_isNull && m_port != 0 && !m_host.trimmed().isEmpty();
}

QString HostPort::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_host", m_host)
        .append("m_port", m_port)
        .toString();
}
