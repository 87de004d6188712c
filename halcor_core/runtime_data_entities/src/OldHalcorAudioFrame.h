#pragma once

#include <QByteArray>
#include <QString>

// Encoded audio of the codec that older clients speak; the server relays it unread.
class OldHalcorAudioFrame {
public:
    OldHalcorAudioFrame() = default;
    OldHalcorAudioFrame(const QByteArray& encodedData, qint64 sequenceNumber, qint64 timestampUtcMillis)
        : m_isNull(false),
          m_encodedData(encodedData),
          m_sequenceNumber(sequenceNumber),
          m_timestampUtcMillis(timestampUtcMillis) {}

    bool isNull() const { return m_isNull; }
    const QByteArray& encodedData() const { return m_encodedData; }
    qint64 sequenceNumber() const { return m_sequenceNumber; }
    qint64 timestampUtcMillis() const { return m_timestampUtcMillis; }

    QString toString() const;

private:
    bool m_isNull = true;
    QByteArray m_encodedData;
    qint64 m_sequenceNumber = -1;
    qint64 m_timestampUtcMillis = -1;
};
