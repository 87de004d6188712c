#include "WebApiAccessToken.h"

#include "ReadErrorLog.h"
#include "RecordLayout.h"

namespace {

using Layout = wire::RecordLayout<WebApiAccessToken, wire::Field<wire::Int64, &WebApiAccessToken::userId>,
                                  wire::Field<wire::Int64, &WebApiAccessToken::expireUtcInMillis>,
                                  wire::Field<wire::ByteArray, &WebApiAccessToken::tokenDataHash>>;

} // namespace

WebApiAccessToken::WebApiAccessToken(qint64 userId, qint64 expireUtcInMillis, const QByteArray& tokenDataHash)
    : m_isNull(false),
      m_userId(userId),
      m_expireUtcInMillis(expireUtcInMillis),
      m_tokenDataHash(tokenDataHash) {}

QByteArray WebApiAccessToken::toByteArray() const {
    return m_isNull ? QByteArray() : Layout::toArgs(*this).data();
}

WebApiAccessToken WebApiAccessToken::fromByteArray(const QByteArray& bytes) {
    WebApiAccessToken token;
    if (!Layout::fromByteArray(bytes, &token).isEmpty())
        ReadErrorLog::critical<WebApiAccessToken>("Wrong args");
    return token;
}
