#pragma once

#include "FlatSet.h"

#include <QString>

// The rooms whose intercom a user takes part in, by direction and medium.
class UserIntercomSummary {
public:
    UserIntercomSummary() = default;
    UserIntercomSummary(qint64 userId, const FlatSet<qint64>& roomIdsToReceiveAudioFrom,
                        const FlatSet<qint64>& roomIdsToStreamAudioTo,
                        const FlatSet<qint64>& roomIdsToReceiveCameraFrom,
                        const FlatSet<qint64>& roomIdsToStreamCameraTo);

    bool isNull() const { return m_isNull; }
    qint64 userId() const { return m_userId; }
    const FlatSet<qint64>& roomIdsToReceiveAudioFrom() const { return m_roomIdsToReceiveAudioFrom; }
    const FlatSet<qint64>& roomIdsToStreamAudioTo() const { return m_roomIdsToStreamAudioTo; }
    const FlatSet<qint64>& roomIdsToReceiveCameraFrom() const { return m_roomIdsToReceiveCameraFrom; }
    const FlatSet<qint64>& roomIdsToStreamCameraTo() const { return m_roomIdsToStreamCameraTo; }

    bool operator==(const UserIntercomSummary& other) const = default;

    QString toString() const;

private:
    bool m_isNull = true;
    qint64 m_userId = 0;
    FlatSet<qint64> m_roomIdsToReceiveAudioFrom;
    FlatSet<qint64> m_roomIdsToStreamAudioTo;
    FlatSet<qint64> m_roomIdsToReceiveCameraFrom;
    FlatSet<qint64> m_roomIdsToStreamCameraTo;
};
