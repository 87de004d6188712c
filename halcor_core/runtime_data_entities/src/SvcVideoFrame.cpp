#include "SvcVideoFrame.h"

#include "ToStringHelper.h"

QString SvcVideoFrame::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_sequenceNumber", m_sequenceNumber)
        .append("m_isKeyFrame", m_isKeyFrame)
        .append("m_layers.size()", m_layers.size())
        .append("m_originalSize", m_originalSize)
        .toString();
}
