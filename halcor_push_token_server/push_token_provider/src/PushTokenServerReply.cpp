/*
 * Turns the push-token service's JSON into two tokens and an error. Parts that are absent or of
 * the wrong type don't stop it: they become null tokens, error 0 and an empty text.
 */
#include "PushTokenServerReply.h"

#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

namespace {

// An absent value, a value that is no object and an empty object all give a null token.
PushToken readPushToken(const QJsonValue& value) {
    const QJsonObject json = value.toObject();
    if (json.isEmpty())
        return {};
    // The service may write the number as a text.
    const qint64 expirationTime = json["expiration_time"_L1].toVariant().toLongLong();
    return PushToken(json["access_token"_L1].toString().toUtf8(),
                     QDateTime::fromSecsSinceEpoch(expirationTime));
}

} // namespace

PushTokenServerReply PushTokenServerReply::fromJson(const QByteArray& json) {
    QJsonParseError parseError;
    const QJsonObject root = QJsonDocument::fromJson(json, &parseError).object();
    if (parseError.error != QJsonParseError::NoError) {
        qCritical() << "Invalid json" << parseError.errorString();
        return {};
    }
    // Looking up a key in an undefined value gives undefined again, so the nested lookups below
    // need no checks of their own.
    const QJsonValue tokens = root["tokens"_L1];
    const QJsonValue error = root["server_error"_L1];
    return PushTokenServerReply(PushTokens(readPushToken(tokens["apns"_L1]), readPushToken(tokens["fcm"_L1])),
                                PushTokenServerError::fromInt(error["code"_L1].toInt()),
                                error["details"_L1].toString());
}
