/*
 * Defines the user picture messages, and by hand the thumbnail encoding and one message text.
 * Thumbnails travel as a count followed by pairs of user id and image, an order that write and
 * read must keep alike.
 */
#include "PictureSerializers.h"
#include "SetUserPictureRequest.h"
#include "UserPictureChangedEvent.h"
#include "UserPictureRequest.h"
#include "UserPictureResponse.h"
#include "UserPicturesChecksumRequest.h"
#include "UserPicturesChecksumResponse.h"
#include "UserThumbnailsRequest.h"
#include "UserThumbnailsResponse.h"

namespace client_server_protocol {

DEFINE_MESSAGE(SetUserPictureRequest)
DEFINE_MESSAGE(SetUserPictureResponse)
DEFINE_MESSAGE(UserPictureChangedEvent)
DEFINE_MESSAGE(UserPictureRequest)
DEFINE_MESSAGE(UserPictureResponse)
DEFINE_MESSAGE(UserPicturesChecksumRequest)
DEFINE_MESSAGE(UserPicturesChecksumResponse)
DEFINE_MESSAGE(UserThumbnailsRequest)
DEFINE_MESSAGE(UserThumbnailsResponse)

void UserPictureResponse::describe(ToStringHelper& text) const {
    text.append("displayName(m_status)", m_status)
        .append("m_userId", m_userId)
        .append("m_userPicture", m_userPicture);
}

void UserThumbnails::write(ArgList* args, const Value& thumbnails) {
    // Two thumbnails thus take five elements: the count 2, then id, image, id, image, in ascending
    // order of id.
    args->appendInt32(int(thumbnails.size()));
    for (auto it = thumbnails.cbegin(); it != thumbnails.cend(); ++it) {
        args->appendInt64(it.key());
        args->appendByteArray(it.value());
    }
}

bool UserThumbnails::read(const ArgList& args, qint64 index, Value* thumbnails) {
    int count = 0;
    if (!args.getInt32(index++, &count))
        return false;
    for (int i = 0; i < count; ++i) {
        qint64 userId = 0;
        QByteArray image;
        // Each full pair moves index on by two. An id or image that cannot be read ends the
        // reading with false, while earlier pairs stay in the map.
        if (!args.getInt64(index++, &userId) || !args.getByteArray(index++, &image))
            return false;
        // A repeated user id replaces the image read before.
        thumbnails->insert(userId, image);
    }
    return true;
}

void UserThumbnails::describe(ToStringHelper* text, const char* label, const Value& thumbnails) {
    // Gives the number alone, so the image bytes stay out of the text.
    text->append(QString::fromLatin1(label) + QStringLiteral(".count()"), thumbnails.size());
}

} // namespace client_server_protocol
