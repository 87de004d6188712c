/*
 * Turns the outcome of a request into bytes and back. Success is the empty array in both
 * directions; an error is a list of two elements, the code and then the text.
 */
#include "ResponseError.h"

#include "ArgReader.h"
#include "ToStringHelper.h"

#include <QDebug>

namespace client_server_protocol {

QByteArray ResponseError::toByteArray() const {
    if (!hasError())
        return QByteArray();
    ArgList args;
    // The order must match the reads in fromByteArray().
    args.appendInt8(m_errorCode);
    args.appendString(m_errorText);
    return args.data();
}

ResponseError ResponseError::fromByteArray(const QByteArray& bytes) {
    if (bytes.isEmpty())
        return ResponseError();
    ArgList args;
    if (!ArgList::fromByteArray(bytes, &args)) {
        qCritical() << "Invalid serializedResponseError";
        return ResponseError();
    }
    ArgReader reader(args);
    ResponseError error;
    error.m_errorCode = reader.nextInt8();
    error.m_errorText = reader.nextString();
    // One check after both reads is enough, as the reader remembers a failure. A half-filled error
    // is dropped here, not returned.
    if (reader.hasError()) {
        qCritical().nospace() << "Wrong args; it=" << reader.toLogString(ArgList::Secrets::Shown);
        return ResponseError();
    }
    return error;
}

QString ResponseError::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_errorCode", m_errorCode)
        .append("m_errorText", m_errorText)
        .toString();
}

} // namespace client_server_protocol
