/*
 * Checks small independent helpers for parsing, formatting, random data, statistics and rate
 * limits, mostly at the edges of their ranges. Parsers signal failure by a null object or by
 * returning false, and some log the rejected text as well. Tests that change global state, such as
 * the display language or the time zone, put it back through a scope guard, because a failed check
 * returns early.
 */
#include "Allowance.h"
#include "ByteArrayUtil.h"
#include "CallStats.h"
#include "HostPort.h"
#include "IpV4Address.h"
#include "LogCapture.h"
#include "RandomUtil.h"
#include "Scalars.h"
#include "StringUtil.h"
#include "TestRegistry.h"
#include "TimeRange.h"
#include "TimeUtil.h"
#include "Tr.h"
#include "Version.h"

using namespace Qt::StringLiterals;

class UtilitiesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void hostPort_data() {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("hostPort"); // empty: null
        QTest::addColumn<bool>("valid");
        QTest::newRow("plain") << u"example:8080"_s << u"example:8080"_s << true;
        QTest::newRow("blanks") << u" example : 8080 "_s << u"example:8080"_s << true;
        // The address has colons of its own, so the brackets decide where the host ends.
        QTest::newRow("IPv6") << u"[::1]:443"_s << u"[::1]:443"_s << true;
        // Port 0 can be parsed and printed, so the object is not null, but it is not valid either.
        QTest::newRow("port 0") << u"example:0"_s << u"example:0"_s << false;
        QTest::newRow("no colon") << u"example"_s << QString() << false;
        QTest::newRow("no host") << u" :80"_s << QString() << false;
        QTest::newRow("no port") << u"example:"_s << QString() << false;
        // 65535 is the largest port. Beyond it nothing is kept, not even the host.
        QTest::newRow("port too large") << u"example:65536"_s << QString() << false;
        QTest::newRow("negative port") << u"example:-1"_s << QString() << false;
    }
    void hostPort() {
        QFETCH(QString, text);
        QFETCH(QString, hostPort);
        const HostPort parsed = HostPort::fromHostPortString(text);
        QCOMPARE(parsed.isNull(), hostPort.isEmpty());
        // A null object still prints its empty host and port 0, which gives ":0".
        QCOMPARE(parsed.toHostPortString(), hostPort.isEmpty() ? u":0"_s : hostPort);
        QTEST(parsed.isValid(), "valid");
    }

    void hostPortDebugText() {
        QCOMPARE(HostPort().toString(), u"QString HostPort[Null]"_s);
        QCOMPARE(HostPort(u"a"_s, 1).toString(), u"QString HostPort[m_host=a, m_port=1]"_s);
    }

    void ipV4Address() {
        const IpV4Address address = IpV4Address::fromDotSeparatedString(u" 192.168.0.255 "_s);
        QVERIFY(!address.isNull());
        // The first number is the highest byte: 192, 168, 0 and 255 are c0, a8, 00 and ff.
        QCOMPARE(address.value(), 0xc0a800ffu);
        QCOMPARE(IpV4Address::toDotSeparatedString(address.value()), u"192.168.0.255"_s);
        // The last text has four parts, but an empty one does not count as 0.
        for (const QString& text : {u"1.2.3"_s, u"1.2.3.4.5"_s, u"1.2.3.256"_s, u"1.2.3.-4"_s, u"1..2.3"_s})
            QVERIFY2(IpV4Address::fromDotSeparatedString(text).isNull(), qPrintable(text));
    }

    void versions_data() {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("version"); // empty: invalid
        QTest::newRow("whole") << u"1.4.2.12345678"_s << u"1.4.2.12345678"_s;
        // Missing parts at the end count as 0, unlike an empty part between dots, which makes the
        // version invalid.
        QTest::newRow("short, with blanks") << u" 1 . 2"_s << u"1.2.0.0"_s;
        QTest::newRow("signed") << u"-1.0"_s << u"-1.0.0.0"_s;
        QTest::newRow("empty") << QString() << QString();
        QTest::newRow("empty part") << u"1..2"_s << QString();
        QTest::newRow("five parts") << u"1.2.3.4.5"_s << QString();
        QTest::newRow("no number") << u"1.x"_s << QString();
        // One more than the largest signed 32-bit number, 2147483647.
        QTest::newRow("beyond 32 bits") << u"2147483648"_s << QString();
    }
    void versions() {
        QFETCH(QString, text);
        QFETCH(QString, version);
        LogCapture log;
        const Version parsed = Version::fromString(text);
        QCOMPARE(parsed.isNull(), version.isEmpty());
        QCOMPARE(parsed.toMajorMinorPatchBuildString(), version.isEmpty() ? u"0.0.0.0"_s : version);
        // A rejected text is logged exactly once, and a valid one leaves the log empty.
        QCOMPARE(log.take(), version.isEmpty() ? QStringList(u"Invalid version format: \"%1\""_s.arg(text))
                                               : QStringList());
    }

    void translations() {
        const Tr both({{Tr::German, u"Ja"_s}, {Tr::English, u"Yes"_s}});
        QCOMPARE(both.text(), u"Yes"_s);
        // An empty text in the display language is a translation like others and does not fall
        // back to German.
        QCOMPARE(Tr({{Tr::German, u"Ja"_s}, {Tr::English, QString()}}).text(), QString());

        // The language is static and shared by all texts, so the existing object changes its
        // answer too.
        Tr::m_displayLanguage = Tr::German;
        const auto restore = qScopeGuard([] { Tr::m_displayLanguage = Tr::English; });
        QCOMPARE(both.text(), u"Ja"_s);
        // German is missing here, so the English text is used.
        QCOMPARE(Tr({{Tr::English, u"Yes"_s}}).text(), u"Yes"_s);
    }

    void texts() {
        // Each of the three kinds of line break counts once, "\r\n" included, and a break at the
        // end leaves an empty last line.
        QCOMPARE(StringUtil::splitTextToLines(u"a\r\nb\rc\n"_s),
                 QStringList({u"a"_s, u"b"_s, u"c"_s, u""_s}));
        // Tags turn into blanks and runs of white space shrink to one, so the tags and the line
        // break between the paragraphs give a single blank. The ends are not trimmed.
        QCOMPARE(StringUtil::htmlToPlainText(u"<p>Hello</p>\n<p>World</p>"_s), u" Hello World "_s);
    }

    void hexadecimal() {
        QByteArray bytes;
        QVERIFY(ByteArrayUtil::fromHex("0A1b"_ba, &bytes));
        QCOMPARE(bytes, "\x0a\x1b"_ba);
        LogCapture log;
        // An odd number of digits and a character that is no digit are both refused, and the
        // output keeps its old bytes.
        QVERIFY(!ByteArrayUtil::fromHex("abc"_ba, &bytes) && !ByteArrayUtil::fromHex("00zz"_ba, &bytes));
        QCOMPARE(bytes, "\x0a\x1b"_ba);
        QCOMPARE(log.take(),
                 QStringList({u"Wrong hexEncoded arg: \"abc\""_s, u"Wrong hexEncoded arg: \"00zz\""_s}));
        // Empty input is valid and clears the output.
        QVERIFY(ByteArrayUtil::fromHex(QByteArray(), &bytes) && bytes.isEmpty());
    }

    void randomness() {
        QCOMPARE(RandomUtil::randomByteArray(-1).size(), 0);
        QCOMPARE(RandomUtil::randomByteArray(21).size(), 21);
        // With 168 random bits, two equal results by chance are practically impossible.
        QVERIFY(RandomUtil::randomByteArray(21) != RandomUtil::randomByteArray(21));
        int hits = 0;
        for (int i = 0; i < 10000; ++i) {
            // The probabilities 0 and 1 must be exact and may not fail even once in all rounds.
            QVERIFY(!RandomUtil::randomDecision(0) && RandomUtil::randomDecision(1));
            hits += RandomUtil::randomDecision(0.25);
        }
        // The expected count is 2500 with a standard deviation of about 43.
        QVERIFY(hits > 2000 && hits < 3000); // more than ten standard deviations
    }

    void numbersFromTexts() {
        qint64 number = 5;
        quint16 word = 5;
        quint8 byte = 5;
        // Values outside the range of the target type are refused, not wrapped: 256 would become 0
        // in a byte. The target keeps its old value on failure.
        QVERIFY(!Scalars::fromString(u"256"_s, &byte) && !Scalars::fromString(u"-1"_s, &byte) && byte == 5);
        QVERIFY(!Scalars::fromString(u"65536"_s, &word) && !Scalars::fromString(u"-1"_s, &word) && word == 5);
        QVERIFY(!Scalars::fromString(u"9223372036854775808"_s, &number) && number == 5);
        QVERIFY(Scalars::fromString(u"255"_s, &byte) && byte == 255);
        // The third argument is the base.
        QVERIFY(Scalars::fromString(u"ffff"_s, &word, 16) && word == 65535);
        QVERIFY(Scalars::fromString(u"-9223372036854775808"_s, &number) && number == INT64_MIN);
    }

    void uptimes_data() {
        QTest::addColumn<qint64>("millis");
        QTest::addColumn<QString>("text");
        QTest::newRow("zero") << qint64(0) << QString();
        // One of each unit: 86400000 + 3600000 + 60000 + 1000 + 1.
        QTest::newRow("every unit") << qint64(90'061'001) << u"1d:1h:1m:1s:1z"_s;
        // Units above the largest one in use are dropped, but those below it are printed even if
        // they are 0. For zero millis no unit is left, hence the empty text above.
        QTest::newRow("inner zeros") << qint64(3'600'000) << u"1h:0m:0s:0z"_s;
        // The sign stands once in front and applies to all units.
        QTest::newRow("negative") << qint64(-1'500) << u"-1s:500z"_s;
        // Its positive counterpart does not fit into qint64, so simply negating the number first
        // would overflow.
        QTest::newRow("smallest") << std::numeric_limits<qint64>::min()
                                  << u"-106751991167d:7h:12m:55s:808z"_s;
    }
    void uptimes() {
        QFETCH(qint64, millis);
        QTEST(TimeUtil::formatUptime(millis), "text");
    }

    void timeRangesPrintInUtc() {
        const QByteArray timeZone = qgetenv("TZ");
        // Tokyo is nine hours ahead of UTC, so a text in local time would show 09:00:00 and fail.
        qputenv("TZ", "Asia/Tokyo");
        // A null value means that the variable was not set, which differs from an empty one, so it
        // is removed again and not set to an empty text.
        const auto restore =
            qScopeGuard([&] { timeZone.isNull() ? qunsetenv("TZ") : qputenv("TZ", timeZone); });
        QCOMPARE(TimeRange(0, 1000).toString(), u"Jan 1, 1970 00:00:00 - Jan 1, 1970 00:00:01"_s);
    }

    void callStatistics() {
        CallStats stats;
        stats.onCallFinished(7, 1'500'000);
        // The longest single call belongs to 8, but the two calls of 7 add up to 2100000 ns, so 7
        // must come first.
        stats.onCallFinished(8, 2'000'000);
        stats.onCallFinished(7, 600'000);
        const QList<CallCounter> counters = stats.callCountersSortedBySummaryElapsed();
        QCOMPARE(counters.size(), 2);
        QCOMPARE(counters[0].id(), 7);
        QCOMPARE(counters[0].callCount(), 2);
        QCOMPARE(counters[0].summaryNanosecsElapsed(), 2'100'000);
        // 2.1 ms are cut to whole milliseconds.
        QCOMPARE(counters[0].summaryMillisecsElapsed(), 2);
        stats.clear();
        QVERIFY(stats.callCountersSortedBySummaryElapsed().isEmpty());
    }

    void anAllowanceIsUsedUpAndComesBack() {
        using namespace std::chrono_literals;
        Allowance<int> allowance(3, 1h);
        // take() changes the count, so the order within these conditions matters: two takes leave
        // one of three, and the third uses the allowance up.
        QVERIFY(allowance.take(1) && allowance.take(1) && !allowance.isUsedUp(1));
        QVERIFY(allowance.take(1) && allowance.isUsedUp(1) && !allowance.take(1));
        // Each key has its own count, so using up 1 does not affect 2.
        QVERIFY(!allowance.isUsedUp(2) && allowance.take(2));

        Allowance<int> shortOne(2, 20ms);
        QVERIFY(shortOne.take(1) && shortOne.take(1));
        // Retries in the event loop until the 20 ms have given something back. A fixed wait would
        // be less reliable on a busy machine.
        QVERIFY(QTest::qWaitFor([&shortOne] { return shortOne.take(1); }));
    }
};

REGISTER_TEST(UtilitiesTest)

#include "UtilitiesTest.moc"
