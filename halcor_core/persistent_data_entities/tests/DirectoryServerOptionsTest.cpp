/*
 * Checks that directory server options and their field mapping survive the way to bytes and back,
 * print as expected and fail as a whole on incomplete input. The bytes are built by hand with
 * ArgList, whose append order is the stored order, so a changed field order shows up here. A
 * LogCapture opened before a call collects what that call logs.
 */
#include "DirectoryServerOptions.h"
#include "ArgList.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

namespace {

// The mapping without a single attribute name; its keys are printed even so, which lets a test see
// that missing keys were filled in.
const auto emptyMapping = u"QString DirectoryFieldMapping[Title=, FirstName=, MiddleName=, LastName=, "
                          "Nickname=, DateOfBirth=, JobTitle=, JobDepartment=, JobDescription=, "
                          "PhoneNumbers=, EmailAddresses=, SocialProfileUrls=, PostalAddresses=, "
                          "UserAvatar=]"_s;

} // namespace

class DirectoryServerOptionsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // The interval of 3600000 ms is one hour. Of the password only the size is printed.
    void defaultValue() {
        QCOMPARE(
            DirectoryServerOptions::defaultValue().toString(),
            u"QString DirectoryServerOptions[m_isDirectoryServerEnabled=false, "
            "m_hostPort=QString HostPort[m_host=, m_port=636], m_isSslEnabled=true, m_adminDn=, "
            "m_adminPassword.size()=0, m_baseDnForUserAuth=, m_attrNameForUserAuth=, "
            "m_isUserSyncEnabled=true, m_userSyncIntervalInMillis=3600000, "
            "m_fieldMapping=QString DirectoryFieldMapping[Title=, FirstName=givenName, MiddleName=initials, "
            "LastName=sn, Nickname=displayName, DateOfBirth=, JobTitle=title, JobDepartment=department, "
            "JobDescription=, PhoneNumbers=telephoneNumber, EmailAddresses=mail, SocialProfileUrls=, "
            "PostalAddresses=streetAddress, UserAvatar=thumbnailPhoto]]"_s);
    }

    void writesAndReadsEveryField() {
        ArgList mapping;
        for (const UserPropertyKey& key : UserPropertyKey::all()) {
            // Keys outside the mapping have to be skipped, or the bytes would differ from what
            // toByteArray writes.
            if (!DirectoryFieldMapping::userPropertyKeys().contains(key))
                continue;
            mapping.appendInt16(qint16(key.value()));
            // One key gets a name and the others an empty string, so the round trip also covers
            // empty names.
            mapping.appendString(key == UserPropertyKey::LastName ? u"sn"_s : QString());
        }
        ArgList args;
        args.appendBool(true);
        args.appendString(u"ldap.example"_s);
        // 50636 is above 32767, so a port read as a signed 16-bit number would come out wrong.
        args.appendUInt16(50636);
        args.appendBool(false);
        for (const QString& text : {u"admin"_s, u"secret"_s, u"base"_s, u"uid"_s})
            args.appendString(text);
        args.appendBool(true);
        args.appendInt64(60000);
        args.appendByteArray(mapping.data());

        const auto options = DirectoryServerOptions::fromByteArray(args.data());
        QCOMPARE(options.toByteArray(), args.data());
        QCOMPARE(options.hostPort().toHostPortString(), u"ldap.example:50636"_s);
        QCOMPARE(options.adminDn(), u"admin"_s);
        QCOMPARE(options.adminPassword(), u"secret"_s);
        QCOMPARE(options.baseDnForUserAuth(), u"base"_s);
        QCOMPARE(options.attrNameForUserAuth(), u"uid"_s);
        QCOMPARE(options.userSyncIntervalInMillis(), 60000);
        QCOMPARE(options.fieldMapping().value(UserPropertyKey::LastName), u"sn"_s);
        QVERIFY(!options.toString().contains(u"secret"_s));
    }

    void unreadableOptions() {
        LogCapture log;
        // Empty bytes and null options stand for each other and log nothing.
        QVERIFY(DirectoryServerOptions::fromByteArray({}).isNull());
        QVERIFY(DirectoryServerOptions().toByteArray().isEmpty());
        QCOMPARE(log.take(), QStringList());
        ArgList args;
        // The flag at index 0 is there, but the host at index 1 is missing, so the result is null.
        args.appendBool(true);
        QVERIFY(DirectoryServerOptions::fromByteArray(args.data()).isNull());
        QCOMPARE(log.take(), QStringList(u"\"Cannot read QString by index 1\""_s));
    }

    void mappingWithoutSomeKeysIsCompleted() {
        ArgList args;
        args.appendInt16(UserPropertyKey::FirstName);
        args.appendString(u"name"_s);
        const auto mapping = DirectoryFieldMapping::fromByteArray(args.data());
        // replace changes its string in place, so it works on a copy of the shared constant.
        QCOMPARE(mapping.toString(), QString(emptyMapping).replace(u"FirstName="_s, u"FirstName=name"_s));

        // A key without its attribute name spoils everything read before it.
        args.appendInt16(UserPropertyKey::LastName);
        LogCapture log;
        QCOMPARE(DirectoryFieldMapping::fromByteArray(args.data()).toString(), emptyMapping);
        QCOMPARE(log.take(), QStringList(u"\"Cannot read QString by index 3\""_s));
    }
};

REGISTER_TEST(DirectoryServerOptionsTest)

#include "DirectoryServerOptionsTest.moc"
