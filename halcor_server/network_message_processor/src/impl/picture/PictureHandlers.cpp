#include "Engine.h"
#include "HalcorServer.h"
#include "RequestHandlerFactory.h"
#include "RoomEngine.h"
#include "RoomPictureEngine.h"
#include "RoomSet.h"
#include "UserEngine.h"
#include "UserPictureEngine.h"
#include "UserSet.h"
#include "UserToRoomRelationEngine.h"
#include "room_picture/RoomPictureRequest.h"
#include "room_picture/RoomPictureResponse.h"
#include "room_picture/RoomPicturesChecksumRequest.h"
#include "room_picture/RoomPicturesChecksumResponse.h"
#include "user_picture/UserPictureRequest.h"
#include "user_picture/UserPictureResponse.h"
#include "user_picture/UserPicturesChecksumRequest.h"
#include "user_picture/UserPicturesChecksumResponse.h"
#include "user_picture/UserThumbnailsRequest.h"
#include "user_picture/UserThumbnailsResponse.h"

#include <QPointer>

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

// Only a picture that the client lacks is worth sending.
PictureStatus compare(qint64 storedLastModifiedUtcMillis, qint64 clientsLastModifiedUtcMillis) {
    if (storedLastModifiedUtcMillis == -1)
        return PictureStatus::StatusNotFound;
    return storedLastModifiedUtcMillis == clientsLastModifiedUtcMillis ? PictureStatus::StatusNotModified
                                                                       : PictureStatus::CreatedOrUpdated;
}

class RoomPictureRequestHandler : public Handler<RoomPictureRequest, RoomPictureResponse> {
    Response handle() override {
        const RoomPictureEngine* pictureEngine = engine()->roomPictureEngine();
        const qint64 roomId = m_request.roomId();
        const PictureStatus status = compare(pictureEngine->roomPictureLastModifiedUtcMillisByRoomId(roomId),
                                             m_request.roomPictureLastModifiedUtcMillis());
        return answer(status, roomId,
                      status == PictureStatus::CreatedOrUpdated
                          ? pictureEngine->findRoomPictureByRoomId(roomId)
                          : RoomPicture());
    }
};

class UserPictureRequestHandler : public Handler<UserPictureRequest, UserPictureResponse> {
    Response handle() override {
        const UserPictureEngine* pictureEngine = engine()->userPictureEngine();
        const qint64 pictureUserId = m_request.userId();
        const PictureStatus status =
            compare(pictureEngine->userPictureLastModifiedUtcMillisByUserId(pictureUserId),
                    m_request.userPictureLastModifiedUtcMillis());
        return answer(status, pictureUserId,
                      status == PictureStatus::CreatedOrUpdated
                          ? pictureEngine->findUserPictureByUserId(pictureUserId)
                          : UserPicture());
    }
};

class RoomPicturesChecksumRequestHandler
    : public Handler<RoomPicturesChecksumRequest, RoomPicturesChecksumResponse> {
    Response handle() override {
        const FlatSet<qint64> roomIds = engine()->roomEngine()->roomsByUserId(userId()).roomIds();
        return answer(engine()->roomPictureEngine()->roomPicturesChecksumByRoomIds(roomIds));
    }
};

class UserPicturesChecksumRequestHandler
    : public Handler<UserPicturesChecksumRequest, UserPicturesChecksumResponse> {
    Response handle() override {
        const UserPictureEngine* pictureEngine = engine()->userPictureEngine();
        const FlatSet<qint64> knownUserIds =
            engine()->userToRoomRelationEngine()->userIdsByMutualRooms(userId());
        const FlatSet<qint64> allUserIds = engine()->userEngine()->allUsers().userIds();
        return answer(pictureEngine->usersPicturesChecksumByUsersIds(knownUserIds),
                      pictureEngine->usersPicturesChecksumByUsersIds(allUserIds));
    }
};

class UserThumbnailsRequestHandler
    : public AsynchronousHandler<UserThumbnailsRequest, UserThumbnailsResponse> {
    void startAndDeleteLater() override {
        setParent(server()); // which may end first
        for (const qint64 pictureUserId : m_request.userIds()) {
            engine()->userPictureEngine()->findUserThumbnailByUserId(
                pictureUserId, [handler = QPointer(this), pictureUserId](const QByteArray& thumbnail) {
                    if (!handler)
                        return;
                    handler->m_thumbnails.insert(pictureUserId, thumbnail);
                    handler->finalizeWhenComplete();
                });
        }
        finalizeWhenComplete();
    }

    void finalizeWhenComplete() {
        if (m_thumbnails.size() == m_request.userIds().size())
            finalize(answer(m_thumbnails));
    }

    QMap<qint64, QByteArray> m_thumbnails;
};

} // namespace

HandlerTable pictureHandlers() {
    return handlerTable<RoomPictureRequestHandler, RoomPicturesChecksumRequestHandler,
                        UserPictureRequestHandler, UserPicturesChecksumRequestHandler,
                        UserThumbnailsRequestHandler>();
}

} // namespace network_message_processor_impl
