#pragma once

#include "SslCertificate.h"

#include <QStringList>

// Each operation gives a null pair when it fails, and then the reasons in the list.
class SslCertificateFactory {
public:
    // The first certificate of the file counts. An empty pass phrase is for an unencrypted
    // key; the resulting key is always unencrypted.
    static SslCertificate createFromFile(const QString& certificatePath, const QString& privateKeyPath,
                                         const QByteArray& passPhrase, QStringList* errors = nullptr);
    static SslCertificate createFromPemData(const QByteArray& certificate, const QByteArray& privateKey,
                                            const QByteArray& passPhrase, QStringList* errors = nullptr);
    // Takes about a second: the key is a new RSA key of 4096 bits.
    static SslCertificate createSelfSignedCertificate(QStringList* errors = nullptr);
};
