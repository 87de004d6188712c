/*
 * Digests the ids and times of the given owners in the order of the set, not of the hash, whose
 * order is not fixed.
 */
#include "PictureTimes.h"

#include "ByteArrayWriter.h"

#include <QCryptographicHash>

namespace storage_cache_impl {

QByteArray PictureTimes::checksum(const FlatSet<qint64>& ownerIds) {
    const QHash<qint64, qint64>& times = **this;
    ByteArrayWriter idsAndTimes;
    for (const qint64 ownerId : ownerIds) {
        const auto lastModifiedUtcMillis = times.constFind(ownerId);
        // Without a picture an owner adds no bytes at all.
        if (lastModifiedUtcMillis == times.cend())
            continue;
        idsAndTimes.writeInt64(ownerId);
        idsAndTimes.writeInt64(*lastModifiedUtcMillis);
    }
    return QCryptographicHash::hash(idsAndTimes.data(), QCryptographicHash::Sha1);
}

} // namespace storage_cache_impl
