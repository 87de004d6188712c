#pragma once

#include <algorithm>
#include <chrono>

// Lets something be done so many times at once, and then once more in each interval.
class RateLimit {
public:
    RateLimit(int countAtOnce, std::chrono::milliseconds interval)
        : m_interval(interval), m_fullSpan(interval * countAtOnce) {}

    bool isReached() const { return spanAfterNext(Clock::now()) > m_fullSpan; }
    // Nothing has been taken, or all is back.
    bool isUnused() const { return m_fullAgainAt <= Clock::now(); }
    // False when the limit is reached.
    bool take() {
        const Clock::time_point now = Clock::now();
        const Clock::duration span = spanAfterNext(now);
        if (span > m_fullSpan)
            return false;
        m_fullAgainAt = now + span;
        return true;
    }

private:
    using Clock = std::chrono::steady_clock;

    // Until all is back, once one more is taken.
    Clock::duration spanAfterNext(Clock::time_point now) const {
        return std::max(m_fullAgainAt, now) - now + m_interval;
    }

    Clock::duration m_interval;
    Clock::duration m_fullSpan;
    Clock::time_point m_fullAgainAt;
};
