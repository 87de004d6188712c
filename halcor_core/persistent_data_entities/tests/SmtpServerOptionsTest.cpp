/*
 * Checks the settings for the mail server: their stored form, their text, their handling of null
 * and the rule that decides whether mail can be sent with them. The stored form is a list of eight
 * values without names, so the order in which the first test appends them is the format itself.
 */
#include "SmtpServerOptions.h"
#include "ArgList.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class SmtpServerOptionsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void writesAndReadsEveryField() {
        ArgList args;
        args.appendString(u"smtp.example"_s);
        // This port lies above 32767, the largest signed 16-bit number, so it would come back as
        // -14949 if it were read as signed.
        args.appendUInt16(50587);
        for (const QString& text : {u"user"_s, u"secret"_s, u"from@mail.example"_s, u"Sender"_s})
            args.appendString(text);
        args.appendBool(true);
        args.appendBool(false);

        const auto options = SmtpServerOptions::fromByteArray(args.data());
        QCOMPARE(options.toByteArray(), args.data());
        QCOMPARE(options.password(), u"secret"_s);
        QCOMPARE(options.toString(),
                 u"QString SmtpServerOptions[m_smtpServerHost=smtp.example, m_smtpServerPort=50587, "
                 "m_userName=user, m_password.size()=6, m_senderEmail=from@mail.example, "
                 "m_senderDisplayName=Sender, m_useSmtpsProtocol=true, "
                 "m_isUnencryptedSmtpConnectionAllowed=false]"_s);
    }

    void nullAndUnreadableOptions() {
        LogCapture log;
        // Null options are written as ordinary empty values and come back as options that are not
        // null. Null therefore does not survive storing, and only empty input is read as null,
        // with a message.
        QVERIFY(!SmtpServerOptions::fromByteArray(SmtpServerOptions().toByteArray()).isNull());
        QCOMPARE(log.take(), QStringList());
        QVERIFY(SmtpServerOptions::fromByteArray({}).isNull());
        QCOMPARE(log.take(), QStringList(u"\"Cannot read QString by index 0\""_s));
    }

    void isValidForEmailing_data() {
        QTest::addColumn<SmtpServerOptions>("options");
        QTest::addColumn<bool>("isValid");
        // Sender name and both connection switches are fixed to empty and false. The row
        // "complete" thereby also shows that none of them is needed for valid options.
        const auto addRow = [](const char* name, bool isValid, const QString& host, quint16 port,
                               const QString& user, const QString& password, const QString& email) {
            QTest::newRow(name) << SmtpServerOptions(host, port, user, password, email, {}, false, false)
                                << isValid;
        };
        const QString host = u"smtp.example"_s;
        const QString email = u"a@b.example"_s;
        addRow("complete", true, host, 587, u"user"_s, u"any pässword"_s, email);
        // From here on each row spoils exactly one value of the complete options, so a failing row
        // names the check that is missing. The password "p" is enough, as only an empty one is
        // refused.
        addRow("no host", false, {}, 587, u"user"_s, u"p"_s, email);
        addRow("port 0", false, host, 0, u"user"_s, u"p"_s, email);
        addRow("no user", false, host, 587, {}, u"p"_s, email);
        addRow("no password", false, host, 587, u"user"_s, {}, email);
        addRow("no sender", false, host, 587, u"user"_s, u"p"_s, {});
    }

    void isValidForEmailing() {
        QFETCH(SmtpServerOptions, options);
        QTEST(options.isValidForEmailing(), "isValid");
    }
};

REGISTER_TEST(SmtpServerOptionsTest)

#include "SmtpServerOptionsTest.moc"
