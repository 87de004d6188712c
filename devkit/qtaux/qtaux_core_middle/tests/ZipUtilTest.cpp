/*
 * Unpacks archives held in memory into a map from path to content. One fixed archive covers the
 * special cases of names and compression, and damaged input checks that a failure is logged and
 * leaves the caller's map as it was.
 */
#include "ZipUtil.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

namespace {

// Written by another program: the directory "web/", "web\index.html" ("old"),
// "web/ä.txt" (1,000 times "a", compressed) and "web/index.html" ("<html>").
QByteArray sampleArchive() {
    return QByteArray::fromBase64(
        "UEsDBBQAAAAAAAAAIQAAAAAAAAAAAAAAAAAEAAAAd2ViL1BLAwQUAAAAAAAAACEA5dRdPwMAAAADAAAADgAAAHdlYlxp"
        "bmRleC5odG1sb2xkUEsDBBQAAAgIAAAAIQAD2jiaCwAAAOgDAAAKAAAAd2ViL8OkLnR4dEtMHAWjYBQMdwAAUEsDBBQA"
        "AAAAAAAAIQBBDEPHBgAAAAYAAAAOAAAAd2ViL2luZGV4Lmh0bWw8aHRtbD5QSwECFAMUAAAAAAAAACEAAAAAAAAAAAAA"
        "AAAABAAAAAAAAAAAAAAAgAEAAAAAd2ViL1BLAQIUAxQAAAAAAAAAIQDl1F0/AwAAAAMAAAAOAAAAAAAAAAAAAACAASIA"
        "AAB3ZWJcaW5kZXguaHRtbFBLAQIUAxQAAAgIAAAAIQAD2jiaCwAAAOgDAAAKAAAAAAAAAAAAAACAAVEAAAB3ZWIvw6Qu"
        "dHh0UEsBAhQDFAAAAAAAAAAhAEEMQ8cGAAAABgAAAA4AAAAAAAAAAAAAAIABhAAAAHdlYi9pbmRleC5odG1sUEsFBgAA"
        "AAAEAAQA4gAAALYAAAAAAA=="_ba);
}

} // namespace

class ZipUtilTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void extractsEveryFile() {
        // The earlier entry must be gone afterwards: a success replaces the map and does not add
        // to it.
        QMap<QString, QByteArray> files{{u"before"_s, "x"_ba}};
        QVERIFY(ZipUtil::extractToMemory(sampleArchive(), &files));
        // Four entries become two files. The directory gives none, and the backslash in
        // "web\index.html" turns into a slash, so that name meets "web/index.html" and the later
        // content "<html>" wins over "old".
        const QMap<QString, QByteArray> expected{{u"web/index.html"_s, "<html>"_ba},
                                                 {u"web/ä.txt"_s, QByteArray(1000, 'a')}};
        QCOMPARE(files, expected);
    }

    void refusesDamage() {
        // In the last case one letter changes in a file that is stored uncompressed. The length
        // stays the same, so the archive still opens and only the file's checksum no longer fits.
        const std::pair<QByteArray, const char*> cases[] = {
            {QByteArray(), "Failed to open ZIP from memory"},
            {"no archive at all, only text"_ba, "Cannot open zip archive:"},
            {sampleArchive().replace("<html>", "<htmL>"),
             "Cannot extract from zip archive: \"web/index.html\""},
        };
        for (const auto& [archive, text] : cases) {
            LogCapture log;
            QMap<QString, QByteArray> files{{u"before"_s, "x"_ba}};
            QVERIFY(!ZipUtil::extractToMemory(archive, &files));
            // The damaged file is the last in the archive, so the files unpacked before it must
            // not reach the map either.
            QCOMPARE(files.keys(), QStringList(u"before"_s));
            QVERIFY(log.take().join(u'\n').startsWith(QLatin1StringView(text)));
        }
    }
};

REGISTER_TEST(ZipUtilTest)

#include "ZipUtilTest.moc"
