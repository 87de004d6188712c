/*
 * Checks the text that mails become, with their headers, encodings and dates, then the parsing of
 * server reply lines, and the backup that keeps waiting mails in a file. linesOf() makes mails
 * comparable by replacing the date and the boundary, so expected text can be written out in full
 * and restored mails can be held against their originals. The slot ending in _data supplies the
 * rows for the test it is named after.
 */
#include "MailText.h"
#include "LogCapture.h"
#include "MailMessageQueueBackupper.h"
#include "SmtpLine.h"
#include "TestRegistry.h"

#include <QFile>
#include <QTemporaryDir>
#include <QTest>
#include <QTimeZone>

using namespace Qt::StringLiterals;
using namespace email_kit_impl;

namespace {

// The mail with its date and its boundary replaced by fixed words.
QStringList linesOf(const EmailMessage& message) {
    // 32 hex digits in a row are taken for the boundary, in the header as well as in the separator
    // lines.
    static const QRegularExpression date(u"Date: .*"_s), boundary(u"[0-9a-f]{32}"_s);
    // Only CRLF splits, so a bare LF from a body stays visible inside its line.
    QStringList lines = QString::fromUtf8(MailText::create(message)).split(u"\r\n"_s);
    return lines.replaceInStrings(date, u"DATE"_s).replaceInStrings(boundary, u"BOUNDARY"_s);
}

} // namespace

class MailTextTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // The name and the subject contain %1 and %2, which must come through unchanged and not be
    // filled in like placeholders. Body lines that begin with a dot get another one, as SMTP asks,
    // so that a lone dot does not end the mail early: "." becomes ".." and ".hidden" becomes
    // "..hidden", even after a bare LF.
    void composesAMail() {
        const EmailMessage message{
            .from = {u"a@example.org"_s, u"Ü %1"_s},
            .recipients = {{u"b@example.org"_s, QString()}, {u"c@example.org"_s, u"C"_s}},
            .subject = u"%2"_s,
            .body = u".\r\n..\n.hidden"_s};
        // The backslash in the empty encoded name keeps its two question marks and equals sign
        // from forming a trigraph.
        QCOMPARE(
            linesOf(message),
            QStringList({u"From: =?UTF-8?B?w5wgJTE=?= <a@example.org>"_s,
                         u"To: =?UTF-8?B?\?= <b@example.org>, =?UTF-8?B?Qw==?= <c@example.org>"_s, u"DATE"_s,
                         u"Subject: =?UTF-8?B?JTI=?="_s, u"MIME-Version: 1.0"_s,
                         u"Content-Type: text/plain; charset=UTF-8"_s, u"Content-Transfer-Encoding: 8bit"_s,
                         QString(), u".."_s, u"...\n..hidden"_s, QString()}));
    }

    // A hundred bytes give 136 base64 characters, wrapped at 76: one full line and one of 60, of
    // which two are padding. The empty attachment in the middle is left out, and the last one,
    // which has no type, becomes application/octet-stream.
    void attachesFiles() {
        const EmailMessage message{
            .body = u"Look!"_s,
            .contentType = EmailMessage::Html,
            .attachments = {{QByteArray(100, '\0'), u"f"_s, u"image/png"_s}, {}, {"x", u"g"_s}}};
        // Skips From, To, Date, Subject and MIME-Version.
        QCOMPARE(linesOf(message).sliced(5),
                 QStringList({u"Content-Type: multipart/mixed; boundary=BOUNDARY"_s,
                              u"Content-Transfer-Encoding: 8bit"_s,
                              QString(),
                              u"--BOUNDARY"_s,
                              u"Content-Disposition: inline"_s,
                              u"Content-Type: text/html; charset=UTF-8"_s,
                              u"Content-Transfer-Encoding: 8bit"_s,
                              QString(),
                              u"Look!"_s,
                              u"--BOUNDARY"_s,
                              u"Content-Disposition: attachment; filename=\"=?UTF-8?B?Zg==?=\""_s,
                              u"Content-Type: image/png"_s,
                              u"Content-Transfer-Encoding: base64"_s,
                              QString(),
                              QString(76, u'A'),
                              QString(58, u'A') + u"=="_s,
                              u"--BOUNDARY"_s,
                              u"Content-Disposition: attachment; filename=\"=?UTF-8?B?Zw==?=\""_s,
                              u"Content-Type: application/octet-stream"_s,
                              u"Content-Transfer-Encoding: base64"_s,
                              QString(),
                              u"eA=="_s,
                              u"--BOUNDARY--"_s,
                              QString()}));
    }

    void writesDatesWithTheirZone() {
        const auto date = [](int offset) {
            return MailText::toDate(QDateTime(QDate(2026, 3, 1), QTime(9, 5), QTimeZone(offset)));
        };
        QCOMPARE(date(3600), u"Sun, 1 Mar 2026 09:05:00 +0100"_s);
        QCOMPARE(date(0), u"Sun, 1 Mar 2026 09:05:00 +0000"_s);
        // -19800 seconds are five and a half hours west: one sign in front, then hours and minutes
        // without their own.
        QCOMPARE(date(-19'800), u"Sun, 1 Mar 2026 09:05:00 -0530"_s);
    }

    // The expected text has the form that readsReplyLines() builds: "last" if no further line
    // follows, the code, then the first word and the rest in quotes.
    void readsReplyLines_data() {
        QTest::addColumn<QByteArray>("line");
        QTest::addColumn<QString>("read"); // empty when it is no reply
        QTest::newRow("last") << QByteArray("250 OK") << u"last 250 'OK' ''"_s;
        QTest::newRow("one of several")
            << QByteArray("250-AUTH LOGIN PLAIN") << u"250 'AUTH' 'LOGIN PLAIN'"_s;
        QTest::newRow("code alone") << QByteArray("250") << u"last 250 '' ''"_s;
        QTest::newRow("blank only") << QByteArray("250 ") << u"last 250 '' ''"_s;
        // None of these is a reply: nothing after the hyphen, a tab as separator, codes just
        // outside 200 to 599, too few characters, a letter in the code.
        for (const char* line : {"250-", "250\tOK", "199 OK", "600 OK", "25", "", "2x0 OK"})
            QTest::newRow(line) << QByteArray(line) << QString();
    }

    void readsReplyLines() {
        QFETCH(QByteArray, line);
        // The line end is added because SmtpSocket passes lines on as readLine() returns them,
        // with theirs.
        const auto read = SmtpLine::fromByteArray(line + "\r\n");
        const QString text = read ? u"%1%2 '%3' '%4'"_s.arg(read->isLast ? u"last "_s : QString())
                                        .arg(read->code)
                                        .arg(read->firstWord, read->rest)
                                  : QString();
        QTEST(text, "read");
    }

    // One full and one empty mail go through the file and come back in order. Restoring removes
    // the file, so the same mails are not handed out twice. A file that cannot be understood
    // yields no mails but stays on the disk.
    void keepsMailsForTheNextClient() {
        const LogCapture log;
        const QTemporaryDir directory;
        const QString identifier = directory.filePath(u"client"_s);
        const QString path = identifier + ".mail.backup"_L1;
        const EmailMessage message{.from = {u"a"_s, u"A"_s},
                                   .recipients = {{u"b"_s, u"B"_s}, {u"c"_s, u"C"_s}},
                                   .subject = u"S"_s,
                                   .body = u"B"_s,
                                   .contentType = EmailMessage::Html,
                                   .attachments = {{"data"_ba, u"f"_s, u"t"_s}}};
        MailMessageQueueBackupper::backup(identifier, {message, EmailMessage()});
        const QList<EmailMessage> restored = MailMessageQueueBackupper::restore(identifier);
        QCOMPARE(restored.size(), 2);
        QCOMPARE(linesOf(restored[0]), linesOf(message));
        QCOMPARE(linesOf(restored[1]), linesOf(EmailMessage()));
        QVERIFY(!QFile::exists(path));

        QFile broken(path);
        QVERIFY(broken.open(QIODevice::WriteOnly) && broken.write("broken") > 0);
        // Closed first, so that the bytes are in the file when restore() reads it.
        broken.close();
        QCOMPARE(MailMessageQueueBackupper::restore(identifier).size(), 0);
        QVERIFY(broken.exists());
    }
};

REGISTER_TEST(MailTextTest)
#include "MailTextTest.moc"
