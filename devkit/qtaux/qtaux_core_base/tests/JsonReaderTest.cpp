/*
 * Checks how a path such as "a.b[3].c" is split into parts, and how the reader follows such paths
 * through a document and turns the values into texts and integers. Bad input does not throw: the
 * reader returns a null or zero value and collects an error text, so the tests compare both the
 * result and the list of errors. The data functions supply rows to the test of the same name.
 */
#include "JsonReader.h"
#include "JsonPathSplitter.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class JsonReaderTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void splitsPaths_data() {
        QTest::addColumn<QString>("path");
        QTest::addColumn<QStringList>("parts");
        QTest::addColumn<QString>("error"); // without the path behind it
        // The null error text tells splitsPaths() that no error is expected.
        const auto good = [](const QString& path, const QStringList& parts) {
            QTest::newRow(qPrintable(path)) << path << parts << QString();
        };
        const auto bad = [](const QString& path, const QString& error) {
            QTest::newRow(qPrintable(path)) << path << QStringList() << error;
        };
        // A blank path is valid and has no parts.
        good(u" "_s, {});
        good(u"a.b[3].c"_s, {u"a"_s, u"b"_s, u"3"_s, u"c"_s});
        // Indexes stay texts, so "007" keeps its zeros, and blanks around parts and brackets are
        // dropped.
        good(u"items [ 2 ] [007] .name"_s, {u"items"_s, u"2"_s, u"007"_s, u"name"_s});
        good(u"[1].id"_s, {u"1"_s, u"id"_s});
        bad(u"a..b"_s, u"Empty path part encountered: "_s);
        bad(u"a."_s, u"Empty path part encountered: "_s);
        bad(u"a1]"_s, u"Invalid path format, \"[\" expected: "_s);
        bad(u"a[-1]"_s, u"Positive integer expected: "_s);
        bad(u"a[]"_s, u"Positive integer expected: "_s);
        bad(u"a[1]b"_s, u"Invalid JSON key encountered: "_s);
        bad(u"1a"_s, u"Invalid JSON key encountered: "_s);
        // A dot before a bracket opens a part that then stays empty, which has its own message,
        // unlike the empty parts above.
        bad(u"a.[1]"_s, u"Empty path part before array index: "_s);
    }
    void splitsPaths() {
        QFETCH(QString, path);
        QFETCH(QString, error);
        // The old text must be overwritten on success too, so that a caller never sees an error
        // from an earlier call.
        QString errorText = u"old"_s;
        QTEST(JsonPathSplitter::split(path, &errorText), "parts");
        QCOMPARE(errorText, error.isNull() ? QString() : error + path);
    }

    void walks_data() {
        QTest::addColumn<QString>("path");
        QTest::addColumn<QJsonValue>("value");
        QTest::addColumn<QString>("error");
        const QJsonValue null;
        QTest::newRow("element") << u"a.b[1]"_s << QJsonValue(20) << QString();
        // The array has no such key: "length" yields its number of elements, here 3, and must end
        // the path.
        QTest::newRow("length") << u"a.b.length"_s << QJsonValue(3) << QString();
        // A missing last key is no error and gives Undefined. One step further, as in the next
        // row, there is nothing to step into, which is an error and gives null.
        QTest::newRow("missing") << u"a.c"_s << QJsonValue(QJsonValue::Undefined) << QString();
        QTest::newRow("below missing") << u"a.c.d"_s << null << u"Cannot traverse further: "_s;
        QTest::newRow("bounds") << u"a.b[3]"_s << null << u"Index out of bounds: "_s;
        QTest::newRow("key") << u"a.b.x"_s << null << u"Invalid index, integer expected: "_s;
        QTest::newRow("below length")
            << u"a.b.length.x"_s << null << u"The \"length\" must be last part in path: "_s;
    }
    void walks() {
        QFETCH(QString, path);
        QFETCH(QString, error);
        JsonReader reader(R"({"a": {"b": [10, 20, 30]}})"_ba);
        QTEST(reader.valueByPath(path), "value");
        // Path errors end with the whole path, not just the part that failed.
        QCOMPARE(reader.errors().texts(), error.isNull() ? QStringList() : QStringList(error + path));
    }

    void readsTexts_data() {
        QTest::addColumn<QString>("json");
        QTest::addColumn<QStringList>("results"); // RequiredTrimmed, Required, Optional
        QTest::addColumn<QString>("errors");      // of all three
        QTest::newRow("text") << u"\" a \""_s << QStringList{u"a"_s, u" a "_s, u" a "_s} << QString();
        // All three reads give an empty result, but only one of them reports a blank text.
        QTest::newRow("empty") << u"\"\""_s << QStringList(3) << u"The \"x\" cannot be blank"_s;
        // Both required modes report the null, so the error appears twice, while the optional one
        // accepts it.
        QTest::newRow("null") << u"null"_s << QStringList(3)
                              << u"The \"x\" is required; The \"x\" is required"_s;
        QTest::newRow("bool") << u"true"_s << QStringList(3, u"true"_s) << QString();
        // Numbers become texts with six significant digits, so 1234567 is rounded. Code that needs
        // exact digits cannot read them this way.
        QTest::newRow("number") << u"1234567"_s << QStringList(3, u"1.23457e+06"_s) << QString();
        // An object has no text in any mode, so each of the three reads adds an error. Type 5 is
        // QJsonValue::Object.
        QTest::newRow("object") << u"{}"_s << QStringList(3)
                                << QStringList(3, u"Unexpected QJsonValue::Type: 5"_s).join("; "_L1);
    }
    void readsTexts() {
        QFETCH(QString, json);
        QFETCH(QString, errors);
        const LogCapture log;
        JsonReader reader("{\"x\": " + json.toUtf8() + "}");
        QStringList results;
        // One reader serves all modes, so its errors add up in this order.
        for (const auto mode : {JsonReader::RequiredTrimmed, JsonReader::Required, JsonReader::Optional})
            results.append(reader.readString(u"x"_s, mode));
        QTEST(results, "results");
        QCOMPARE(reader.errors().toString(), u"JsonReaderErrors[%1]"_s.arg(errors));
    }

    void readsIntegers() {
        // The text holds a number beyond 32 bits with blanks around it, and both must be coped
        // with.
        JsonReader reader(R"([{"number": 3599, "text": " -9000000000 ", "large": 1000000}])"_ba);
        QCOMPARE(reader.readInt64(u"[0].number"_s), 3599);
        QCOMPARE(reader.readInt64(u"[0].text"_s), -9000000000);
        QVERIFY(!reader.hasErrors());
        // Integers are parsed from the text form of the value. 3599 stays plain there, but 1000000
        // becomes "1e+06", which is no integer, so the result is 0 with an error.
        QCOMPARE(reader.readInt64(u"[0].large"_s), 0);
        QCOMPARE(reader.errors().texts(), QStringList(u"Cannot parse qint64: \"1e+06\""_s));
    }

    void refusesWhatIsNoDocument() {
        // A lone number, an unfinished object and empty input each leave one error at
        // construction. Reading remains possible afterwards: it returns null and adds an error of
        // its own.
        for (const QByteArray& json : {"5"_ba, "{"_ba, ""_ba}) {
            JsonReader reader(json);
            QCOMPARE(reader.errors().texts().size(), 1);
            QVERIFY(reader.valueByPath(u"a"_s).isNull());
            QCOMPARE(reader.errors().texts().size(), 2);
        }
    }
};

REGISTER_TEST(JsonReaderTest)

#include "JsonReaderTest.moc"
