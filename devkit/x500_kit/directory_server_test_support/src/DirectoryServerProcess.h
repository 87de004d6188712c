#pragma once

#include "ChildProcess.h"
#include "ServiceCertificate.h"

class LdapClient;

// A real directory server on free ports of this machine, with the entries of directory.ldif. "root" may
// change them.
class DirectoryServerProcess {
public:
    DirectoryServerProcess();
    ~DirectoryServerProcess() { stop(); }

    quint16 port() const { return m_port; }
    quint16 tlsPort() const { return m_tlsPort; }

    void stop();
    // Again with the same ports and entries.
    void start();

    // "cn=reader" becomes "cn=reader,dc=example,dc=org".
    static QString dn(const QString& name) { return name + QStringLiteral(",dc=example,dc=org"); }
    // Returns when the client is logged in.
    void bind(LdapClient* client, const QString& name, const QString& password) const;

private:
    QString configurationPath() const { return m_directory.filePath(QStringLiteral("slapd.conf")); }

    const ServiceCertificate m_certificate;
    QTemporaryDir m_directory;
    ChildProcess m_process;
    quint16 m_port = 0;
    quint16 m_tlsPort = 0;
};
