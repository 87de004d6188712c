#pragma once

#include <QString>

// The same for all spellings that reach one mailbox.
inline QString emailAddressKey(const QString& emailAddress) {
    return emailAddress.trimmed().toLower();
}
