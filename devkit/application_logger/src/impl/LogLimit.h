#pragma once

#include "Allowance.h"

#include <QMutex>

#include <optional>

// Keeps what strangers and users provoke from filling the log: each place in the code may write 20 lines at
// once, and then one more each second. For all threads.
class LogLimit {
public:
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
    Allowance<Place> m_allowance{20, std::chrono::seconds(1)};
    QHash<Place, int> m_leftOutCounts;
};
