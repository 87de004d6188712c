#include "NetworkToStringHelper.h"

#include <QMetaEnum>
#include <QNetworkReply>
#include <QStringList>

using namespace Qt::StringLiterals;

namespace {

constexpr qint64 MaxAnswerSize = 4096;

} // namespace

QString NetworkToStringHelper::name(QSslError::SslError error) {
    const char* const key = QMetaEnum::fromType<QSslError::SslError>().valueToKey(error);
    return key ? QString::fromLatin1(key) : QString::number(error);
}

QString NetworkToStringHelper::toString(const QSslError& error) {
    return "QSslError[error="_L1 + name(error.error()) + ", errorString="_L1 + error.errorString() + u']';
}

QString NetworkToStringHelper::toString(const QList<QSslError>& errors) {
    QStringList texts;
    for (const QSslError& error : errors)
        texts.append(toString(error));
    return u'{' + texts.join(", "_L1) + u'}';
}

QString NetworkToStringHelper::failureOf(QNetworkReply* reply) {
    const int status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    const QByteArray reason =
        status ? QByteArray::number(status)
               : QMetaEnum::fromType<QNetworkReply::NetworkError>().valueToKey(reply->error());
    // An aborted reply is closed already.
    const QByteArray answer = reply->isOpen() ? reply->read(MaxAnswerSize).simplified() : QByteArray();
    return reply->url().host() + u' ' + QString::fromUtf8(reason) + "; "_L1 + QString::fromUtf8(answer);
}
