/*
 * Lets libFuzzer run arbitrary bytes through the frame reader and the response parser; results are
 * dropped, so only crashes and sanitizer reports count.
 */
#include "LdapFrameReader.h"
#include "LdapResponse.h"

using namespace ldap_impl;

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString&) {});
    return 0;
}

// What a directory sends, in two pieces.
extern "C" int LLVMFuzzerTestOneInput(const unsigned char* data, size_t size) {
    const QByteArray bytes(reinterpret_cast<const char*>(data), qsizetype(size));
    LdapFrameReader reader;
    // Five bytes arrive as two and three, so envelopes also get cut in the middle.
    for (const QByteArray& piece : {bytes.first(bytes.size() / 2), bytes.sliced(bytes.size() / 2)}) {
        reader.append(piece);
        while (const auto frame = reader.takeFrame())
            LdapResponse::fromByteArray(*frame);
    }
    return 0;
}
