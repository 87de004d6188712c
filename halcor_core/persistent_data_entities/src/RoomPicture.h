#pragma once

#include <QByteArray>
#include <QString>

// Without fields so far; pictures are stored and sent with a place for them.
class RoomPictureProperties {
public:
    QByteArray toByteArray() const { return QByteArray(); }
    static RoomPictureProperties fromByteArray(const QByteArray&) { return RoomPictureProperties(); }

    QString toString() const;
};

class RoomPicture {
public:
    RoomPicture() = default;
    RoomPicture(qint64 roomId, const QByteArray& imageData, const RoomPictureProperties& properties,
                qint64 createdUtcMillis, qint64 lastModifiedUtcMillis);

    bool isNull() const { return m_isNull; }
    qint64 roomId() const { return m_roomId; }
    const QByteArray& imageData() const { return m_imageData; }
    const RoomPictureProperties& properties() const { return m_properties; }
    qint64 createdUtcMillis() const { return m_createdUtcMillis; }
    qint64 lastModifiedUtcMillis() const { return m_lastModifiedUtcMillis; }

    QString toString() const;

private:
    bool m_isNull = true;
    qint64 m_roomId = 0;
    QByteArray m_imageData;
    RoomPictureProperties m_properties;
    qint64 m_createdUtcMillis = 0;
    qint64 m_lastModifiedUtcMillis = 0;
};
