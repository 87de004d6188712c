/*
 * Declares the data response that returns thumbnail images keyed by user id, and the field type
 * that encodes the map.
 */
#pragma once

#include "core/Message.h"

#include <QMap>

namespace client_server_protocol {

// Their number, then each user's id and image.
struct UserThumbnails {
    using Value = QMap<qint64, QByteArray>;
    // Just the count is certain to be there, since an empty map writes no pairs.
    static constexpr auto elements = Int32::elements;

    static void write(ArgList* args, const Value& thumbnails);
    static bool read(const ArgList& args, qint64 index, Value* thumbnails);
    static void describe(ToStringHelper* text, const char* label, const Value& thumbnails);
};

class UserThumbnailsResponse : public Response {
    DATA_RESPONSE(UserThumbnailsResponse, (userThumbnails, UserThumbnails))
};

} // namespace client_server_protocol
