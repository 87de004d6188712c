/*
 * Declares the SQLite storage of server properties, which works through a DaoImplNeeds that it
 * does not own and that must outlive it.
 */
#pragma once

#include "ServerPropertyDao.h"

namespace storage_impl {

class DaoImplNeeds;

class ServerPropertyDaoImpl : public ServerPropertyDao {
public:
    explicit ServerPropertyDaoImpl(DaoImplNeeds* needs);

    void insertOrReplaceServerProperty(const ServerProperty& property) override;
    ServerProperty findServerPropertyByServerPropertyType(const ServerPropertyType& type) override;

private:
    DaoImplNeeds* m_needs;
};

} // namespace storage_impl
