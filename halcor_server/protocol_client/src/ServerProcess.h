#pragma once

#include "HostPort.h"

#include <QProcess>
#include <QTemporaryDir>

#include <memory>

class ProtocolClient;

// The real server program on a storage directory of its own, which goes with this object.
// What should work and does not ends the process.
class ServerProcess {
public:
    // The program beside this one.
    ServerProcess();
    explicit ServerProcess(const QString& programPath);
    ~ServerProcess();

    // Runs the program for one of its commands on the accounts; gives its exit code.
    int runCommand(const QStringList& arguments, const QByteArray& standardInput = {}) const;

    // Returns when clients can connect.
    void start();
    // The first time, with the account "admin".
    void startWithAdministrator();
    const HostPort& hostPort() const { return m_hostPort; }
    qint64 processId() const { return m_process.processId(); }
    bool isRunning() const { return m_process.state() == QProcess::Running; }
    std::unique_ptr<ProtocolClient> logIn(const QString& userName) const;

    // The most memory that it had at one time since the last reset, which gives what it has now; in bytes.
    qint64 peakMemory() const;
    qint64 resetPeakMemory() const;

    // As an operator does; gives the exit code, or -1 after a crash.
    int stop();
    // As a power cut does.
    void kill();

    QString storageDirectory() const { return m_directory.filePath(QStringLiteral("storage")); }
    QString databasePath() const {
        return storageDirectory() + QStringLiteral("/halcor_server_database_v9.db");
    }
    QByteArray log() const;

private:
    QString logPath() const { return m_directory.filePath(QStringLiteral("log")); }
    QStringList storageArguments() const;
    void waitUntilFinished(QProcess* process) const;

    const QString m_programPath;
    QTemporaryDir m_directory;
    QProcess m_process;
    HostPort m_hostPort;
};
