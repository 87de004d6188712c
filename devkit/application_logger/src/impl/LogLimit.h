#pragma once

#include "Allowance.h"

#include <QMutex>

#include <optional>

// Keeps what strangers and users provoke from filling the log: each place in the code may write so many lines
// at once, and then one more each second. For all threads.
class LogLimit {
public:
    explicit LogLimit(int lineCountAtOnce) : m_allowance(lineCountAtOnce, std::chrono::seconds(1)) {}

    // How many lines of this place were left out before this one; nothing when this one has to be, too.
    std::optional<int> admit(const QMessageLogContext& context);

private:
    // Texts are compared by their address: the compiler keeps each for as long as the program runs.
    struct Place {
        const char* source;
        const char* category;
        int line;

        friend bool operator==(const Place&, const Place&) = default;
        friend size_t qHash(const Place& place, size_t seed) {
            return qHashMulti(seed, place.source, place.category, place.line);
        }
    };

    QMutex m_mutex;
    Allowance<Place> m_allowance;
    QHash<Place, int> m_leftOutCounts;
};
