#pragma once

#include <QObject>
#include <QTimer>

namespace network_message_processor_impl {

struct EmailAddressVerificationData {
    QString userName = {};
    QString emailAddress = {};
    QString emailAddressKey = {};
    QString verificationCode = {};
    qint64 createdUtcMillis = 0;
};

// The codes that were mailed in the last five minutes: one for each user name and for each address.
class EmailAddressVerificationDataPool : public QObject {
    Q_OBJECT

public:
    explicit EmailAddressVerificationDataPool(QObject* parent);

    // Gives the new code.
    QString insert(const QString& userName, const QString& emailAddress);
    bool isCodeValid(const QString& userName, const QString& emailAddress,
                     const QString& verificationCode) const;

private:
    void dropExpired();

    QList<EmailAddressVerificationData> m_entries; // the oldest first
    QTimer m_timer;
};

} // namespace network_message_processor_impl
