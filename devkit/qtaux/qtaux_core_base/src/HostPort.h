#pragma once

#include <QString>

// A host name or address, kept as it was written, and a port.
class HostPort {
public:
    HostPort() = default;
    HostPort(const QString& host, quint16 port) : m_isNull(false), m_host(host), m_port(port) {}

    // Parses HOST:PORT; null when that fails. The last colon divides, so IPv6 hosts keep theirs.
    static HostPort fromHostPortString(const QString& text);
    QString toHostPortString() const;

    bool isNull() const { return m_isNull; }
    bool isValid() const;
    const QString& host() const { return m_host; }
    quint16 port() const { return m_port; }

    QString toString() const;

private:
    bool m_isNull = true;
    QString m_host;
    quint16 m_port = 0;
};
