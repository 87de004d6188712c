#pragma once

#include <QCryptographicHash>
#include <QtEndian>

// An id with its time, or two ids, as every checksum over records takes them.
inline void addPair(QCryptographicHash* hash, qint64 first, qint64 second) {
    const qint64 pair[] = {qToLittleEndian(first), qToLittleEndian(second)};
    hash->addData(QByteArrayView(reinterpret_cast<const char*>(pair), sizeof(pair)));
}
