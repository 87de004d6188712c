/*
 * Defines the event for a changed server property, which carries the new and the old value so that
 * receivers can compare them.
 */
#pragma once

#include "EngineEvent.h"
#include "ServerProperty.h"

struct ServerPropertyField {
    using Type = ServerProperty;
    Type serverProperty;
    void print(ToStringHelper* text) const { text->append("m_serverProperty", serverProperty); }
};

// Both fields have the same type; the constructor takes the new property first.
struct OldServerPropertyField {
    using Type = ServerProperty;
    Type oldServerProperty;
    void print(ToStringHelper* text) const { text->append("m_oldServerProperty", oldServerProperty); }
};

// The old property is null when none was stored.
using ServerPropertyChangedEngineEvent =
    DetailedEngineEvent<EngineEventType::ServerPropertyChangedEngineEvent, ServerPropertyField,
                        OldServerPropertyField>;
