#include "HalcorServerApp.h"

#include "AdministratorCommands.h"
#include "ApplicationLogger.h"
#include "EngineImpl.h"
#include "EventLoopFreezeLogger.h"
#include "HalcorServer.h"
#include "HalcorServerIdleDetector.h"
#include "NetworkMessageProcessor.h"
#include "StorageCache.h"
#include "StorageImpl.h"
#include "TcpConnection.h"
#include "TerminationSignalWatcher.h"
#include "User.h"
#include "UserEngine.h"
#include "Version.h"

#include <QDir>
#include <QNetworkProxyFactory>
#include <QTcpSocket>
#include <QTextStream>
#include <QThread>

#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/resource.h>
#include <sys/stat.h>

using namespace Qt::StringLiterals;

namespace {

// Every client takes a file descriptor, and the usual soft limit ends at a thousand.
void raiseOpenFilesLimit() {
    rlimit limit;
    if (getrlimit(RLIMIT_NOFILE, &limit) != 0)
        return;
    limit.rlim_cur = limit.rlim_max;
    if (setrlimit(RLIMIT_NOFILE, &limit) != 0)
        qWarning() << "Cannot raise the limit of open files";
}

// Until the process ends, however it does. Nothing is written, so that a server starts on a full disk.
// Gives the reason when it could not, or an empty text.
QString lock(const QString& filePath) {
    const int file = open(QFile::encodeName(filePath).constData(), O_RDONLY | O_CREAT | O_CLOEXEC, 0600);
    if (file >= 0 && flock(file, LOCK_EX | LOCK_NB) == 0)
        return QString();
    return errno == EWOULDBLOCK ? u"is a server running on this storage directory?"_s : qt_error_string();
}

// Attachments are nobody else's business on this machine. The group keeps its rights: somebody may share the
// files on purpose.
void closeToOthers(const QString& attachmentsDirPath) {
    // The folder goes with its last file, and comes back with the next.
    umask(umask(S_IRWXO) | S_IRWXO);

    const QByteArray path = QFile::encodeName(attachmentsDirPath);
    struct stat folder;
    if (stat(path.constData(), &folder) == 0 && (folder.st_mode & S_IRWXO) != 0 &&
        chmod(path.constData(), folder.st_mode & ~S_IRWXO) != 0)
        qCritical().noquote() << "Cannot close" << attachmentsDirPath
                              << "to other accounts:" << qt_error_string();
}

// What keeps the server from storing anything until its next start: it would let everybody in and refuse
// every change. A full disk does not, as somebody can make room.
QString findUnwritable(const QString& databasePath) {
    // SQLite makes its journal in the folder.
    for (const QString& path : {QFileInfo(databasePath).absolutePath(), databasePath}) {
        if (QFile::exists(path) && !QFileInfo(path).isWritable())
            return path;
    }
    return {};
}

// The system's proxy is for the web. Qt would send directory log-ins and mail through it, too.
class WebProxyFactory : public QNetworkProxyFactory {
public:
    QList<QNetworkProxy> queryProxy(const QNetworkProxyQuery& query) override {
        return query.queryType() == QNetworkProxyQuery::UrlRequest
                   ? systemProxyForQuery(query)
                   : QList{QNetworkProxy(QNetworkProxy::NoProxy)};
    }
};

QString readPassword() {
    return QTextStream(stdin).readLine();
}

int fail(const QString& reason) {
    QTextStream(stderr) << reason << '\n';
    return 1;
}

std::unique_ptr<Engine> openEngine(const QString& databasePath) {
    return std::make_unique<engine_impl::EngineImpl>(
        StorageCache::createImpl(new StorageImpl(databasePath, nullptr), nullptr), nullptr);
}

} // namespace

HalcorServerApp::HalcorServerApp(int& argc, char** argv, const HalcorServerConfig::Freeing& freeForGood)
    : GuardedCoreApplication(argc, argv), m_freeForGood(freeForGood) {
    QThread::currentThread()->setObjectName("MainThread"_L1);
    new EventLoopFreezeLogger(this);
    setOrganizationName(u"Halcor"_s);
    setApplicationName(u"halcor_server"_s);
    setApplicationVersion(Version(1, 0, 0, 1).toMajorMinorPatchBuildString());
}

int HalcorServerApp::run() {
    const CommandLine commandLine = CommandLine::parse(arguments());
    if (commandLine.action == CommandLine::Action::Refuse)
        return fail(commandLine.text);
    if (commandLine.action == CommandLine::Action::PrintText) {
        QTextStream(stdout) << commandLine.text;
        return 0;
    }
    const bool isServing = commandLine.action == CommandLine::Action::Serve;
    ApplicationLogger::install(isServing ? commandLine.logLevel : LogSeverity(LogSeverity::Warning));
    if (isServing)
        qInfo() << "Starting Halcor Server...";
    return runWithStorage(commandLine);
}

int HalcorServerApp::runWithStorage(const CommandLine& commandLine) {
    const QDir directory(commandLine.storageDirectory);
    if (!directory.mkpath(u"."_s))
        return fail(u"Cannot create the storage directory "_s + directory.path());
    const QString databasePath = directory.absoluteFilePath(u"halcor_server_database_v9.db"_s);

    // Two processes with caches of their own would overwrite each other's data.
    if (const QString reason = lock(databasePath + ".lock"_L1); !reason.isEmpty())
        return fail(u"Cannot lock %1.lock: %2"_s.arg(databasePath, reason));

    const QString unwritablePath = findUnwritable(databasePath);
    if (!unwritablePath.isEmpty())
        return fail(u"Cannot write "_s + unwritablePath);

    ApplicationLogger::keepCrashReportsIn(directory.absoluteFilePath(u"crash_reports"_s));

    std::unique_ptr<Engine> engine = openEngine(databasePath);
    if (commandLine.action == CommandLine::Action::Serve)
        return serve(commandLine, engine.get());
    if (commandLine.action == CommandLine::Action::HasAdministrator)
        return AdministratorCommands(engine.get()).hasAdministrator() ? 0 : 1;
    return runCommand(commandLine, std::move(engine));
}

int HalcorServerApp::runCommand(const CommandLine& commandLine, std::unique_ptr<Engine> engine) const {
    const AdministratorCommands commands(engine.get());

    const QString password = readPassword();
    const QString refusal = commandLine.action == CommandLine::Action::CreateAdministrator
                                ? commands.createAdministrator(commandLine.userName, password)
                                : commands.changePassword(commandLine.userName, password);
    if (!refusal.isEmpty())
        return fail(refusal);

    // Changes are committed when the engine closes; on a full disk only a fresh look tells that they were
    // not.
    const QString databasePath = engine->databaseFilePathName();
    engine.reset();
    const User user = openEngine(databasePath)->userEngine()->findUserByUserName(commandLine.userName);
    return user.passwordHash() == User::passwordHash(password) ? 0 : fail(u"Cannot store the change"_s);
}

int HalcorServerApp::serve(const CommandLine& commandLine, Engine* engine) {
    raiseOpenFilesLimit();
    QNetworkProxyFactory::setApplicationProxyFactory(new WebProxyFactory);
    // It stays until the data is closed: a terminal that closes, or somebody impatient, sends several
    // signals.
    connect(new TerminationSignalWatcher(this), &TerminationSignalWatcher::terminationRequested, this,
            &QCoreApplication::quit);

    HalcorServerConfig config = commandLine.serverConfig;
    const QString storageDirectory = QFileInfo(engine->databaseFilePathName()).absolutePath();
    config.attachmentsDirPath = storageDirectory + "/attachments"_L1;
    closeToOthers(config.attachmentsDirPath);
    config.freeForGood = m_freeForGood;
    HalcorServer server(config, engine, nullptr);
    auto* processor = new NetworkMessageProcessor(&server, &server);
    connect(&server, &HalcorServer::networkMessage, processor, &NetworkMessageProcessor::onNetworkMessage);
    // Nothing serves the web yet.
    const auto close = [](QTcpSocket* socket) { socket->deleteLater(); };
    connect(&server, &HalcorServer::newHttpConnection, &server, close);
    connect(&server, &HalcorServer::newWebSocketConnection, &server, close);
    const bool isListening = server.restartTcpUdpListeners();
    if (config.isCloudModeEnabled && commandLine.idleTimeoutInSec > 0)
        new HalcorServerIdleDetector(commandLine.idleTimeoutInSec, server.tcpConnectionPool(), &server);

    // A mistyped storage directory is a new and empty one.
    if (isListening)
        qInfo().noquote() << "Listening on" << server.currentlyListeningHostPort().toHostPortString()
                          << "with the data in" << storageDirectory;
    return exec();
}
