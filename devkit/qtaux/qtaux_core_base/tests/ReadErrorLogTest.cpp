/*
 * Captures the messages of the error log with a handler of its own and checks how they name the
 * record type and how repeats are held back while a FirstOnly object lives.
 */
#include "ReadErrorLog.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

// The log needs no more than the names of these types, so they are declared but not defined.
class Room;
class User;

namespace {

QStringList lines;

// The record name arrives in the function field of the context. A message handler is a plain
// function and cannot capture, hence the global list.
void collect(QtMsgType, const QMessageLogContext& context, const QString& text) {
    lines.append(QLatin1StringView(context.function) + ": "_L1 + text);
}

} // namespace

class ReadErrorLogTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void namesTheRecordAndCounts() {
        const QtMessageHandler previous = qInstallMessageHandler(collect);
        {
            // Repeats are counted by record, not by text: Room has 7, 8 and "no list", so its
            // count is 3 when the scope ends. User has one error and gets no count.
            const ReadErrorLog::FirstOnly firstOnly;
            ReadErrorLog::critical<Room>("Unexpected value:", 7);
            ReadErrorLog::critical<User>(u"no list"_s);
            ReadErrorLog::critical<Room>("Unexpected value:", 8);
            ReadErrorLog::critical<Room>("no list");
        }
        ReadErrorLog::critical<Room>("Unexpected value:", 9);
        ReadErrorLog::critical<Room>("Unexpected value:", 10);
        qInstallMessageHandler(previous);
        QCOMPARE(lines, QStringList({u"Room: Unexpected value: 7"_s, u"User: \"no list\""_s,
                                     u"Room: Errors like this one: 3"_s, u"Room: Unexpected value: 9"_s,
                                     u"Room: Unexpected value: 10"_s}));
    }
};

REGISTER_TEST(ReadErrorLogTest)
#include "ReadErrorLogTest.moc"
