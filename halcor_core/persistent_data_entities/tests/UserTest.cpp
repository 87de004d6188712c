/*
 * Checks users and what belongs to them: properties and their stored keys, display names, password
 * hashes, the clearing of details before a list goes to clients, status transitions and debug
 * texts. Two helpers supply the input: fullUserProperties() gives values that differ from the
 * defaults, and userWith() wraps properties in a fixed user with id 7. The literal keys and
 * numbers pin the stored format, so changing one here means that existing data would be read
 * differently.
 */
#include "UserList.h"
#include "UserPicture.h"
#include "UserPropertyKey.h"

#include "ArgMap.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

namespace {

// A property left at its default here could be lost in the byte form without the round trip
// noticing, so a new property belongs in this list as well.
UserProperties fullUserProperties() {
    UserProperties properties;
    properties.setTitle(u"Dr."_s);
    properties.setFirstName(u"Zoë"_s);
    properties.setMiddleName(u"M."_s);
    properties.setLastName(u"Kern"_s);
    properties.setNickname(u"zk"_s);
    properties.setDateOfBirth(QDate(1985, 2, 28));
    properties.setJobTitle(u"Lead"_s);
    properties.setJobDepartment(u"Lab"_s);
    properties.setJobDescription(u"Tests"_s);
    properties.setPhoneNumbers({u"1"_s, u"2"_s});
    properties.setEmailAddresses({u"z@example.org"_s, u"k@example.org"_s});
    properties.setSocialProfileUrls({u"https://example.org"_s});
    properties.setPostalAddresses({u"Main St"_s});
    properties.setPersonalGlobalPermissions(GlobalPermissions::allDenied());
    properties.setUserForcedToChangeItsPassword(true);
    properties.setUserFromDirectoryServer(true);
    return properties;
}

// The spaces around the user name are deliberate: the display name and debug text tests expect
// them to be kept.
User userWith(const UserProperties& properties) {
    return User(7, u" zoe "_s, User::passwordHash(u"secret"_s), UserStatus::Active, false, properties, 10,
                20);
}

} // namespace

class UserTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void propertiesSurviveTheirBytes() {
        for (const UserProperties& properties : {fullUserProperties(), UserProperties()})
            QCOMPARE(UserProperties::fromByteArray(properties.toByteArray()), properties);
        // Guards the comparisons above against an equality operator that calls everything equal.
        QVERIFY(!(fullUserProperties() == UserProperties()));
    }

    void propertyKeysAndTypes() {
        ArgMap map;
        QVERIFY(ArgMap::fromByteArray(fullUserProperties().toByteArray(), &map));
        QCOMPARE(map.getString(2, QString()), u"Zoë"_s);
        // The date is stored as its Julian day number; 28 February 1985 is day 2446125.
        QCOMPARE(map.getInt32(6, 0), 2446125);
        QCOMPARE(map.getStringList(11, QStringList()), QStringList({u"z@example.org"_s, u"k@example.org"_s}));
        QCOMPARE(map.getByteArray(14, QByteArray()), GlobalPermissions::allDenied().toByteArray());
        QCOMPARE(map.getBool(16, false), true);
        QVERIFY(ArgMap::fromByteArray(UserProperties().toByteArray(), &map));
        // An unset date is written as -1, not 0, since Julian day 0 is a valid QDate.
        QCOMPARE(map.getInt32(6, 0), -1);
    }

    void absentProperties() {
        QCOMPARE(UserProperties::fromByteArray("bad"_ba), UserProperties());
        UserProperties empty;
        // In an empty map the missing date reads as 0 and so becomes Julian day 0, unlike bytes
        // that are no map, which give plain defaults with an unset date.
        empty.setDateOfBirth(QDate::fromJulianDay(0));
        QCOMPARE(UserProperties::fromByteArray(QByteArray()), empty);
    }

    void displayName_data() {
        QTest::addColumn<QString>("nickname");
        QTest::addColumn<QString>("firstName");
        QTest::addColumn<QString>("lastName");
        QTest::addColumn<QString>("name");
        // The names are tried from nickname to first and last name to user name. Blank ones count
        // as missing and the others are trimmed, so a blank first name leaves "Kern" without a
        // leading space; the user name alone is returned untrimmed.
        QTest::newRow("nickname") << u" zk "_s << u"Zoe"_s << u"Kern"_s << u"zk"_s;
        QTest::newRow("full name") << u" "_s << u" Zoe "_s << u"Kern"_s << u"Zoe Kern"_s;
        QTest::newRow("last name") << QString() << u" "_s << u"Kern"_s << u"Kern"_s;
        QTest::newRow("user name as it is") << QString() << u" "_s << QString() << u" zoe "_s;
    }

    void displayName() {
        QFETCH(QString, nickname);
        QFETCH(QString, firstName);
        QFETCH(QString, lastName);
        UserProperties properties;
        properties.setNickname(nickname);
        properties.setFirstName(firstName);
        properties.setLastName(lastName);
        QTEST(userWith(properties).displayName(), "name");
    }

    void passwordHashIsStoredButNeverPrinted() {
        // The hash is SHA-1 in lower-case hex, here the well-known digest of "abc".
        QCOMPARE(User::passwordHash(u"abc"_s), u"a9d6c8324dd7c13bf798e82164c14c0bfe27f39f"_s);
        // userWith() sets a password hash, so the expected text also shows that toString() leaves
        // it out.
        QCOMPARE(
            userWith(UserProperties()).toString(),
            QString("QString User[m_userId=7, m_userName= zoe , m_status.name()=Active, m_isAdmin=false, "
                    "m_properties="_L1 +
                    UserProperties().toString() + ", m_createdUtcMillis=10, m_lastModifiedUtcMillis=20]"_L1));
        QVERIFY(fullUserProperties().toString().contains("m_phoneNumbers={1, 2}"_L1));
    }

    void clientsSeeOnlyTheirOwnDetails() {
        const User user = userWith(fullUserProperties());
        User other(8, u"other"_s, u"hash"_s, UserStatus::Suspended, true, fullUserProperties(), 1, 2);
        // The null user in the middle must still be null after both clearing calls.
        UserList list({user, User(), other});
        list.clearPasswordHashesForAllUsers();
        // User 7 is the exception and keeps its details; the password hashes are cleared for that
        // user as well.
        list.clearPersonalDetailsForAllUsers({7});

        QCOMPARE(list.users()[0].passwordHash(), QString());
        QCOMPARE(list.users()[0].properties(), fullUserProperties());
        QVERIFY(list.users()[1].isNull());

        // What remains of another user's properties: the permissions and the two flags stay, while
        // the two e-mail addresses shrink to a list with a single empty string.
        UserProperties rest;
        rest.setEmailAddresses({QString()});
        rest.setPersonalGlobalPermissions(GlobalPermissions::allDenied());
        rest.setUserForcedToChangeItsPassword(true);
        rest.setUserFromDirectoryServer(true);
        QCOMPARE(list.users()[2].properties(), rest);
        QCOMPARE(list.users()[2].userName(), u"other"_s);
        // The list works on its own copy, so the original user keeps its details.
        QCOMPARE(other.properties(), fullUserProperties());
    }

    void statusChanges() {
        using Status = UserStatus;
        // Gives one 0 or 1 for each target status, in the order of Status::all(), so a new status
        // lengthens every expected row.
        const auto allowed = [](Status::Value from) {
            QList<int> result;
            for (const Status& to : Status::all())
                result.append(Status(from).isTransitionAllowed(Status::Value(to.value())));
            return result;
        };
        QCOMPARE(allowed(Status::Active), QList<int>({0, 1, 1}));
        QCOMPARE(allowed(Status::Suspended), QList<int>({1, 0, 1}));
        QCOMPARE(allowed(Status::DeletionInProgress), QList<int>({0, 1, 0}));
    }

    void unknownNumbers() {
        LogCapture log;
        // An unknown status number becomes Suspended and not Active, so a damaged value does not
        // yield an active user.
        QCOMPARE(UserStatus::fromInt(3), UserStatus(UserStatus::Suspended));
        QCOMPARE(UserPropertyKey::fromInt(18), UserPropertyKey(UserPropertyKey::Undefined));
        QCOMPARE(log.take(), QStringList({u"Unexpected intValue: 3"_s, u"Unexpected intValue: 18"_s}));
    }

    // The debug text gives the length of the image, 1000, in place of its bytes.
    void picturesPrintTheirSize() {
        QCOMPARE(
            UserPicture(5, QByteArray(1000, 'x'), {}, 1, 2).toString(),
            u"QString UserPicture[m_userId=5, m_imageData.length()=1000, "
            "m_properties=QString UserPictureProperties[], m_createdUtcMillis=1, m_lastModifiedUtcMillis=2]"_s);
    }
};

REGISTER_TEST(UserTest)

#include "UserTest.moc"
