#include "OldHalcorAudioFrame.h"

#include "ToStringHelper.h"

QString OldHalcorAudioFrame::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_encodedData.size()", m_encodedData.size())
        .append("m_sequenceNumber", m_sequenceNumber)
        .append("m_timestampUtcMillis", m_timestampUtcMillis)
        .toString();
}
