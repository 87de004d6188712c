#pragma once

#include <QObject>

class UserSessionSnapshot;

// The log-ins that outlive a restart of the server. Nobody is told of their changes.
class UserSessionSnapshotEngine : public QObject {
public:
    using QObject::QObject;

    virtual QList<UserSessionSnapshot> allUserSessionSnapshots() const = 0;
    // Removes what it returns.
    virtual QList<UserSessionSnapshot> takeAllUserSessionSnapshots() = 0;
    // Makes these the stored ones, and writes only what differs; snapshots of users who no longer exist are
    // left out.
    virtual void syncUserSessionSnapshots(const QList<UserSessionSnapshot>& userSessionSnapshots) = 0;
    virtual void setUserSessionSnapshot(const UserSessionSnapshot& userSessionSnapshot) = 0;
    virtual void deleteUserSessionSnapshotByUserSessionId(const QByteArray& userSessionId) = 0;
};
