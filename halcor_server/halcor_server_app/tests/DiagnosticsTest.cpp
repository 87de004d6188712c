#include "ProtocolClient.h"
#include "ServerProcess.h"
#include "TestRegistry.h"
#include "diagnostics/ClearStorageCacheRequest.h"
#include "diagnostics/ClearStorageCacheResponse.h"
#include "diagnostics/SimulateServerCrashRequest.h"
#include "diagnostics/server_crash_reports/DeleteServerCrashReportsRequest.h"
#include "diagnostics/server_crash_reports/ServerCrashReportsRequest.h"
#include "diagnostics/server_crash_reports/ServerCrashReportsResponse.h"
#include "diagnostics/server_health/ServerHealthRequest.h"
#include "diagnostics/server_health/ServerHealthResponse.h"
#include "handshake_login_logout/LoginResponse.h"

#include <QDir>
#include <QStorageInfo>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// The number behind the label in a file of /proc.
qint64 readNumber(const QString& path, const QByteArray& label) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        qFatal("Cannot read %s", qPrintable(path));
    const QByteArray text = file.readAll();
    return text.sliced(text.indexOf(label)).simplified().split(' ').at(1).toLongLong();
}

bool isWithin(double tolerance, qint64 value, qint64 expected) {
    return qAbs(double(value - expected)) <= tolerance * double(expected);
}

} // namespace

// How an administrator's client looks after the real program.
class DiagnosticsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { m_server.startWithAdministrator(); }

    void tellsWhatTheOperatingSystemSays() {
        const std::unique_ptr<ProtocolClient> administrator = m_server.logIn(u"admin"_s);
        const ProtocolClient stranger(m_server.hostPort());
        const QDir storage(m_server.storageDirectory());
        QVERIFY(storage.mkpath(u"attachments/1"_s));
        QFile attachment(storage.filePath(u"attachments/1/1"_s));
        QVERIFY(attachment.open(QIODevice::WriteOnly) && attachment.resize(12'345));

        // Already the first answer has all figures.
        const auto response =
            administrator->ask<ServerHealthResponse>(ServerHealthRequest(Request::nextRequestId()));
        const HalcorServerHealth& health = response.halcorServerHealth();
        const QStorageInfo volume(storage);
        QCOMPARE(health.totalDiskSpaceInBytes(), volume.bytesTotal());
        QVERIFY(isWithin(0.05, health.freeDiskSpaceInBytes(), volume.bytesAvailable()));
        QVERIFY(isWithin(0.1, health.diskSpaceUsedByDatabaseInBytes(),
                         QFileInfo(m_server.databasePath()).size()));
        QCOMPARE(health.diskSpaceUsedByAttachmentsInBytes(), 12'345);
        QCOMPARE(health.totalRamInBytes(), readNumber(u"/proc/meminfo"_s, "MemTotal:") * 1024);
        const qint64 resident = readNumber(u"/proc/%1/status"_s.arg(m_server.processId()), "VmRSS:") * 1024;
        QVERIFY(isWithin(0.1, health.ramUsedByCurrentProcessInBytes(), resident));
        QVERIFY(health.totalCpuUsageInPercents() > 0 && health.totalCpuUsageInPercents() <= 100);
        QVERIFY(health.cpuUsageByCurrentProcessInPercents() > 0);

        QCOMPARE(response.halcorServerVersion(), u"1.0.0.1"_s);
        QCOMPARE(response.halcorServerMinProtocolVersion(), 21);
        QCOMPARE(response.halcorServerMaxProtocolVersion(), 21);
        QVERIFY(response.halcorServerUptimeInMillis() > 0);
        QCOMPARE(response.numberOfTcpConnections(), 2);
        QCOMPARE(response.numberOfUserSessions(), 1);
    }

    void clearsItsCache() {
        const auto response =
            m_server.logIn(u"admin"_s)
                ->ask<ClearStorageCacheResponse>(ClearStorageCacheRequest(Request::nextRequestId()));
        QVERIFY(response.ramUseInBytesBefore() > 0);
        QVERIFY(response.ramUseInBytesAfter() > 0);
    }

    void servesAfterACrashAndTellsOfIt() {
        for (const qint8 crashThreadType : {0, 1}) {
            const std::unique_ptr<ProtocolConnection> connection =
                m_server.logIn(u"admin"_s)->takeConnection();
            connection->send(SimulateServerCrashRequest(1, crashThreadType));
            while (connection->waitForFrames(QDeadlineTimer(30'000))) {
            }
            QCOMPARE(m_server.stop(), -1);
            m_server.start();
        }

        const std::unique_ptr<ProtocolClient> administrator = m_server.logIn(u"admin"_s);
        const auto newestReports = [&administrator](int limit) {
            return administrator
                ->ask<ServerCrashReportsResponse>(ServerCrashReportsRequest(Request::nextRequestId(), limit))
                .crashReports();
        };
        const QStringList reports = newestReports(10);
        QCOMPARE(reports.size(), 2);
        const QString start = "File: "_L1 + m_server.storageDirectory() + "/crash_reports/"_L1;
        for (const QString& report : reports) {
            QVERIFY2(report.startsWith(start), qPrintable(report));
            QVERIFY2(report.contains("\r\n\r\nSegmentation fault in thread "_L1), qPrintable(report));
            QVERIFY2(report.contains("ExecutionMonitor7execute"_L1), qPrintable(report));
        }
        QVERIFY2(reports.at(0).contains("thread ExecutionMonito"_L1), qPrintable(reports.at(0)));
        QVERIFY2(reports.at(1).contains("HalcorServerApp"_L1), qPrintable(reports.at(1)));
        QCOMPARE(newestReports(1), reports.first(1));
        QCOMPARE(newestReports(0), QStringList());

        const auto deleted = administrator->ask<DeleteServerCrashReportsResponse>(
            DeleteServerCrashReportsRequest(Request::nextRequestId()));
        QVERIFY(!deleted.error().hasError());
        QCOMPARE(newestReports(10), QStringList());
    }

private:
    ServerProcess m_server;
};

REGISTER_TEST(DiagnosticsTest)
#include "DiagnosticsTest.moc"
