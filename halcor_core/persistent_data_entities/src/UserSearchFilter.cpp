#include "UserSearchFilter.h"

#include <algorithm>
#include <utility>

int UserSearchFilter::distance(const User& user, const QString& searchPhrase) {
    const qsizetype position = user.userName().indexOf(searchPhrase, 0, Qt::CaseInsensitive);
    return int(position >= 0 ? position : user.displayName().indexOf(searchPhrase, 0, Qt::CaseInsensitive));
}

QList<User> UserSearchFilter::filteredAndSortedBySearchPhrase(const QList<User>& users,
                                                              const QString& searchPhrase, int limit) {
    const QString phrase = searchPhrase.trimmed();
    if (limit < 1 || phrase.isEmpty())
        return {};

    QList<std::pair<int, qsizetype>> distancesAndPositions;
    for (qsizetype i = 0; i < users.size(); ++i) {
        if (const int distance = UserSearchFilter::distance(users[i], phrase); distance >= 0)
            distancesAndPositions.append({distance, i});
    }

    const qsizetype count = std::min<qsizetype>(distancesAndPositions.size(), limit);
    std::partial_sort(distancesAndPositions.begin(), distancesAndPositions.begin() + count,
                      distancesAndPositions.end());
    QList<User> closest;
    closest.reserve(count);
    for (qsizetype i = 0; i < count; ++i)
        closest.append(users[distancesAndPositions[i].second]);
    return closest;
}
