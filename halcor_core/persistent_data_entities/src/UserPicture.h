#pragma once

#include <QByteArray>
#include <QString>

// Without fields so far; pictures are stored and sent with a place for them.
class UserPictureProperties {
public:
    QByteArray toByteArray() const { return QByteArray(); }
    static UserPictureProperties fromByteArray(const QByteArray&) { return UserPictureProperties(); }

    QString toString() const;
};

class UserPicture {
public:
    UserPicture() = default;
    UserPicture(qint64 userId, const QByteArray& imageData, const UserPictureProperties& properties,
                qint64 createdUtcMillis, qint64 lastModifiedUtcMillis);

    bool isNull() const { return m_isNull; }
    qint64 userId() const { return m_userId; }
    const QByteArray& imageData() const { return m_imageData; }
    const UserPictureProperties& properties() const { return m_properties; }
    qint64 createdUtcMillis() const { return m_createdUtcMillis; }
    qint64 lastModifiedUtcMillis() const { return m_lastModifiedUtcMillis; }

    QString toString() const;

private:
    bool m_isNull = true;
    qint64 m_userId = 0;
    QByteArray m_imageData;
    UserPictureProperties m_properties;
    qint64 m_createdUtcMillis = 0;
    qint64 m_lastModifiedUtcMillis = 0;
};
