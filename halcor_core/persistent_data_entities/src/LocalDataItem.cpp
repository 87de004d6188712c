/*
 * Holds a block of bytes with a data type, and converts it to and from a map of message ids to
 * read times. The map is stored as two parallel lists, ids first and times second. The type is set
 * together with the bytes, so that the reading side can refuse data of another kind.
 */
#include "LocalDataItem.h"

#include "ArgList.h"
#include "ReadErrorLog.h"
#include "ToStringHelper.h"

LocalDataItem::LocalDataItem(qint64 localDataItemId, const LocalDataItemDataType& dataType,
                             const QByteArray& data)
    : m_isNull(false), m_localDataItemId(localDataItemId), m_dataType(dataType), m_data(data) {}

void LocalDataItem::setDataAsTextMessagesReadTimestamps(const QMap<qint64, qint64>& readTimestamps) {
    ArgList args;
    // keys() and values() both follow ascending key order, so equal positions belong together: 5
    // read at 100 and 8 read at 90 become the lists 5, 8 and 100, 90.
    args.appendInt64List(readTimestamps.keys());
    args.appendInt64List(readTimestamps.values());
    m_dataType = LocalDataItemDataType::TextMessagesReadTimestamps;
    m_data = args.data();
}

QMap<qint64, qint64> LocalDataItem::dataAsTextMessagesReadTimestamps() const {
    if (m_dataType != LocalDataItemDataType::TextMessagesReadTimestamps) {
        ReadErrorLog::critical<LocalDataItem>("Wrong data type:", m_dataType.name());
        return {};
    }

    ArgList args;
    QList<qint64> textMessageIds;
    QList<qint64> timestamps;
    // Equal sizes are required because the loop below uses one index for both lists.
    if (!ArgList::fromByteArray(m_data, &args) || !args.getInt64List(0, &textMessageIds) ||
        !args.getInt64List(1, &timestamps) || textMessageIds.size() != timestamps.size()) {
        ReadErrorLog::critical<LocalDataItem>("Wrong args:", args.toLogString(ArgList::Secrets::Shown));
        return {};
    }

    // Backwards, so that the first time given for a message is the one that stays.
    QMap<qint64, qint64> readTimestamps;
    // A later insert overwrites an earlier one: for ids 5, 5 with times 10, 20 the loop stores 20,
    // then 10, and 10 stays.
    for (qsizetype i = textMessageIds.size() - 1; i >= 0; --i)
        readTimestamps.insert(textMessageIds.at(i), timestamps.at(i));
    return readTimestamps;
}

QString LocalDataItem::toString() const {
    auto text = ToStringHelper::forMethod(Q_FUNC_INFO).append("m_dataType.name()", m_dataType);
    if (m_dataType == LocalDataItemDataType::TextMessagesReadTimestamps) {
        // Malformed data is logged by this call and shows up in the text as two empty lists.
        const QMap<qint64, qint64> readTimestamps = dataAsTextMessagesReadTimestamps();
        text.append("textMessageIds", readTimestamps.keys())
            .append("readTimestamps", readTimestamps.values());
    }
    return text.toString();
}
