#pragma once

#include "EngineEventType.h"
#include "ToStringHelper.h"

// One change that has just been stored, as Engine::engineEvent announces it:
//
//   if (const auto* deleted = event.as<RoomDeletedEngineEvent>())
//       forget(deleted->roomId);
class EngineEvent {
public:
    explicit EngineEvent(EngineEventType type) : m_type(type) {}
    virtual ~EngineEvent() = default;

    EngineEventType type() const { return m_type; }
    virtual QString toString() const { return ToStringHelper(m_type.name()).toString(); }

    // The event as the given class, or null when it tells of something else.
    template <class Event>
    const Event* as() const {
        return m_type == Event::eventType ? static_cast<const Event*>(this) : nullptr;
    }

protected:
    // Only whole events are copied: a copy of this base alone would have lost its fields.
    EngineEvent(const EngineEvent&) = default;
    EngineEvent& operator=(const EngineEvent&) = default;

private:
    EngineEventType m_type;
};

// An event class is its type and its fields, whose values the constructor takes in the same order:
//
//   using RoomUpdatedEngineEvent =
//       DetailedEngineEvent<EngineEventType::RoomUpdatedEngineEvent, RoomIdField>;
//
// The debug text of a brief event is its name, that of a detailed one shows the fields.
template <EngineEventType::Value typeValue, class... Fields>
struct BriefEngineEvent : EngineEvent, Fields... {
    static constexpr EngineEventType eventType = typeValue;

    explicit BriefEngineEvent(const typename Fields::Type&... values)
        : EngineEvent(eventType), Fields{values}... {}
};

template <EngineEventType::Value typeValue, class... Fields>
struct DetailedEngineEvent : BriefEngineEvent<typeValue, Fields...> {
    using BriefEngineEvent<typeValue, Fields...>::BriefEngineEvent;

    QString toString() const override {
        ToStringHelper text(this->type().name());
        (Fields::print(&text), ...);
        return text.toString();
    }
};
