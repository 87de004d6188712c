#pragma once

#include <QString>

namespace push_token_provider_impl {

class OpenSslError {
public:
    // With the oldest error that OpenSSL still holds; it forgets them all.
    static QString formatErrorString(const char* text);
};

} // namespace push_token_provider_impl
