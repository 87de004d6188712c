/*
 * Runs the openssl tool to write a self-signed certificate and its key into a temporary directory,
 * then adds the certificate to the default TLS configuration of this process.
 */
#include "ServiceCertificate.h"

#include <QProcess>
#include <QSslCertificate>
#include <QSslConfiguration>

using namespace Qt::StringLiterals;

ServiceCertificate::ServiceCertificate() {
    const QStringList arguments{u"req"_s,
                                u"-x509"_s,
                                u"-newkey"_s,
                                u"ec"_s,
                                u"-pkeyopt"_s,
                                u"ec_paramgen_curve:P-256"_s,
                                u"-nodes"_s,
                                u"-subj"_s,
                                u"/CN=service"_s,
                                u"-addext"_s,
                                u"subjectAltName=IP:127.0.0.1,DNS:localhost"_s,
                                u"-keyout"_s,
                                keyPath(),
                                u"-out"_s,
                                certificatePath()};
    // execute() blocks until openssl ends, so the certificate is there to be read below. A tool
    // that cannot start or crashes gives a negative number, which ends the process too.
    if (QProcess::execute(u"openssl"_s, arguments) != 0)
        qFatal("openssl makes no certificate.");

    // This is a copy: nothing is trusted until it is set as the default again.
    QSslConfiguration configuration = QSslConfiguration::defaultConfiguration();
    configuration.addCaCertificates(QSslCertificate::fromPath(certificatePath()));
    QSslConfiguration::setDefaultConfiguration(configuration);
}
