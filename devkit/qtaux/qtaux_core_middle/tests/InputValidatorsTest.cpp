/*
 * Feeds the validators with good and bad input and checks the whole result: cleaned text, message,
 * validity and colour. Host names, port numbers and user names share one table, since they are
 * called through the common base class. Passwords have their own, because a valid one also carries
 * a message. Expected messages are English, so the test that switches the language must switch it
 * back.
 */
#include "EmailAddressInputValidator.h"
#include "HostNameInputValidator.h"
#include "PasswordInputValidator.h"
#include "PortNumberInputValidator.h"
#include "TestRegistry.h"
#include "Tr.h"
#include "UserNameInputValidator.h"

using namespace Qt::StringLiterals;

class InputValidatorsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void emailAddresses() {
        const EmailAddressInputValidator validator(nullptr);
        for (const QString& address : {u"a.b+c_d@mail-2.example.de"_s, QString(300, u'a') + u"@b.example"_s})
            QVERIFY2(validator.validate(address).isValid(), qPrintable(address));
        // Each text breaks one thing: nothing typed, a double dot, a top level of one letter, a
        // dash at either end of a label, no dot in the domain, and a final line break. The last
        // matters because "$" in a regular expression also matches just before such a break.
        for (const QString& text :
             {u""_s, u"a..b@c.de"_s, u"a@b.c"_s, u"a@-b.de"_s, u"a@b-.de"_s, u"a@example"_s, u"a@b.de\n"_s}) {
            const InputValidationResult result = validator.validate(text);
            QVERIFY2(!result.isValid(), qPrintable(text));
            QCOMPARE(result.message(), u"Invalid email address format"_s);
        }
    }

    void normalisedTexts_data() {
        // Static because the rows keep only the addresses of the validators, and the test function
        // uses them after this one has returned.
        static const HostNameInputValidator hostName(nullptr);
        static const PortNumberInputValidator port(nullptr);
        static const UserNameInputValidator userName(nullptr);
        const QString badHostCharacter = u"Use only letters, numbers, dashes and dots in the host name"_s;
        const QString dots = u"Multiple consecutive dots are not allowed in the host name"_s;
        const QString leadingDot = u"Dots at the beginning of the host name are not allowed"_s;
        const QString portRange = u"The port number must be between 1 and 65535"_s;
        const QString ascii = u"Use ASCII printable characters only"_s;

        QTest::addColumn<const AbstractInputValidator*>("validator");
        QTest::addColumn<QString>("input");
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("message");
        const auto add = [](const AbstractInputValidator& validator, const QString& input,
                            const QString& text, const QString& message) {
            QTest::addRow("%s", qPrintable(input)) << &validator << input << text << message;
        };
        // Capitals become small letters, while a colon and port number stay as they are.
        add(hostName, u"Mail-1.Example.DE:80"_s, u"mail-1.example.de:80"_s, QString());
        // Colons on their own pass too, which lets IPv6 addresses through.
        add(hostName, u"::1"_s, u"::1"_s, QString());
        // Letters are not limited to Latin ones, and lowering the case works for Cyrillic as well.
        add(hostName, u"ПОЧТА.example"_s, u"почта.example"_s, QString());
        // The double dot is merged but the leading one stays. Of the two broken rules, only the
        // double dot is reported.
        add(hostName, u".a..b"_s, u".a.b"_s, dots);
        add(hostName, u"."_s, u"."_s, leadingDot);
        add(hostName, u"a."_s, u"a."_s, u"Dots at the end of the host name are not allowed"_s);
        // Both repairs are made, space removed and dots merged, but only the character rule is
        // reported.
        add(hostName, u"a b..c"_s, u"ab.c"_s, badHostCharacter);
        add(port, u"65535"_s, u"65535"_s, QString());
        add(port, u"0"_s, u"0"_s, portRange);
        // Five digits pass the length rule, so this reaches the range check; the six digits of
        // 123456 below do not.
        add(port, u"65536"_s, u"65536"_s, portRange);
        // The cleaned text would be a good port number, yet the result is invalid because the
        // input had to be changed.
        add(port, u"-8a"_s, u"8"_s, u"Use numbers only"_s);
        add(port, u"123456"_s, u"123456"_s, u"Must be max 5 characters long"_s);
        add(port, QString(), QString(), u"Must be at least 1 characters"_s);
        add(userName, u"Carol_7"_s, u"carol_7"_s, QString());
        add(userName, u"Carol 7"_s, u"carol7"_s, ascii);
        add(userName, u"André"_s, u"andr"_s, ascii);
    }

    void normalisedTexts() {
        QFETCH(const AbstractInputValidator*, validator);
        QFETCH(QString, input);
        QFETCH(QString, text);
        QFETCH(QString, message);
        const InputValidationResult result = validator->validate(input);
        QCOMPARE(result.text(), text);
        QCOMPARE(result.message(), message);
        // In this table a message means refusal. That does not hold for passwords, where accepted
        // ones are told their strength.
        QCOMPARE(result.isValid(), message.isEmpty());
        QCOMPARE(result.colorName(), u"#ff0000"_s);
    }

    void passwords() {
        const PasswordInputValidator validator(PasswordInputValidator::Full, nullptr);
        // Accepted passwords get a grade and its colour, refused ones a reason and red. The row of
        // 30 bits has six punctuation characters; ASCII has 32 of them, which makes five bits
        // each. The rows with 128 and 129 characters lie on both sides of the length limit.
        const std::tuple<QString, bool, QString, QString> cases[] = {
            {u"aaaa"_s, true, u"Strength: Very weak"_s, u"#ff8000"_s},
            {u"\"!$%&/"_s, true, u"Strength: Weak"_s, u"#ffb000"_s}, // exactly 30 bits
            {u"abcdeffg"_s, true, u"Strength: Weak"_s, u"#ffb000"_s},
            {u"abcde12345"_s, true, u"Strength: Moderate"_s, u"#d8d800"_s},
            {u"abcdefghijklmn"_s, true, u"Strength: Strong"_s, u"#a8f000"_s},
            {u"abcABC123!$%"_s, true, u"Strength: Very strong"_s, u"#00e000"_s},
            {QString(64, u'a') + QString(64, u'b'), true, u"Strength: Very weak"_s, u"#ff8000"_s},
            {u"abc def"_s, false, u"Use Latin letters, numbers, and special characters"_s, u"#ff0000"_s},
            {u"äöü"_s, false, u"Use Latin letters, numbers, and special characters"_s, u"#ff0000"_s},
            {QString(129, u'a'), false, u"Must be max 128 characters long"_s, u"#ff0000"_s},
        };
        for (const auto& [password, isValid, message, colorName] : cases) {
            const InputValidationResult result = validator.validate(password);
            QCOMPARE(result.message(), message);
            QCOMPARE(result.isValid(), isValid);
            QCOMPARE(result.colorName(), colorName);
            // A password comes back exactly as typed, even when refused, whereas user names are
            // lowered and stripped.
            QCOMPARE(result.text(), password);
        }

        // Without the full check, spaces and umlauts pass and no strength is shown, but an empty
        // password is still refused.
        const PasswordInputValidator lenient(PasswordInputValidator::LengthOnly, nullptr);
        QVERIFY(lenient.validate(QString(128, u' ')).isValid());
        QVERIFY(lenient.validate(u"ä b"_s).message().isEmpty());
        QVERIFY(!lenient.validate(QString()).isValid());
    }

    void speaksTheDisplayLanguage() {
        QCOMPARE(PortNumberInputValidator(nullptr).requirements(),
                 u"Field must be between 1 and 5 characters long"_s);
        // The language is shared by the whole program. The guard is set before the change, so
        // English returns even when a comparison fails and leaves the function early.
        const auto restore = qScopeGuard([] { Tr::m_displayLanguage = Tr::English; });
        Tr::m_displayLanguage = Tr::German;
        // Label and grade must both be translated.
        QCOMPARE(PasswordInputValidator(PasswordInputValidator::Full, nullptr).validate(u"a"_s).message(),
                 u"Stärke: Sehr schwach"_s);
        QVERIFY(UserNameInputValidator(nullptr).requirements().contains(u"1 bis 128 Zeichen"_s));
    }
};

REGISTER_TEST(InputValidatorsTest)

#include "InputValidatorsTest.moc"
