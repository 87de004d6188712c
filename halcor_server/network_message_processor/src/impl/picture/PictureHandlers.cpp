/*
 * Serves and stores the pictures of rooms and users. Requests for a single picture go through
 * findNews(), which compares modification times and loads the image only if the client's copy
 * differs. The handlers that store a picture apply the same size limit as findNews(), so what they
 * accept can also be sent later. Checksums cover whole groups of pictures, and thumbnails are
 * gathered one callback at a time before a single answer goes out.
 */
#include "Engine.h"
#include "EngineError.h"
#include "HalcorServer.h"
#include "RequestHandlerFactory.h"
#include "RoomEngine.h"
#include "RoomPictureEngine.h"
#include "RoomSet.h"
#include "User.h"
#include "UserEngine.h"
#include "UserPictureEngine.h"
#include "UserSet.h"
#include "UserToRoomRelationEngine.h"
#include "core/MessageLimits.h"
#include "room_picture/RoomPictureRequest.h"
#include "room_picture/RoomPictureResponse.h"
#include "room_picture/RoomPicturesChecksumRequest.h"
#include "room_picture/RoomPicturesChecksumResponse.h"
#include "room_picture/SetRoomPictureRequest.h"
#include "user_picture/SetUserPictureRequest.h"
#include "user_picture/UserPictureRequest.h"
#include "user_picture/UserPictureResponse.h"
#include "user_picture/UserPicturesChecksumRequest.h"
#include "user_picture/UserPicturesChecksumResponse.h"
#include "user_picture/UserThumbnailsRequest.h"
#include "user_picture/UserThumbnailsResponse.h"

#include <QPointer>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

// No client could read the message that carries it.
bool isTooLarge(const QByteArray& imageData) {
    // A picture of exactly the maximum size is still accepted.
    return imageData.size() > MessageLimits::MaxFileDataSize;
}

// Only a picture that the client lacks is worth sending.
template <class FindPicture>
auto findNews(qint64 storedLastModifiedUtcMillis, qint64 clientsLastModifiedUtcMillis,
              FindPicture findPicture) {
    using News = std::pair<PictureStatus, decltype(findPicture())>;
    // A time of -1 means that no picture is stored. This comes before the comparison, so a client
    // that sends -1 as well hears StatusNotFound and not StatusNotModified.
    if (storedLastModifiedUtcMillis == -1)
        return News(PictureStatus::StatusNotFound, {});
    // Any difference counts, not just a newer stored picture: with 500 stored and 700 from the
    // client, the picture is sent. Only equal times spare the client the download.
    if (storedLastModifiedUtcMillis == clientsLastModifiedUtcMillis)
        return News(PictureStatus::StatusNotModified, {});
    // The image is loaded no earlier than here, so the two answers above cost no more than reading
    // a time.
    const auto picture = findPicture();
    if (isTooLarge(picture.imageData())) // older servers stored such, too
        return News(PictureStatus::StatusNotFound, {});
    return News(PictureStatus::CreatedOrUpdated, picture);
}

class RoomPictureRequestHandler : public WithLargeAnswer<Handler<RoomPictureRequest, RoomPictureResponse>> {
    Response handle() override {
        const RoomPictureEngine* pictureEngine = engine()->roomPictureEngine();
        const qint64 roomId = m_request.roomId();
        // The lambda may capture by reference, because findNews() calls it, if at all, before it
        // returns.
        const auto [status, picture] =
            findNews(pictureEngine->roomPictureLastModifiedUtcMillisByRoomId(roomId),
                     m_request.roomPictureLastModifiedUtcMillis(),
                     [&] { return pictureEngine->findRoomPictureByRoomId(roomId); });
        return answer(status, roomId, picture);
    }
};

class UserPictureRequestHandler : public WithLargeAnswer<Handler<UserPictureRequest, UserPictureResponse>> {
    Response handle() override {
        const UserPictureEngine* pictureEngine = engine()->userPictureEngine();
        // This is the user whose picture is wanted; userId() would be the requester.
        const qint64 pictureUserId = m_request.userId();
        const auto [status, picture] =
            findNews(pictureEngine->userPictureLastModifiedUtcMillisByUserId(pictureUserId),
                     m_request.userPictureLastModifiedUtcMillis(),
                     [&] { return pictureEngine->findUserPictureByUserId(pictureUserId); });
        return answer(status, pictureUserId, picture);
    }
};

class SetRoomPictureRequestHandler : public Handler<SetRoomPictureRequest, SetRoomPictureResponse> {
    // The room is checked before anything is written, so a failure leaves the stored picture as it
    // was.
    Response handle() override {
        const qint64 roomId = m_request.roomId();
        if (engine()->roomEngine()->findRoomByRoomId(roomId).isNull())
            return failure(EngineError::msgRoomNotFoundByRoomId(roomId));
        // Refused already here, as findNews() would otherwise report the stored picture as not
        // found.
        if (isTooLarge(m_request.roomPictureData()))
            return failure(u"The picture is too large."_s);
        RoomPictureEngine* pictureEngine = engine()->roomPictureEngine();
        // Empty data is the request to remove the picture; there is no separate request for that
        // here.
        if (m_request.roomPictureData().isEmpty())
            pictureEngine->deleteRoomPictureByRoomId(roomId);
        else
            pictureEngine->createOrUpdateRoomPicture(roomId, m_request.roomPictureData(),
                                                     m_request.roomPictureProperties());
        return answer();
    }
};

class SetUserPictureRequestHandler : public Handler<SetUserPictureRequest, SetUserPictureResponse> {
    // Works like the handler for rooms: unknown user and oversized image fail first, then empty
    // data deletes and other data replaces the picture.
    Response handle() override {
        const qint64 pictureUserId = m_request.userId();
        if (engine()->userEngine()->findUserByUserId(pictureUserId).isNull())
            return failure(EngineError::msgUserNotFoundByUserId(pictureUserId));
        if (isTooLarge(m_request.userPictureData()))
            return failure(u"The picture is too large."_s);
        UserPictureEngine* pictureEngine = engine()->userPictureEngine();
        if (m_request.userPictureData().isEmpty())
            pictureEngine->deleteUserPictureByUserId(pictureUserId);
        else
            pictureEngine->createOrUpdateUserPicture(pictureUserId, m_request.userPictureData(),
                                                     m_request.userPictureProperties());
        return answer();
    }
};

class RoomPicturesChecksumRequestHandler
    : public Handler<RoomPicturesChecksumRequest, RoomPicturesChecksumResponse> {
    Response handle() override {
        // The checksum covers the rooms of the requester only, so two users may get different ones
        // from the same server.
        const FlatSet<qint64> roomIds = engine()->roomEngine()->roomsByUserId(userId()).roomIds();
        return answer(engine()->roomPictureEngine()->roomPicturesChecksumByRoomIds(roomIds));
    }
};

class UserPicturesChecksumRequestHandler
    : public Handler<UserPicturesChecksumRequest, UserPicturesChecksumResponse> {
    Response handle() override {
        const UserPictureEngine* pictureEngine = engine()->userPictureEngine();
        // One checksum covers the users who share a room with the requester, the other all users.
        // Both are made by the same method, so the compiler wouldn't notice if they were swapped
        // in the answer.
        const FlatSet<qint64> knownUserIds =
            engine()->userToRoomRelationEngine()->userIdsByMutualRooms(userId());
        const FlatSet<qint64> allUserIds = engine()->userEngine()->allUsers().userIds();
        return answer(pictureEngine->usersPicturesChecksumByUsersIds(knownUserIds),
                      pictureEngine->usersPicturesChecksumByUsersIds(allUserIds));
    }
};

// Asks for each thumbnail separately and answers once all are there. start() sends out the
// lookups, onThumbnail() collects their results, and the one that completes the map finalizes the
// request.
class UserThumbnailsRequestHandler
    : public AsynchronousHandler<UserThumbnailsRequest, UserThumbnailsResponse> {
    void start() override {
        holdBackNextMessages();
        // Without users no callback would ever come, and the request would stay unanswered.
        if (m_request.userIds().isEmpty())
            return finalize(answer(m_thumbnails));
        for (const qint64 pictureUserId : m_request.userIds()) {
            const auto then = guarded([this, pictureUserId](const QByteArray& thumbnail) {
                onThumbnail(pictureUserId, thumbnail);
            });
            engine()->userPictureEngine()->findUserThumbnailByUserId(
                pictureUserId, [handler = QPointer(this), then](const QByteArray& thumbnail) {
                    // The handler may be gone by the time a thumbnail arrives. The QPointer is
                    // null then, and the callback, which holds a plain pointer to the handler,
                    // must not run.
                    if (handler)
                        then(thumbnail);
                });
        }
    }

    void onThumbnail(qint64 pictureUserId, const QByteArray& thumbnail) {
        m_thumbnails.insert(pictureUserId, thumbnail);
        // With three users the first two results only fill the map, and the third sends the
        // answer. An empty thumbnail counts too, so every user asked for needs a callback, even
        // one without a picture.
        if (m_thumbnails.size() == m_request.userIds().size())
            whenThereIsRoom([this] { finalize(answer(m_thumbnails)); });
    }

    // Filled by onThumbnail(), by user ID; the order in which the results arrive doesn't matter.
    QMap<qint64, QByteArray> m_thumbnails;
};

} // namespace

HandlerTable pictureHandlers() {
    return handlerTable<RoomPictureRequestHandler, RoomPicturesChecksumRequestHandler,
                        SetRoomPictureRequestHandler, SetUserPictureRequestHandler, UserPictureRequestHandler,
                        UserPicturesChecksumRequestHandler, UserThumbnailsRequestHandler>();
}

} // namespace network_message_processor_impl
