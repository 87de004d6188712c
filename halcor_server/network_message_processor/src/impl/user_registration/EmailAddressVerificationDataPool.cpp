/*
 * Hands out verification codes, keeps them in memory and compares typed codes with them. A new
 * entry goes to the end of the list, which keeps it sorted by age, and dropExpired() relies on
 * that order. The timer runs only while there are entries.
 */
#include "EmailAddressVerificationDataPool.h"

#include "EmailAddressKey.h"
#include "RandomUtil.h"

#include <QDateTime>

#include <chrono>

using namespace std::chrono_literals;

namespace network_message_processor_impl {

namespace {

constexpr qint64 LifetimeInMillis = 300'000;

// A code made at 1'000'000 still counts at 1'300'000 and is expired from 1'300'001 on.
bool isExpired(const EmailAddressVerificationData& data) {
    return data.createdUtcMillis + LifetimeInMillis < QDateTime::currentMSecsSinceEpoch();
}

} // namespace

EmailAddressVerificationDataPool::EmailAddressVerificationDataPool(QObject* parent) : QObject(parent) {
    connect(&m_timer, &QTimer::timeout, this, &EmailAddressVerificationDataPool::dropExpired);
}

QString EmailAddressVerificationDataPool::insert(const QString& userName, const QString& emailAddress) {
    const QString key = emailAddressKey(emailAddress);
    // One match is enough: a new code for the same name, or for the same mailbox under another
    // name, ends the earlier one.
    m_entries.removeIf([&](const EmailAddressVerificationData& data) {
        return data.userName == userName || data.emailAddressKey == key;
    });
    const QString code = QString::fromLatin1(RandomUtil::randomByteArray(8).toHex().toUpper());
    m_entries.append({userName, emailAddress, key, code, QDateTime::currentMSecsSinceEpoch()});
    // Starting a running timer would begin its second anew, and frequent inserts could then keep
    // dropExpired() from ever running.
    if (!m_timer.isActive())
        m_timer.start(1s);
    return code;
}

bool EmailAddressVerificationDataPool::isCodeValid(const QString& userName, const QString& emailAddress,
                                                   const QString& verificationCode) const {
    // The address must be the same text as in insert(), not just have the same key. Expiry is
    // tested here too, as the timer may be up to a second late.
    return std::any_of(m_entries.begin(), m_entries.end(), [&](const EmailAddressVerificationData& data) {
        return data.userName == userName && data.emailAddress == emailAddress &&
               data.verificationCode == verificationCode && !isExpired(data);
    });
}

void EmailAddressVerificationDataPool::dropExpired() {
    m_entries.erase(m_entries.begin(), std::find_if_not(m_entries.begin(), m_entries.end(), isExpired));
    if (m_entries.isEmpty())
        m_timer.stop();
}

} // namespace network_message_processor_impl
