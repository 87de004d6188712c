/*
 * Checks the user search: the phrase is trimmed and compared without regard to case, matches
 * nearer the start of a name come first, and the limit cuts the sorted result. Each data row runs
 * against the same four users.
 */
#include "UserSearchFilter.h"

#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class UserSearchFilterTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void findsTheClosest_data() {
        QTest::addColumn<QString>("phrase");
        QTest::addColumn<int>("limit");
        QTest::addColumn<QStringList>("found");
        // The last one matches only by its nickname, "Annabel".
        QTest::newRow("by position") << u" ANN "_s << 10 << QStringList{u"anna"_s, u"mia"_s, u"johanna"_s};
        QTest::newRow("limited") << u"ann"_s << 1 << QStringList{u"anna"_s};
        QTest::newRow("display name only") << u"abel"_s << 10 << QStringList{u"mia"_s};
        QTest::newRow("nobody") << u"x"_s << 10 << QStringList();
        // A blank phrase finds nobody, although an empty string is contained in every name.
        QTest::newRow("blank phrase") << u"  "_s << 10 << QStringList();
        QTest::newRow("no room") << u"ann"_s << 0 << QStringList();
        QTest::newRow("negative limit") << u"ann"_s << -1 << QStringList();
    }

    void findsTheClosest() {
        QFETCH(QString, phrase);
        QFETCH(int, limit);
        UserProperties annabel;
        annabel.setNickname(u"Annabel"_s);
        QList<User> users;
        // The list starts with johanna, the weakest match for "ann", so returning users in input
        // order would fail.
        for (const auto& [name, properties] : {std::pair(u"johanna"_s, UserProperties()),
                                               {u"anna"_s, UserProperties()},
                                               {u"bob"_s, UserProperties()},
                                               {u"mia"_s, annabel}})
            users.append(User(users.size(), name, QString(), UserStatus::Active, false, properties, 0, 0));

        QStringList found;
        for (const User& user : UserSearchFilter::filteredAndSortedBySearchPhrase(users, phrase, limit))
            found.append(user.userName());
        QTEST(found, "found");
    }
};

REGISTER_TEST(UserSearchFilterTest)

#include "UserSearchFilterTest.moc"
