/*
 * Takes the three values as they are, without checking them, so empty ones are kept, and lists
 * each under its member name in the text form.
 */
#include "FirebaseOptions.h"

#include "ToStringHelper.h"

FirebaseOptions::FirebaseOptions(const QString& projectId, const QString& applicationId,
                                 const QString& apiKey)
    : m_projectId(projectId), m_applicationId(applicationId), m_apiKey(apiKey) {}

QString FirebaseOptions::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_projectId", m_projectId)
        .append("m_applicationId", m_applicationId)
        .append("m_apiKey", m_apiKey)
        .toString();
}
