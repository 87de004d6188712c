#pragma once

#include <QByteArray>
#include <QString>

class TelemetrySnapshot {
public:
    // Bytes that are no property map are logged and give the default snapshot.
    static TelemetrySnapshot fromByteArray(const QByteArray& bytes);
    QByteArray toByteArray() const;

    QString toString() const;

    qint32 m_tcpConnectionCount = 0;
};
