#include "ApplicationLogger.h"
#include "TestRegistry.h"

#include <QRegularExpression>
#include <QTemporaryFile>
#include <QThread>

#include <unistd.h>

using namespace Qt::StringLiterals;

namespace {

// Sends standard error to a file while it lives.
class StandardErrorCapture {
public:
    StandardErrorCapture() : m_original(::dup(STDERR_FILENO)) {
        m_file.open();
        ::dup2(m_file.handle(), STDERR_FILENO);
    }
    ~StandardErrorCapture() {
        ::dup2(m_original, STDERR_FILENO);
        ::close(m_original);
    }
    QString text() {
        m_file.seek(0);
        return QString::fromUtf8(m_file.readAll());
    }

private:
    int m_original;
    QTemporaryFile m_file;
};

} // namespace

class ApplicationLoggerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void writesOneLineForEachEventUpToTheMaximum() {
        const QtMessageHandler previous = qInstallMessageHandler(nullptr);
        QString text;
        {
            StandardErrorCapture standardError;
            ApplicationLogger::install(LogSeverity::Warning);
            qCritical() << "Cannot read file:" << u"\u00e9\n"_s;
            qInfo() << "too chatty";
            qWarning("slow");
            ApplicationLogger::install();
            qDebug("now wanted");
            text = standardError.text();
        }
        qInstallMessageHandler(previous);

        const QString start =
            u"\\d\\d:\\d\\d:\\d\\d:\\d\\d\\d %1 "
            "ApplicationLoggerTest::writesOneLineForEachEventUpToTheMaximum:\\d+ - %2\r\n"_s;
        const QString expected = start.arg(u"CRITICAL"_s, u"Cannot read file: \"\u00e9\\\\n\""_s) +
                                 start.arg(u"WARNING"_s, u"slow"_s) + start.arg(u"DEBUG"_s, u"now wanted"_s);
        const QRegularExpression pattern(QRegularExpression::anchoredPattern(expected));
        QVERIFY2(pattern.match(text).hasMatch(), qPrintable(text));
    }

    void leavesOutWhatComesTooOftenFromOnePlace() {
        constexpr int threadCount = 4;
        constexpr int provokedCount = 5000;
        const QtMessageHandler previous = qInstallMessageHandler(nullptr);
        QString text;
        {
            StandardErrorCapture standardError;
            ApplicationLogger::install();
            const auto provoke = [](int count) {
                for (int i = 0; i < count; ++i)
                    qWarning("provoked");
            };
            std::vector<std::unique_ptr<QThread>> threads;
            for (int i = 0; i < threadCount; ++i)
                threads.emplace_back(QThread::create(provoke, provokedCount))->start();
            for (const auto& thread : threads)
                thread->wait();
            for (int i = 0; i < 100; ++i) {
                qInfo("chatty");
                QMessageLogger(nullptr, 0, "Room").critical("unreadable");
                QMessageLogger(nullptr, 0, "User").critical("unreadable");
            }
            for (int i = 0; i < 6000; ++i)
                qInfo("connected");
            QTest::qSleep(1001);
            provoke(1);
            text = standardError.text();
        }
        qInstallMessageHandler(previous);

        QCOMPARE(text.count("chatty"_L1), 100);
        // A slow machine may take some seconds for the loops.
        for (const QLatin1StringView words :
             {"provoked"_L1, "Room:0 - unreadable"_L1, "User:0 - unreadable"_L1})
            QVERIFY2(text.count(words) >= 20 && text.count(words) < 60, words.data());
        const qsizetype infoCount = text.count("connected"_L1);
        QVERIFY(infoCount >= 5000 && infoCount < 5040);
        static const QRegularExpression remark(u"provoked \\((\\d+) lines like this left out before\\)"_s);
        qsizetype count = text.count("provoked"_L1);
        for (const QRegularExpressionMatch& match : remark.globalMatch(text))
            count += match.captured(1).toInt();
        QCOMPARE(count, threadCount * provokedCount + 1);
    }
};

REGISTER_TEST(ApplicationLoggerTest)
#include "ApplicationLoggerTest.moc"
