#pragma once

#include <QHash>

#include <chrono>

// Lets each key do something so many times at once, and then once more in each interval.
template <class Key>
class Allowance {
public:
    Allowance(int countAtOnce, std::chrono::milliseconds interval)
        : m_interval(interval), m_fullSpan(interval * countAtOnce) {}

    // False when the key has used up what it may.
    bool take(const Key& key) {
        const Clock::time_point now = Clock::now();
        forgetUnused(now);
        Clock::time_point& fullAgainAt = m_fullAgainAt[key];
        const Clock::time_point next = std::max(fullAgainAt, now) + m_interval;
        if (next - now > m_fullSpan)
            return false;
        fullAgainAt = next;
        return true;
    }

    // Whether take() would be false.
    bool isUsedUp(const Key& key) const {
        return m_fullAgainAt.value(key) + m_interval - Clock::now() > m_fullSpan;
    }

private:
    using Clock = std::chrono::steady_clock;

    // Strangers choose many of the keys. Each look at all of them is paid for by as many new ones.
    void forgetUnused(Clock::time_point now) {
        if (m_fullAgainAt.size() < m_sizeToCleanAt)
            return;
        m_fullAgainAt.removeIf([now](const auto& entry) { return entry.value() <= now; });
        m_sizeToCleanAt = 2 * m_fullAgainAt.size() + 1000;
    }

    const Clock::duration m_interval;
    const Clock::duration m_fullSpan;
    QHash<Key, Clock::time_point> m_fullAgainAt;
    qsizetype m_sizeToCleanAt = 1000;
};
