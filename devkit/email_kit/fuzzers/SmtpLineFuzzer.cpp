#include "SmtpLine.h"

// A line that a mail server sends.
extern "C" int LLVMFuzzerTestOneInput(const unsigned char* data, size_t size) {
    email_kit_impl::SmtpLine::fromByteArray(QByteArray(reinterpret_cast<const char*>(data), qsizetype(size)));
    return 0;
}
