#pragma once

#include "Flag.h"
#include "PermissionState.h"

#include <QString>

// The answer to "may this user do that?". The reason of a denial is shown to the user.
class Permission {
public:
    explicit Permission(Flag isGranted, const QString& denialReason = QString())
        : m_isGranted(isGranted), m_denialReason(denialReason) {}

    static Permission fromState(const PermissionState& state) {
        return Permission(state == PermissionState::Granted);
    }
    static Permission granted() { return Permission(true); }
    static Permission denied(const QString& reason = QString()) { return Permission(false, reason); }

    bool isGranted() const { return m_isGranted; }
    bool isDenied() const { return !m_isGranted; }
    const QString& denialReason() const { return m_denialReason; }

    // One sentence for the log and for error responses.
    QString displayText() const;

    bool operator==(const Permission&) const = default;

private:
    bool m_isGranted;
    QString m_denialReason;
};
