#pragma once

#include <QByteArray>
#include <QString>

namespace client_server_protocol {

// The outcome part of every response; without an error it takes no bytes on the wire.
class ResponseError {
public:
    ResponseError() = default;
    explicit ResponseError(const QString& errorText) : m_errorCode(1), m_errorText(errorText) {}

    bool hasError() const { return m_errorCode != 0; }
    qint8 errorCode() const { return m_errorCode; }
    const QString& errorText() const { return m_errorText; }

    QByteArray toByteArray() const;
    // Bytes that cannot be read are logged and count as no error.
    static ResponseError fromByteArray(const QByteArray& bytes);
    QString toString() const;

private:
    qint8 m_errorCode = 0;
    QString m_errorText;
};

} // namespace client_server_protocol
