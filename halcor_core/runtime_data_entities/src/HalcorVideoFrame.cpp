#include "HalcorVideoFrame.h"

#include "ToStringHelper.h"

HalcorVideoFrame::HalcorVideoFrame(const VideoCodingFormat& videoCodingFormat, const QByteArray& encodedData,
                                   qint32 streamIndex, bool isKeyFrame, qint64 duration,
                                   qint64 presentationTimestamp, qint64 decompressionTimestamp,
                                   const QSize& timestampsTimeBase, const QByteArray& auxiliaryData)
    : m_isNull(false),
      m_videoCodingFormat(videoCodingFormat),
      m_encodedData(encodedData),
      m_streamIndex(streamIndex),
      m_isKeyFrame(isKeyFrame),
      m_duration(duration),
      m_presentationTimestamp(presentationTimestamp),
      m_decompressionTimestamp(decompressionTimestamp),
      m_timestampsTimeBase(timestampsTimeBase),
      m_auxiliaryData(auxiliaryData) {}

QString HalcorVideoFrame::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_videoCodingFormat.name()", m_videoCodingFormat)
        .append("m_encodedData.size()", m_encodedData.size())
        .append("m_streamIndex", m_streamIndex)
        .append("m_isKeyFrame", m_isKeyFrame)
        .append("m_duration", m_duration)
        .append("m_presentationTimestamp", m_presentationTimestamp)
        .append("m_decompressionTimestamp", m_decompressionTimestamp)
        .append("m_timestampsTimeBase", m_timestampsTimeBase)
        .append("m_auxiliaryData.size()", m_auxiliaryData.size())
        .toString();
}
