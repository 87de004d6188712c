/*
 * Runs the server program as a child process and learns about it from outside: from its log file,
 * its exit code and /proc. Each run appends to the same log, so start() and stop() note the log's
 * size first and look only at what came after. start() finds the address there, and logIn()
 * connects to it, so it must come after a start. Every wait for an end goes through
 * waitUntilFinished(), which gives up after PatienceMillis.
 */
#include "ServerProcess.h"

#include "Patience.h"
#include "ProtocolClient.h"
#include "handshake_login_logout/LoginResponse.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QDir>
#include <QFile>
#include <QProcessEnvironment>
#include <QRegularExpression>

#include <csignal>

#include <sys/prctl.h>

using namespace Qt::StringLiterals;

ServerProcess::ServerProcess()
    : ServerProcess(QCoreApplication::applicationDirPath() + "/halcor_server"_L1) {}

ServerProcess::ServerProcess(const QString& programPath) : m_programPath(programPath) {
    // A pipe that nobody empties would stop the server.
    m_process.setStandardErrorFile(logPath(), QIODevice::Append);
    // Memory that the sanitizer keeps back would count as memory that the server needs.
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert(u"ASAN_OPTIONS"_s, u"quarantine_size_mb=8"_s);
    m_process.setProcessEnvironment(environment);
    // The server ends with this program, also when that crashes.
    m_process.setChildProcessModifier([] { prctl(PR_SET_PDEATHSIG, SIGKILL); });
}

ServerProcess::~ServerProcess() {
    // The process must be gone before m_directory, which holds its storage and its log, is
    // removed.
    if (isRunning())
        kill();
}

int ServerProcess::runCommand(const QStringList& arguments, const QByteArray& standardInput) const {
    QProcess process;
    process.setStandardErrorFile(logPath(), QIODevice::Append);
    process.start(m_programPath, storageArguments() + arguments);
    process.write(standardInput);
    // Marks the end of the input, so that a command that reads up to it does not wait for more.
    process.closeWriteChannel();
    waitUntilFinished(&process);
    return process.exitCode();
}

void ServerProcess::start() {
    static const QRegularExpression listening(u"Listening on (\\S+:\\d+)"_s);
    // After a restart the log still holds the earlier run's line, whose port is no longer the
    // right one.
    const qsizetype sizeBefore = log().size();
    m_process.start(m_programPath, storageArguments() + QStringList{u"--listen"_s, u"127.0.0.1:0"_s});
    const QDeadlineTimer deadline(PatienceMillis);
    while (true) {
        const auto match = listening.match(QString::fromUtf8(log().sliced(sizeBefore)));
        if (match.hasMatch()) {
            m_hostPort = HostPort::fromHostPortString(match.captured(1));
            return;
        }
        // Also the pause between two looks at the log, 10 ms at most. It is true as soon as the
        // process ends, so an early exit is reported without waiting for the deadline.
        if (deadline.hasExpired() || m_process.waitForFinished(10))
            qFatal("The server does not start: %s", log().constData());
    }
}

void ServerProcess::startWithAdministrator() {
    // All servers of this program begin with the first one's database, as its certificate takes a second to
    // make.
    static const QTemporaryDir directory;
    const QString firstDatabase = directory.filePath(u"database"_s);
    if (QFile::exists(firstDatabase)) {
        // QFile::copy() neither makes directories nor overwrites a file, so this comes before the
        // server's first start on this storage.
        QDir().mkpath(storageDirectory());
        QFile::copy(firstDatabase, databasePath());
    } else {
        runCommand({u"--create-administrator"_s, u"admin"_s},
                   ProtocolClient::defaultPassword().toUtf8() + '\n');
        // This run puts the certificate into the database, and stopping ends the writing, so that
        // the copy is made from a file at rest.
        start();
        stop();
        QFile::copy(databasePath(), firstDatabase);
    }
    start();
}

std::unique_ptr<ProtocolClient> ServerProcess::logIn(const QString& userName) const {
    auto client = std::make_unique<ProtocolClient>(m_hostPort);
    client->logIn(userName);
    return client;
}

qint64 ServerProcess::peakMemory() const {
    static const QRegularExpression peak(u"VmHWM:\\s+(\\d+) kB"_s);
    QFile status(u"/proc/%1/status"_s.arg(processId()));
    if (!status.open(QIODevice::ReadOnly))
        qFatal("Cannot read the server's memory");
    // The kernel counts in units of 1024 bytes: "VmHWM: 51200 kB" gives 52428800. Without a match
    // the captured text is empty and the result is 0.
    return peak.match(QString::fromLatin1(status.readAll())).captured(1).toLongLong() * 1024;
}

qint64 ServerProcess::resetPeakMemory() const {
    QFile reset(u"/proc/%1/clear_refs"_s.arg(processId()));
    // Unbuffered, so that a refusal by the kernel shows in the result of write() and not in a
    // later flush.
    if (!reset.open(QIODevice::WriteOnly | QIODevice::Unbuffered) || reset.write("5") != 1)
        qFatal("Cannot reset the server's peak memory");
    return peakMemory();
}

int ServerProcess::stop() {
    const qsizetype sizeBefore = log().size();
    m_process.terminate();
    waitUntilFinished(&m_process);
    // After a crash QProcess has no valid exit code, so -1 stands for it and can't pass for
    // success.
    const int exitCode = m_process.exitStatus() == QProcess::NormalExit ? m_process.exitCode() : -1;
    // The log goes with this object, and the reason stands in it.
    if (exitCode != 0)
        qWarning("The server ended with exit code %d: %s", exitCode, log().sliced(sizeBefore).constData());
    return exitCode;
}

void ServerProcess::kill() {
    m_process.kill();
    waitUntilFinished(&m_process);
}

QByteArray ServerProcess::log() const {
    QFile file(logPath());
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

QStringList ServerProcess::storageArguments() const {
    return {u"--storage-directory"_s, storageDirectory()};
}

void ServerProcess::waitUntilFinished(QProcess* process) const {
    // The state is asked first because waitForFinished() also gives false for a process that has
    // already ended.
    if (process->state() != QProcess::NotRunning && !process->waitForFinished(PatienceMillis))
        qFatal("The server does not end: %s", log().constData());
}
