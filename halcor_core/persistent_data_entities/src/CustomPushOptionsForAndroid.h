#pragma once

#include <QString>

// Credentials of the server's own account at the push service for Android devices.
class CustomPushOptionsForAndroid {
public:
    CustomPushOptionsForAndroid() = default;
    CustomPushOptionsForAndroid(const QString& projectId, const QString& applicationId, const QString& apiKey,
                                const QString& privateKeyId, const QString& privateKey,
                                const QString& clientEmail, const QString& tokenUri);

    bool isNull() const { return m_isNull; }
    const QString& projectId() const { return m_projectId; }
    const QString& applicationId() const { return m_applicationId; }
    const QString& apiKey() const { return m_apiKey; }
    const QString& privateKeyId() const { return m_privateKeyId; }
    const QString& privateKey() const { return m_privateKey; }
    const QString& clientEmail() const { return m_clientEmail; }
    const QString& tokenUri() const { return m_tokenUri; }

    QByteArray toByteArray() const;
    static CustomPushOptionsForAndroid fromByteArray(const QByteArray& bytes);

    QString toString() const;

    bool operator==(const CustomPushOptionsForAndroid& other) const = default;

private:
    bool m_isNull = true;
    QString m_projectId;
    QString m_applicationId;
    QString m_apiKey;
    QString m_privateKeyId;
    QString m_privateKey;
    QString m_clientEmail;
    QString m_tokenUri;
};
