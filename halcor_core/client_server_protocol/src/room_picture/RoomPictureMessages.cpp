/*
 * Expands DEFINE_MESSAGE for fetching, setting and announcing room pictures and for their
 * checksum, and writes three describe() texts by hand. PictureSerializers.h is included because
 * the headers only forward-declare RoomPictureSerializer.
 */
#include "PictureSerializers.h"
#include "RoomPictureChangedEvent.h"
#include "RoomPictureRequest.h"
#include "RoomPictureResponse.h"
#include "RoomPicturesChecksumRequest.h"
#include "RoomPicturesChecksumResponse.h"
#include "SetRoomPictureRequest.h"

namespace client_server_protocol {

DEFINE_MESSAGE(RoomPicturesChecksumRequest)
DEFINE_MESSAGE(RoomPicturesChecksumResponse)
DEFINE_MESSAGE(RoomPictureRequest)
DEFINE_MESSAGE(RoomPictureResponse)
DEFINE_MESSAGE(RoomPictureChangedEvent)
DEFINE_MESSAGE(SetRoomPictureRequest)
DEFINE_MESSAGE(SetRoomPictureResponse)

void RoomPictureRequest::describe(ToStringHelper& text) const {
    text.append("requestId()", requestId())
        .append("roomId()", m_roomId)
        .append("roomPictureLastModifiedUtcMillis()", m_roomPictureLastModifiedUtcMillis);
}

void RoomPictureResponse::describe(ToStringHelper& text) const {
    // Unlike the two requests, this text labels its values by field name and leaves the request id
    // out.
    text.append("m_status", m_status).append("m_roomId", m_roomId).append("m_roomPicture", m_roomPicture);
}

void SetRoomPictureRequest::describe(ToStringHelper& text) const {
    // The image data is given by size only, so the text stays short for a large picture.
    text.append("requestId()", requestId())
        .append("roomId()", m_roomId)
        .append("roomPictureData().size()", m_roomPictureData.size())
        .append("roomPictureProperties()", m_roomPictureProperties);
}

} // namespace client_server_protocol
