#pragma once

#include "LocalDataItemDataType.h"

#include <QByteArray>
#include <QMap>

// A typed blob that the program stores for its own use; no client ever sees it.
class LocalDataItem {
public:
    LocalDataItem() = default;
    LocalDataItem(qint64 localDataItemId, const LocalDataItemDataType& dataType, const QByteArray& data);

    bool isNull() const { return m_isNull; }
    qint64 localDataItemId() const { return m_localDataItemId; }
    const LocalDataItemDataType& dataType() const { return m_dataType; }
    const QByteArray& data() const { return m_data; }

    // Read times (UTC milliseconds) by text message id.
    void setDataAsTextMessagesReadTimestamps(const QMap<qint64, qint64>& readTimestamps);
    QMap<qint64, qint64> dataAsTextMessagesReadTimestamps() const;

    QString toString() const;

private:
    bool m_isNull = true;
    qint64 m_localDataItemId = 0;
    LocalDataItemDataType m_dataType;
    QByteArray m_data;
};
