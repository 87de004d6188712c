#pragma once

#include "ChildProcess.h"
#include "ServiceCertificate.h"

// A service of the network for tests: a Python script that gets the paths of a certificate and its key, and
// prints first the port that it has chosen on 127.0.0.1 and then what happens, a line each. This process
// trusts the certificate.
class ServiceProcess {
public:
    explicit ServiceProcess(const QString& scriptPath, const QStringList& arguments = {});
    ~ServiceProcess() { stop(); }

    quint16 port() const { return m_port; }
    // The next line; waiting in vain ends the process.
    QByteArray waitForLine();
    bool hasLine() const { return m_process.canReadLine(); }
    void stop();

private:
    ServiceCertificate m_certificate;
    ChildProcess m_process;
    quint16 m_port = 0;
};
