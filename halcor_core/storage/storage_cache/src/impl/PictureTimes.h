#pragma once

#include "FlatSet.h"
#include "Lazy.h"

#include <QHash>

namespace storage_cache_impl {

// When the pictures of all users, or of all rooms, were last modified. Every client that comes back asks
// whether it has the latest ones, and in the database the times stand behind the images.
class PictureTimes : public Lazy<QHash<qint64, qint64>> {
public:
    using Lazy::Lazy;

    // SHA-1 over the ids and times of those that have a picture.
    QByteArray checksum(const FlatSet<qint64>& ownerIds);
};

} // namespace storage_cache_impl
