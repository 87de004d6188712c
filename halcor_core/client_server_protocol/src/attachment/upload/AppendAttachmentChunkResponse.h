#pragma once

#include "AppendAttachmentChunkError.h"
#include "core/Message.h"

namespace client_server_protocol {

// Behind the place of an error argument, which stays empty: the outcome is the chunk error.
template <class Type>
struct AfterUnusedBytes : Type {
    static constexpr std::array<ArgType::Value, 2> elements{ArgType::ByteArray, Type::elements[0]};

    static void write(ArgList* args, const typename Type::Value& value) {
        args->appendByteArray(QByteArray());
        Type::write(args, value);
    }
    static bool read(const ArgList& args, qint64 index, typename Type::Value* value) {
        return Type::read(args, index + 1, value);
    }
};

class AppendAttachmentChunkResponse : public Response {
    DATA_RESPONSE(AppendAttachmentChunkResponse, (attachmentId, AfterUnusedBytes<Int64>),
                  (chunkError, Optional<Enum<AppendAttachmentChunkError>>))
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
