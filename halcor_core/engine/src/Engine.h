#pragma once

#include <QObject>

#include <functional>

class AttachmentDownloadTaskEngine;
class AttachmentEngine;
class AttachmentUploadTaskEngine;
class EngineEvent;
class LocalDataItemEngine;
class RoomEngine;
class RoomPictureEngine;
class ServerPropertyEngine;
class TextMessageEngine;
class UserEngine;
class UserPictureEngine;
class UserSessionSnapshotEngine;
class UserToRoomRelationEngine;

// The one way to read and change stored data: a sub-engine for each kind of
// record, and one signal that tells of every change. Each call may throw when
// the disk fails: whoever still has something to do afterwards guards it.
class Engine : public QObject {
    Q_OBJECT
public:
    using QObject::QObject;

    // The engine also serves programs with a window, which leave some decisions to their server.
    static bool isClientSide();
    static bool isServerSide() { return !isClientSide(); }

    virtual UserEngine* userEngine() const = 0;
    virtual UserPictureEngine* userPictureEngine() const = 0;
    virtual RoomEngine* roomEngine() const = 0;
    virtual RoomPictureEngine* roomPictureEngine() const = 0;
    virtual UserToRoomRelationEngine* userToRoomRelationEngine() const = 0;
    virtual TextMessageEngine* textMessageEngine() const = 0;
    virtual AttachmentEngine* attachmentEngine() const = 0;
    virtual AttachmentUploadTaskEngine* attachmentUploadTaskEngine() const = 0;
    virtual AttachmentDownloadTaskEngine* attachmentDownloadTaskEngine() const = 0;
    virtual LocalDataItemEngine* localDataItemEngine() const = 0;
    virtual ServerPropertyEngine* serverPropertyEngine() const = 0;
    virtual UserSessionSnapshotEngine* userSessionSnapshotEngine() const = 0;

    virtual const QString& databaseFilePathName() const = 0;
    virtual void clearStorageCache() const = 0;
    // For a change in many steps: it is stored as a whole, or this throws and nothing of it is. Once it
    // returns, no failure of the disk can take the change back. That costs a commit of its own.
    virtual void storeTogether(const std::function<void()>& change) = 0;

Q_SIGNALS:
    // Emitted after the change is stored and before the operation that made it
    // returns. The event lives no longer than the emit: connect directly, on
    // the engine's thread. An import of users sends none: whoever keeps copies
    // of users or memberships misses it.
    void engineEvent(const EngineEvent& event);
    // The database could not keep some of the latest changes that were told of: whoever holds copies of its
    // records has to read them again.
    void announcedChangesLost();
};
