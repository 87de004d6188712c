#pragma once

#include "FlatSet.h"
#include "PresenceStatus.h"

#include <QByteArray>

// Whether a user session wants push notifications, and in which states of the user's presence.
class UserPushNotificationOptions {
public:
    UserPushNotificationOptions() = default;
    UserPushNotificationOptions(bool isPushNotificationsEnabled,
                                const FlatSet<qint8>& presenceStatusesWithPushEnabled)
        : m_isPushNotificationsEnabled(isPushNotificationsEnabled),
          m_presenceStatusesWithPushEnabled(presenceStatusesWithPushEnabled) {}

    bool isPushNotificationsEnabled() const { return m_isPushNotificationsEnabled; }
    // The numbers come from clients, so there may be some that no PresenceStatus has.
    const FlatSet<qint8>& presenceStatusesWithPushEnabled() const {
        return m_presenceStatusesWithPushEnabled;
    }

    bool operator==(const UserPushNotificationOptions&) const = default;

    QByteArray toByteArray() const;
    // Bytes that cannot be read give the defaults.
    static UserPushNotificationOptions fromByteArray(const QByteArray& bytes);

    QString toString() const;

private:
    bool m_isPushNotificationsEnabled = true;
    FlatSet<qint8> m_presenceStatusesWithPushEnabled = {PresenceStatus::Available, PresenceStatus::Away,
                                                        PresenceStatus::BusyWorking, PresenceStatus::Sleeping,
                                                        PresenceStatus::BusyMeeting};
};
