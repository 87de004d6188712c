#include "UserIntercomSummary.h"

#include "ToStringHelper.h"

UserIntercomSummary::UserIntercomSummary(qint64 userId, const FlatSet<qint64>& roomIdsToReceiveAudioFrom,
                                         const FlatSet<qint64>& roomIdsToStreamAudioTo,
                                         const FlatSet<qint64>& roomIdsToReceiveCameraFrom,
                                         const FlatSet<qint64>& roomIdsToStreamCameraTo)
    : m_isNull(false),
      m_userId(userId),
      m_roomIdsToReceiveAudioFrom(roomIdsToReceiveAudioFrom),
      m_roomIdsToStreamAudioTo(roomIdsToStreamAudioTo),
      m_roomIdsToReceiveCameraFrom(roomIdsToReceiveCameraFrom),
      m_roomIdsToStreamCameraTo(roomIdsToStreamCameraTo) {}

QString UserIntercomSummary::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_userId", m_userId)
        .append("m_roomIdsToReceiveAudioFrom.list()", m_roomIdsToReceiveAudioFrom)
        .append("m_roomIdsToStreamAudioTo.list()", m_roomIdsToStreamAudioTo)
        .append("m_roomIdsToReceiveCameraFrom.list()", m_roomIdsToReceiveCameraFrom)
        .append("m_roomIdsToStreamCameraTo.list()", m_roomIdsToStreamCameraTo)
        .toString();
}
