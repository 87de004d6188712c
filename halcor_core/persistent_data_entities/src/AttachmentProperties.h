#pragma once

#include <QByteArray>
#include <QString>

class AttachmentProperties {
public:
    bool hasThumbnail() const { return m_hasThumbnail; }
    void setHasThumbnail(bool hasThumbnail) { m_hasThumbnail = hasThumbnail; }

    QByteArray toByteArray() const;
    // Bytes that cannot be read give the defaults.
    static AttachmentProperties fromByteArray(const QByteArray& bytes);

    QString toString() const;

private:
    bool m_hasThumbnail = false;
};
