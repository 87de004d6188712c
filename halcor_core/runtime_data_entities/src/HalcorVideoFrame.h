#pragma once

#include "VideoCodingFormat.h"

#include <QByteArray>
#include <QSize>
#include <QString>

// One encoded video frame; the server relays it unread.
class HalcorVideoFrame {
public:
    HalcorVideoFrame() = default;
    HalcorVideoFrame(const VideoCodingFormat& videoCodingFormat, const QByteArray& encodedData,
                     qint32 streamIndex, bool isKeyFrame, qint64 duration, qint64 presentationTimestamp,
                     qint64 decompressionTimestamp, const QSize& timestampsTimeBase,
                     const QByteArray& auxiliaryData);

    bool isNull() const { return m_isNull; }
    const VideoCodingFormat& videoCodingFormat() const { return m_videoCodingFormat; }
    const QByteArray& encodedData() const { return m_encodedData; }
    qint32 streamIndex() const { return m_streamIndex; }
    bool isKeyFrame() const { return m_isKeyFrame; }
    qint64 duration() const { return m_duration; }
    qint64 presentationTimestamp() const { return m_presentationTimestamp; }
    qint64 decompressionTimestamp() const { return m_decompressionTimestamp; }
    const QSize& timestampsTimeBase() const { return m_timestampsTimeBase; }
    const QByteArray& auxiliaryData() const { return m_auxiliaryData; }

    QString toString() const;

private:
    bool m_isNull = true;
    VideoCodingFormat m_videoCodingFormat;
    QByteArray m_encodedData;
    qint32 m_streamIndex = -1;
    bool m_isKeyFrame = false;
    qint64 m_duration = 0; // this and the timestamps count units of the time base
    qint64 m_presentationTimestamp = -1;
    qint64 m_decompressionTimestamp = -1;
    QSize m_timestampsTimeBase;
    QByteArray m_auxiliaryData;
};
