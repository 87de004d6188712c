#pragma once

#include <QByteArray>
#include <QList>
#include <QString>

// Small frames that cost the server as much as they can: well-formed and compressed, but what they hold is
// wrong, empty, long, unknown or deep.
class HostileFrames {
public:
    struct Frame {
        QString description;
        QByteArray bytes; // at most 64 KB
    };

    // Every message type of the protocol.
    static QStringList messageNames();
    static QList<Frame> framesOf(const QString& messageName);
};
