#pragma once

#include "FlatSet.h"

#include <QByteArray>

namespace storage_impl {

class DaoImplNeeds;

// SHA-1 over the ids and modification times, in id order, of the pictures that exist
// in USER_PICTURE or ROOM_PICTURE; the owner is "USER" or "ROOM".
QByteArray picturesChecksum(DaoImplNeeds* needs, QLatin1StringView owner, const FlatSet<qint64>& ownerIds);

} // namespace storage_impl
