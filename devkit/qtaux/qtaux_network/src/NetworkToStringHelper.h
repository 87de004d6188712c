#pragma once

#include <QSslError>

class NetworkToStringHelper {
public:
    static QString name(QSslError::SslError error);
    static QString toString(const QSslError& error);
    static QString toString(const QList<QSslError>& errors);
};
