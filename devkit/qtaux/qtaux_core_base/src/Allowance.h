#pragma once

#include "RateLimit.h"

#include <QHash>

// A rate limit for each key.
template <class Key>
class Allowance {
public:
    Allowance(int countAtOnce, std::chrono::milliseconds interval) : m_unused(countAtOnce, interval) {}

    // False when the key has used up what it may.
    bool take(const Key& key) {
        forgetUnused();
        auto limit = m_limits.find(key);
        if (limit == m_limits.end())
            limit = m_limits.insert(key, m_unused);
        return limit->take();
    }

    // Whether take() would be false.
    bool isUsedUp(const Key& key) const { return m_limits.value(key, m_unused).isReached(); }

private:
    // Strangers choose many of the keys. Each look at all of them is paid for by as many new ones.
    void forgetUnused() {
        if (m_limits.size() < m_sizeToCleanAt)
            return;
        m_limits.removeIf([](const auto& entry) { return entry.value().isUnused(); });
        m_sizeToCleanAt = 2 * m_limits.size() + 1000;
    }

    const RateLimit m_unused;
    QHash<Key, RateLimit> m_limits;
    qsizetype m_sizeToCleanAt = 1000;
};
