#pragma once

#include <QList>
#include <QMultiMap>
#include <QString>

// The latest round-trip times in milliseconds of each session of several users, by user id.
class PingTimes : public QMultiMap<qint64, QList<qint16>> {
public:
    QString toString() const;
};
