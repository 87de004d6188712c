#include "CustomPushOptionsForAndroid.h"

#include "ArgReader.h"
#include "ToStringHelper.h"

#include <QDebug>

CustomPushOptionsForAndroid::CustomPushOptionsForAndroid(const QString& projectId,
                                                         const QString& applicationId, const QString& apiKey,
                                                         const QString& privateKeyId,
                                                         const QString& privateKey,
                                                         const QString& clientEmail, const QString& tokenUri)
    : m_isNull(false),
      m_projectId(projectId),
      m_applicationId(applicationId),
      m_apiKey(apiKey),
      m_privateKeyId(privateKeyId),
      m_privateKey(privateKey),
      m_clientEmail(clientEmail),
      m_tokenUri(tokenUri) {}

QByteArray CustomPushOptionsForAndroid::toByteArray() const {
    if (m_isNull)
        return {};
    ArgList args;
    args.appendString(m_projectId);
    args.appendString(m_applicationId);
    args.appendString(m_apiKey);
    args.appendString(m_privateKeyId);
    args.appendString(m_privateKey);
    args.appendString(m_clientEmail);
    args.appendString(m_tokenUri);
    return args.data();
}

CustomPushOptionsForAndroid CustomPushOptionsForAndroid::fromByteArray(const QByteArray& bytes) {
    if (bytes.isEmpty())
        return {};
    ArgReader reader(bytes);
    const CustomPushOptionsForAndroid options{reader.nextString(), reader.nextString(), reader.nextString(),
                                              reader.nextString(), reader.nextString(), reader.nextString(),
                                              reader.nextString()};
    if (reader.hasError()) {
        qCritical() << reader.errorText();
        return {};
    }
    return options;
}

QString CustomPushOptionsForAndroid::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_projectId", m_projectId)
        .append("m_applicationId", m_applicationId)
        .append("m_apiKey", m_apiKey)
        .append("m_privateKeyId", m_privateKeyId)
        .append("m_privateKey.size()", m_privateKey.size())
        .append("m_clientEmail", m_clientEmail)
        .append("m_tokenUri", m_tokenUri)
        .toString();
}
