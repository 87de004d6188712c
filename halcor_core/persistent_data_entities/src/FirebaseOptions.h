#pragma once

#include <QString>

// The public part of the server's own Android push credentials, as Android clients need it.
class FirebaseOptions {
public:
    FirebaseOptions() = default;
    FirebaseOptions(const QString& projectId, const QString& applicationId, const QString& apiKey);

    const QString& projectId() const { return m_projectId; }
    const QString& applicationId() const { return m_applicationId; }
    const QString& apiKey() const { return m_apiKey; }

    QString toString() const;

    bool operator==(const FirebaseOptions& other) const = default;

private:
    QString m_projectId;
    QString m_applicationId;
    QString m_apiKey;
};
