/*
 * Declares the SQLite implementation of UserSessionSnapshotDao, which offers no update or lookup
 * of a single session. It works through a DaoImplNeeds that it does not own and that must outlive
 * it.
 */
#pragma once

#include "UserSessionSnapshotDao.h"

namespace storage_impl {

class DaoImplNeeds;

class UserSessionSnapshotDaoImpl : public UserSessionSnapshotDao {
public:
    explicit UserSessionSnapshotDaoImpl(DaoImplNeeds* needs);

    QList<UserSessionSnapshot> allUserSessionSnapshots() const override;
    void insertUserSessionSnapshot(const UserSessionSnapshot& snapshot) override;
    void deleteUserSessionSnapshotByUserSessionId(const QByteArray& userSessionId) override;
    void deleteAllUserSessionSnapshots() override;

private:
    DaoImplNeeds* m_needs;
};

} // namespace storage_impl
