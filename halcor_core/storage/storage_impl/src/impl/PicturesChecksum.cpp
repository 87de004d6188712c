/*
 * Condenses the state of a group of pictures into one hash, so that two states can be compared
 * without loading images.
 */
#include "PicturesChecksum.h"

#include "ByteArrayWriter.h"
#include "CsvUtil.h"
#include "DaoImplNeeds.h"

#include <QCryptographicHash>

using namespace Qt::StringLiterals;

namespace storage_impl {

QByteArray picturesChecksum(DaoImplNeeds* needs, QLatin1StringView owner, const FlatSet<qint64>& ownerIds) {
    // Ids without a picture add nothing: {1, 2} hashes like {1} if 2 has none. The sorting makes
    // the hash independent of row order.
    const QString sql = "SELECT %1_ID, LAST_MODIFIED_UTC_MILLIS FROM %1_PICTURE WHERE %1_ID IN (%2) "
                        "ORDER BY %1_ID ASC"_L1.arg(owner, CsvUtil::toCsv(ownerIds.list(), 10));
    ByteArrayWriter idsAndTimes;
    needs->forEachRowOnce(sql, [&idsAndTimes](SQLiteStatementWrapper* row) {
        idsAndTimes.writeInt64(row->nextInt64());
        idsAndTimes.writeInt64(row->nextInt64());
    });
    return QCryptographicHash::hash(idsAndTimes.data(), QCryptographicHash::Sha1);
}

} // namespace storage_impl
