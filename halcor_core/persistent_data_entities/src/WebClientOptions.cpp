#include "WebClientOptions.h"

#include "ArgReader.h"
#include "ToStringHelper.h"

#include <QDebug>

WebClientOptions::WebClientOptions(bool isWebApiEnabled, bool isWebClientEnabled)
    : m_isNull(false), m_isWebApiEnabled(isWebApiEnabled), m_isWebClientEnabled(isWebClientEnabled) {}

const WebClientOptions& WebClientOptions::defaultValue() {
    static const WebClientOptions options(true, true);
    return options;
}

QByteArray WebClientOptions::toByteArray() const {
    if (m_isNull)
        return {};
    ArgList args;
    args.appendBool(m_isWebApiEnabled);
    args.appendBool(m_isWebClientEnabled);
    return args.data();
}

WebClientOptions WebClientOptions::fromByteArray(const QByteArray& bytes) {
    if (bytes.isEmpty())
        return {};
    ArgReader reader(bytes);
    const WebClientOptions options{reader.nextBool(), reader.nextBool()};
    if (reader.hasError()) {
        qCritical() << reader.errorText();
        return {};
    }
    return options;
}

QString WebClientOptions::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_isWebApiEnabled", m_isWebApiEnabled)
        .append("m_isWebClientEnabled", m_isWebClientEnabled)
        .toString();
}
