/*
 * Trades a service account's key for a short-lived access token. startAndDeleteLater signs an
 * assertion, posts it as a form and returns at once; the reply's finished signal then leads
 * through onNetworkReplyFinished to finalize. Timeouts, HTTP errors, network errors and unreadable
 * answers end in finalize too, so a listener gets a null token instead of silence. finalize also
 * schedules the object's deletion, so a fetcher must live on the heap and serves one request.
 */
#include "FcmPushTokenFetcher.h"

#include "JsonReader.h"
#include "JsonWebToken.h"
#include "NetworkToStringHelper.h"

#include <QDebug>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QTimer>
#include <QUrlQuery>

#include <chrono>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;
using push_token_provider_impl::JsonWebToken;
using push_token_provider_impl::PrivateKey;

namespace {

constexpr qint64 AssertionLifetimeInSec = 3600;

const QString& scope() {
    static const QString urls = u"https://www.googleapis.com/auth/cloud-platform "
                                "https://www.googleapis.com/auth/datastore "
                                "https://www.googleapis.com/auth/devstorage.read_write "
                                "https://www.googleapis.com/auth/firebase "
                                "https://www.googleapis.com/auth/identitytoolkit "
                                "https://www.googleapis.com/auth/userinfo.email"_s;
    return urls;
}

} // namespace

FcmPushTokenFetcher::FcmPushTokenFetcher(const FirebaseCredentials& credentials, QObject* parent)
    : QObject(parent), m_credentials(credentials) {}

void FcmPushTokenFetcher::startAndDeleteLater() {
    QUrlQuery form;
    // The assertion consists of URL-safe base64 and dots, which a form can carry unchanged.
    form.addQueryItem(u"assertion"_s, createAssertion());
    // A query leaves colons alone, and the endpoint wants them encoded.
    form.addQueryItem(u"grant_type"_s, QString::fromLatin1(QUrl::toPercentEncoding(
                                           u"urn:ietf:params:oauth:grant-type:jwt-bearer"_s)));

    QNetworkRequest request(m_credentials.tokenUri);
    request.setHeader(QNetworkRequest::ContentTypeHeader, u"application/x-www-form-urlencoded"_s);
    // The manager is a child of the fetcher and owns the reply, so both disappear along with the
    // fetcher.
    auto* manager = new QNetworkAccessManager(this);
    QNetworkReply* reply = manager->post(request, form.toString(QUrl::FullyEncoded).toUtf8());
    connect(reply, &QNetworkReply::finished, this, [this, reply] { onNetworkReplyFinished(reply); });
    // Aborting also emits finished, with OperationCanceledError, so a timeout takes the same way
    // as an answer. The reply is the timer's context: once it is gone, nothing is aborted.
    QTimer::singleShot(1500ms, reply, &QNetworkReply::abort);
}

QString FcmPushTokenFetcher::createAssertion() const {
    const qint64 now = QDateTime::currentSecsSinceEpoch();
    PrivateKey key;
    // PEM needs real line breaks, so each backslash followed by an n becomes one. A key that
    // already has line breaks passes unchanged.
    key.loadFromString(QString(m_credentials.privateKey).replace("\\n"_L1, "\n"_L1));

    JsonWebToken token(JsonWebToken::RS256);
    token.setKeyId(m_credentials.privateKeyId);
    token.setClaim(u"iss"_s, m_credentials.clientEmail);
    token.setClaim(u"aud"_s, m_credentials.tokenUri.toString());
    token.setClaim(u"iat"_s, now);
    token.setClaim(u"exp"_s, now + AssertionLifetimeInSec);
    token.setClaim(u"scope"_s, scope());
    return token.createToken(key);
}

PushToken FcmPushTokenFetcher::parseResponse(const QByteArray& body, QString* error) {
    JsonReader reader(body);
    const qint64 expiresInSec = reader.readInt64(u"expires_in"_s);
    const QString accessToken = reader.readString(u"access_token"_s, JsonReader::Required);
    // The reader collects its errors, so one check after both reads is enough. On success *error
    // stays untouched; the caller has to pass an empty string.
    if (reader.hasErrors()) {
        *error = reader.errors().toString();
        return {};
    }
    // The lifetime counts from now: 3599 read at 12:00:00 UTC gives 12:59:59.
    return PushToken(accessToken.toUtf8(), QDateTime::currentDateTimeUtc().addSecs(expiresInSec));
}

void FcmPushTokenFetcher::onNetworkReplyFinished(QNetworkReply* reply) {
    // The order matters: Qt reports an HTTP status of 400 or more as a network error too, and the
    // later check would describe it less exactly. Without any HTTP answer the status is 0 and the
    // last check decides.
    if (reply->error() == QNetworkReply::OperationCanceledError)
        return finalize({}, u"Timeout"_s);
    if (reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt() >= 400)
        return finalize({}, NetworkToStringHelper::failureOf(reply));
    if (reply->error() != QNetworkReply::NoError)
        return finalize({}, reply->errorString());
    QString error;
    const PushToken token = parseResponse(reply->readAll(), &error);
    finalize(token, error);
}

void FcmPushTokenFetcher::finalize(const PushToken& token, const QString& error) {
    if (!error.isEmpty())
        qCritical().noquote() << "Cannot get an access token for Android phones:" << error;
    // deleteLater waits for the event loop, so the fetcher and its reply still exist while the
    // listeners and onNetworkReplyFinished return.
    Q_EMIT done(token);
    deleteLater();
}
