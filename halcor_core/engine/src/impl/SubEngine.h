#pragma once

#include "EngineImpl.h"

class Storage;

namespace engine_impl {

// What every sub-engine has: the storage to write to and the engine, which
// owns it, leads to its siblings and tells the world of its changes.
template <class Interface>
class SubEngine : public Interface {
public:
    SubEngine(Storage* storage, EngineImpl* engine)
        : Interface(engine), m_storage(storage), m_engine(engine) {}

protected:
    void announce(const EngineEvent& event) const { m_engine->announce(event); }

    Storage* const m_storage;
    EngineImpl* const m_engine;
};

} // namespace engine_impl
