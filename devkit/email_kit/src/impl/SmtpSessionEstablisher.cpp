#include "SmtpSessionEstablisher.h"

#include "SmtpSocket.h"

#include <QSslSocket>

using namespace Qt::StringLiterals;

namespace email_kit_impl {

namespace {

constexpr qsizetype MaxExtensions = 100; // what answers at the address may never end

} // namespace

SmtpSessionEstablisher::SmtpSessionEstablisher(SmtpSocket* socket) : QObject(socket), m_socket(socket) {
    const bool isEncryptedFromStart = socket->config().protocol == SmtpClientConfig::Smtps;
    qInfo().noquote() << "Starting" << (isEncryptedFromStart ? "SMTPS" : "SMTP") << "session...";
    connect(socket, &SmtpSocket::lineReceived, this, &SmtpSessionEstablisher::onLineReceived);
    if (isEncryptedFromStart)
        startEncryption();
}

void SmtpSessionEstablisher::onLineReceived(const SmtpLine& line) {
    if (m_step == Step::Ehlo && m_extensions.size() < MaxExtensions)
        m_extensions.insert(line.firstWord, line.rest);
    if (!line.isLast)
        return;

    switch (m_step) {
    case Step::Greeting:
        if (line.code == 220)
            return sendEhlo();
        qInfo().noquote() << "SMTP Server opening message failure, code:" << line.code;
        Q_EMIT finished(SmtpSocketError::ServerFailed);
        return;
    case Step::Ehlo:
        return line.code == 250 ? onEhloReply() : fail("EHLO", line.code);
    case Step::StartTls:
        if (line.code != 220)
            return fail("STARTTLS procedure", line.code);
        m_step = Step::Encryption;
        m_socket->sslSocket()->readAll(); // what came in the clear must not pass for an encrypted answer
        connect(m_socket->sslSocket(), &QSslSocket::encrypted, this, &SmtpSessionEstablisher::sendEhlo);
        return startEncryption();
    case Step::Encryption:
        return;
    case Step::AuthLoginPrompt:
        return line.code == 334 ? onAuthLoginPrompt(line.firstWord) : fail("AUTH LOGIN procedure", line.code);
    case Step::AuthResult:
        if (line.code != 235)
            return fail("AUTH procedure", line.code, SmtpSocketError::AuthFailed);
        qInfo("SMTP session ready..");
        Q_EMIT finished(SmtpSocketError());
    }
}

void SmtpSessionEstablisher::onEhloReply() {
    qInfo() << "SMTP EHLO success. Available extensions:" << m_extensions;
    const SmtpClientConfig& config = m_socket->config();
    if (config.protocol != SmtpClientConfig::Smtp || config.isUnencryptedConnectionAllowed ||
        m_socket->sslSocket()->isEncrypted())
        return authenticate();
    if (m_extensions.contains(u"STARTTLS"_s)) {
        qInfo("Sending STARTTLS command...");
        return send("STARTTLS", Step::StartTls);
    }
    qWarning("SMTP Server doesn't support STARTTLS, but Client (config) requires encrypted connection");
    Q_EMIT finished(SmtpSocketError::EncryptionFailed);
}

void SmtpSessionEstablisher::onAuthLoginPrompt(const QString& prompt) {
    const QString credential = QString::fromUtf8(QByteArray::fromBase64(prompt.toLatin1()));
    if (credential.startsWith("USERNAME"_L1, Qt::CaseInsensitive)) {
        qInfo("Sending AUTH LOGIN USERNAME credential");
        return send(m_socket->config().userName.toUtf8().toBase64(), Step::AuthLoginPrompt);
    }
    if (credential.startsWith("PASSWORD"_L1, Qt::CaseInsensitive)) {
        qInfo("Sending AUTH LOGIN PASSWORD credential");
        return send(m_socket->config().password.toUtf8().toBase64(), Step::AuthResult);
    }
    qWarning() << "SMTP AUTH LOGIN procedure failed, server requested unknown credential:" << credential;
    Q_EMIT finished(SmtpSocketError::ServerFailed);
}

void SmtpSessionEstablisher::sendEhlo() {
    qInfo("Sending EHLO message...");
    m_extensions.clear();
    send("EHLO " + m_socket->config().host.toUtf8(), Step::Ehlo);
}

void SmtpSessionEstablisher::startEncryption() {
    qInfo("Starting client encryption...");
    m_socket->sslSocket()->startClientEncryption();
}

void SmtpSessionEstablisher::authenticate() {
    const QStringList mechanisms = m_extensions.value(u"AUTH"_s).toUpper().split(u' ', Qt::SkipEmptyParts);
    if (!mechanisms.contains("PLAIN"_L1)) {
        qInfo("Starting AUTH LOGIN...");
        return send("AUTH LOGIN", Step::AuthLoginPrompt);
    }
    qInfo("Starting AUTH PLAIN...");
    const QByteArray credentials =
        '\0' + m_socket->config().userName.toUtf8() + '\0' + m_socket->config().password.toUtf8();
    send("AUTH PLAIN " + credentials.toBase64(), Step::AuthResult);
}

void SmtpSessionEstablisher::send(const QByteArray& command, Step nextStep) {
    m_step = nextStep;
    m_socket->sslSocket()->write(command + "\r\n");
}

void SmtpSessionEstablisher::fail(const char* procedure, int code, SmtpSocketError error) {
    qWarning().noquote() << "SMTP" << procedure << "failed, code:" << code;
    Q_EMIT finished(error);
}

} // namespace email_kit_impl
