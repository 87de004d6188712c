/*
 * Filters the engine's event stream down to the changes of one property type and passes them on as
 * a signal with the full event.
 */
#include "ServerPropertyWatcher.h"

#include "Engine.h"

ServerPropertyWatcher::ServerPropertyWatcher(const ServerPropertyType& serverPropertyType, Engine* engine,
                                             QObject* parent)
    : QObject(parent), m_serverPropertyType(serverPropertyType) {
    connect(engine, &Engine::engineEvent, this, &ServerPropertyWatcher::onEngineEvent);
}

void ServerPropertyWatcher::onEngineEvent(const EngineEvent& event) {
    const auto* changed = event.as<ServerPropertyChangedEngineEvent>();
    // The pointer is null for events of other classes, so it is tested before the property is
    // read.
    if (changed && changed->serverProperty.type() == m_serverPropertyType)
        Q_EMIT serverPropertyChanged(*changed);
}
