/*
 * Packs leading text messages into an ArgList up to a byte limit.
 */
#include "TextMessageSerializer.h"

namespace client_server_protocol {

QByteArray TextMessageSerializer::toByteArray(const TextMessageSet& textMessages, qsizetype maxSize,
                                              int* serializedCount) {
    ArgList args;
    for (const TextMessage& textMessage : textMessages) {
        args.appendByteArray(toByteArray(textMessage));
        // The size is known only after appending, so the message that exceeds it is taken out
        // again. If that is the first, the count is 0.
        if (args.data().size() > maxSize) {
            args.removeLast();
            break;
        }
    }
    if (serializedCount)
        *serializedCount = int(args.size());
    return args.data();
}

} // namespace client_server_protocol
