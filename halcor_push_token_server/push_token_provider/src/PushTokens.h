/*
 * Carries two push tokens as one value. Either may be null by itself, and the pair is null only
 * when both are, so check the single token before using it.
 */
#pragma once

#include "PushToken.h"

// For the phones of either maker.
class PushTokens {
public:
    PushTokens() = default;
    PushTokens(const PushToken& apnsPushToken, const PushToken& fcmPushToken)
        : m_apnsPushToken(apnsPushToken), m_fcmPushToken(fcmPushToken) {}

    bool isNull() const { return m_apnsPushToken.isNull() && m_fcmPushToken.isNull(); }
    const PushToken& apnsPushToken() const { return m_apnsPushToken; }
    const PushToken& fcmPushToken() const { return m_fcmPushToken; }

    QString toString() const;

private:
    PushToken m_apnsPushToken;
    PushToken m_fcmPushToken;
};
