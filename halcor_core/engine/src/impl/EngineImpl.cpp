#include "EngineImpl.h"

#include "LocalDataItemEngineImpl.h"
#include "ServerPropertyEngineImpl.h"
#include "Storage.h"

namespace engine_impl {

EngineImpl::EngineImpl(Storage* storage, QObject* parent) : Engine(parent), m_storage(storage) {
    m_storage->setParent(this);
    m_localDataItemEngine = new LocalDataItemEngineImpl(storage, this);
    m_serverPropertyEngine = new ServerPropertyEngineImpl(storage, this);
}

const QString& EngineImpl::databaseFilePathName() const {
    return m_storage->databaseFilePathName();
}

void EngineImpl::clearStorageCache() const {
    m_storage->clearCache();
}

} // namespace engine_impl
