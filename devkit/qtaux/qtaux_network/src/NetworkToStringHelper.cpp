#include "NetworkToStringHelper.h"

#include <QMetaEnum>
#include <QStringList>

using namespace Qt::StringLiterals;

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
