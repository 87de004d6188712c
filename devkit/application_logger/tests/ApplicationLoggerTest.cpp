#include "ApplicationLogger.h"
#include "TestRegistry.h"
#include "ThreadLogLimit.h"

#include <QRegularExpression>
#include <QTemporaryFile>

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

    void writesSoManyLinesASecondForALimitedThread() {
        const QtMessageHandler previous = qInstallMessageHandler(nullptr);
        QString text;
        {
            StandardErrorCapture standardError;
            ApplicationLogger::install();
            {
                const ThreadLogLimit limit(3);
                for (int i = 0; i < 1000; ++i)
                    qWarning("provoked");
                QTest::qSleep(1001);
                qWarning("next second");
            }
            for (int i = 0; i < 5; ++i)
                qWarning("own");
            text = standardError.text();
        }
        qInstallMessageHandler(previous);

        // A slow machine may take more than a second for the thousand lines.
        const int provokedCount = int(text.count("provoked"_L1));
        QVERIFY(provokedCount >= 3 && provokedCount < 100);
        const QRegularExpression remark(u"next second \\((\\d+) lines before this left out\\)"_s);
        QVERIFY2(remark.match(text).hasMatch(), qPrintable(text));
        QCOMPARE(text.count("own"_L1), 5);
    }
};

REGISTER_TEST(ApplicationLoggerTest)
#include "ApplicationLoggerTest.moc"
