/*
 * Builds an audio frame's debug text, giving the size of the encoded data instead of its bytes.
 */
#include "HalcorAudioFrame.h"

#include "ToStringHelper.h"

QString HalcorAudioFrame::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_encodedData.size()", m_encodedData.size())
        .append("m_rtpSequenceNumber", m_rtpSequenceNumber)
        .append("m_rtpTimestamp", m_rtpTimestamp)
        .toString();
}
