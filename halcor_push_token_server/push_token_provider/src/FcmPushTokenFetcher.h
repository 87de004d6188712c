#pragma once

#include "FirebaseCredentials.h"
#include "PushToken.h"

#include <QObject>

class QNetworkReply;

// Asks the token endpoint of a Firebase service account for one access token: the request is
// signed with the account's key.
class FcmPushTokenFetcher : public QObject {
    Q_OBJECT

public:
    FcmPushTokenFetcher(const FirebaseCredentials& credentials, QObject* parent);

    void startAndDeleteLater();

    // A signed JSON web token; empty when the key cannot sign.
    QString createAssertion() const;
    static PushToken parseResponse(const QByteArray& body, QString* error);

Q_SIGNALS:
    // Null after a failure, which is logged.
    void done(const PushToken& token);

private:
    void onNetworkReplyFinished(QNetworkReply* reply);
    void finalize(const PushToken& token, const QString& error);

    const FirebaseCredentials m_credentials;
};
