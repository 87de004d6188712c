/*
 * Gives room and user pictures one shared field list, in which only the owner's id and the type of
 * the properties differ. A change to the list alters the byte form of both.
 */
#pragma once

#include "RecordSerializer.h"
#include "RoomPicture.h"
#include "UserPicture.h"

namespace client_server_protocol {

// ownerId points to the member with the room's or the user's id.
template <class Picture, class Properties, auto ownerId>
using PictureSerializer =
    RecordSerializer<Picture, Field<Int64, ownerId>, Field<ByteArray, &Picture::imageData>,
                     Field<SelfEncoded<Properties>, &Picture::properties>,
                     Field<Int64, &Picture::createdUtcMillis>, Field<Int64, &Picture::lastModifiedUtcMillis>>;

class RoomPictureSerializer
    : public PictureSerializer<RoomPicture, RoomPictureProperties, &RoomPicture::roomId> {};
class UserPictureSerializer
    : public PictureSerializer<UserPicture, UserPictureProperties, &UserPicture::userId> {};

} // namespace client_server_protocol
