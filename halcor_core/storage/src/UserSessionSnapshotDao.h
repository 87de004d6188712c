/*
 * Abstract access to the saved sessions: they are read all together, added one by one, and deleted
 * by session id or all at once.
 */
#pragma once

#include <QList>

class UserSessionSnapshot;

// User sessions kept across a restart.
class UserSessionSnapshotDao {
public:
    virtual ~UserSessionSnapshotDao() = default;

    virtual QList<UserSessionSnapshot> allUserSessionSnapshots() const = 0;
    virtual void insertUserSessionSnapshot(const UserSessionSnapshot& snapshot) = 0;
    virtual void deleteUserSessionSnapshotByUserSessionId(const QByteArray& userSessionId) = 0;
    virtual void deleteAllUserSessionSnapshots() = 0;
};
