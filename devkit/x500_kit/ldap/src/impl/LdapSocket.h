#pragma once

#include <QSslSocket>
#include <QTimer>

namespace ldap_impl {

// Gives up connecting after a while, logs what happens, and accepts every certificate: directories inside an
// organisation seldom have one that others would trust.
class LdapSocket : public QSslSocket {
    Q_OBJECT

public:
    explicit LdapSocket(QObject* parent);
    ~LdapSocket() override;

private:
    void onStateChanged(QAbstractSocket::SocketState state);
    void onServiceTimerTimeout();
    void onSslErrors(const QList<QSslError>& errors);
    QString peer() const;

    QTimer m_serviceTimer;
};

} // namespace ldap_impl
