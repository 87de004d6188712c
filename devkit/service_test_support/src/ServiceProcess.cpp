/*
 * Starts the Python script with the certificate's paths and then listens to its standard output.
 * The constructor takes the first line as the port; later lines wait for the callers of
 * waitForLine().
 */
#include "ServiceProcess.h"

#include <QFile>
#include <QTest>

using namespace Qt::StringLiterals;

namespace {

QString readScript(const QString& path) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        qFatal("There is no script %s", qPrintable(path));
    return QString::fromUtf8(file.readAll());
}

} // namespace

ServiceProcess::ServiceProcess(const QString& scriptPath, const QStringList& arguments) {
    // Errors of the script go straight to this process's own error output, so they never mix with
    // the lines read here.
    m_process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    // Debian's own interpreter has Debian's packages.
    m_process.start(u"/usr/bin/python3"_s,
                    QStringList{u"-c"_s, readScript(scriptPath), m_certificate.certificatePath(),
                                m_certificate.keyPath()} +
                        arguments);
    m_port = waitForLine().toUShort();
}

QByteArray ServiceProcess::waitForLine() {
    if (!QTest::qWaitFor([this] { return m_process.canReadLine(); }, 30'000))
        qFatal("The service says nothing.");
    // Cuts the line feed: "8443\n" becomes "8443".
    return m_process.readLine().chopped(1);
}

void ServiceProcess::stop() {
    m_process.kill();
    m_process.waitForFinished();
}
