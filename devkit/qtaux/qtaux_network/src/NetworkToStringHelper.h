#pragma once

#include <QSslError>

class QNetworkReply;

class NetworkToStringHelper {
public:
    static QString name(QSslError::SslError error);
    static QString toString(const QSslError& error);
    static QString toString(const QList<QSslError>& errors);
    // Why a request has failed, with the beginning of the answer. Qt's own text lacks that, and names the
    // whole URL, which may hold secrets.
    static QString failureOf(QNetworkReply* reply);
};
