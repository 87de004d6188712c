#pragma once

#include "User.h"

// Finds users by a part of their user name or display name.
class UserSearchFilter {
public:
    // Where the phrase first stands in the user name, else in the display name; -1 if in neither.
    static int distance(const User& user, const QString& searchPhrase);

    // The closest first, at most limit of them.
    static QList<User> filteredAndSortedBySearchPhrase(const QList<User>& users, const QString& searchPhrase,
                                                       int limit);
};
