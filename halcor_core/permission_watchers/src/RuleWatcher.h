/*
 * Makes a watcher class out of a rule function by storing the subject's arguments and passing them
 * to the rule, after the requester, at each decision.
 */
#pragma once

#include "PermissionWatcher.h"

#include <tuple>

// The watcher of a rule, which is a function of the requester and of what the question is about.
template <auto rule>
class RuleWatcher;

// Subject is read off the rule's signature: clonePublicRoom(requester, roomId) gives a constructor
// that takes roomId, userId, engine and parent.
template <class... Subject, Permission (*rule)(const Requester&, Subject...)>
class RuleWatcher<rule> : public PermissionWatcher {
public:
    RuleWatcher(Subject... subject, qint64 userId, Engine* engine, QObject* parent = nullptr)
        : PermissionWatcher(userId, engine, parent), m_subject(subject...) {
        refresh();
    }

    PermissionWatcher* clone(QObject* parent) const override {
        return std::apply(
            [this, parent](const auto&... subject) {
                // Names this template even when called on a derived class, so the clone is a plain
                // RuleWatcher with the same rule and subject.
                return new RuleWatcher(subject..., m_requester.userId(), m_requester.engine(), parent);
            },
            m_subject);
    }

    Permission determinePermission() const final {
        return std::apply([this](const auto&... subject) { return rule(m_requester, subject...); },
                          m_subject);
    }

private:
    // Decayed, so that a parameter such as const TextMessageType& is kept as a copy and can't
    // dangle.
    const std::tuple<std::decay_t<Subject>...> m_subject;
};
