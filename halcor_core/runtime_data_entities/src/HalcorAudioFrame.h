/*
 * Holds one encoded audio frame with its RTP sequence number and timestamp, set once by the
 * constructor and then only read.
 */
#pragma once

#include <QByteArray>
#include <QString>

// Encoded Opus audio; the server relays it unread.
class HalcorAudioFrame {
public:
    HalcorAudioFrame() = default;
    HalcorAudioFrame(const QByteArray& encodedData, quint16 rtpSequenceNumber, quint32 rtpTimestamp)
        : m_isNull(false),
          m_encodedData(encodedData),
          m_rtpSequenceNumber(rtpSequenceNumber),
          m_rtpTimestamp(rtpTimestamp) {}

    // Depends on the constructor used, not on the data: a frame built from empty data is not null.
    bool isNull() const { return m_isNull; }
    const QByteArray& encodedData() const { return m_encodedData; }
    // RTP sequence numbers wrap from 65535 to 0, so a smaller number can belong to a later frame.
    quint16 rtpSequenceNumber() const { return m_rtpSequenceNumber; }
    quint32 rtpTimestamp() const { return m_rtpTimestamp; }

    QString toString() const;

private:
    bool m_isNull = true;
    QByteArray m_encodedData;
    quint16 m_rtpSequenceNumber = 0;
    quint32 m_rtpTimestamp = 0;
};
