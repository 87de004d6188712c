#pragma once

#include "Engine.h"

class Storage;

namespace engine_impl {

// What every sub-engine has: the storage to write to and the engine, which
// owns it, leads to its siblings and tells the world of its changes.
template <class Interface>
class SubEngine : public Interface {
public:
    SubEngine(Storage* storage, Engine* engine) : Interface(engine), m_storage(storage), m_engine(engine) {}

protected:
    // To be called once the change is stored; the receivers have run when it returns.
    void announce(const EngineEvent& event) const { Q_EMIT m_engine->engineEvent(event); }

    Storage* const m_storage;
    Engine* const m_engine;
};

} // namespace engine_impl
