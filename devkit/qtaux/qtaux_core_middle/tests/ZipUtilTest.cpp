#include "ZipUtil.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

namespace {

// Written by another program: the directory "web/", "web\index.html" ("old"),
// "web/ä.txt" (100,000 times "a", compressed) and "web/index.html" ("<html>").
QByteArray sampleArchive() {
    return QByteArray::fromBase64(
        "UEsDBBQAAAAAAAAAIQAAAAAAAAAAAAAAAAAEAAAAd2ViL1BLAwQUAAAAAAAAACEA5dRdPwMAAAADAAAADgAAAHdlYlxpbmRleC5o"
        "dG1sb2xkUEsDBBQAAAgIAAAAIQCH+uIbcwAAAKCGAQAKAAAAd2ViL8OkLnR4dO3BMQEAAADCoKzrX8IaHkABAAAAAAAAAAAAAAAA"
        "AAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAA"
        "AAAAAAAAAArwZQSwMEFAAAAAAAAAAhAEEMQ8cGAAAABgAAAA4AAAB3ZWIvaW5kZXguaHRtbDxodG1sPlBLAQIUAxQAAAAAAAAAIQ"
        "AA"
        "AAAAAAAAAAAAAAAEAAAAAAAAAAAAAACAAQAAAAB3ZWIvUEsBAhQDFAAAAAAAAAAhAOXUXT8DAAAAAwAAAA4AAAAAAAAAAAAAAIAB"
        "IgAAAHdlYlxpbmRleC5odG1sUEsBAhQDFAAACAgAAAAhAIf64htzAAAAoIYBAAoAAAAAAAAAAAAAAIABUQAAAHdlYi/DpC50eHRQ"
        "SwECFAMUAAAAAAAAACEAQQxDxwYAAAAGAAAADgAAAAAAAAAAAAAAgAHsAAAAd2ViL2luZGV4Lmh0bWxQSwUGAAAAAAQABADiAAAA"
        "HgEAAAAA"_ba);
}

} // namespace

class ZipUtilTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void extractsEveryFile() {
        QMap<QString, QByteArray> files{{u"before"_s, "x"_ba}};
        QVERIFY(ZipUtil::extractToMemory(sampleArchive(), &files));
        const QMap<QString, QByteArray> expected{{u"web/index.html"_s, "<html>"_ba},
                                                 {u"web/ä.txt"_s, QByteArray(100'000, 'a')}};
        QCOMPARE(files, expected);
    }

    void refusesDamage() {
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
            QCOMPARE(files.keys(), QStringList(u"before"_s));
            QVERIFY(log.take().join(u'\n').startsWith(QLatin1StringView(text)));
        }
    }
};

REGISTER_TEST(ZipUtilTest)

#include "ZipUtilTest.moc"
