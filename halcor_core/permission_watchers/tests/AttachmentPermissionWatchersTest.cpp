/*
 * Checks the attachment watchers against a table of situations. One slot builds five users, two
 * rooms and a few messages with files, denies single permissions, and adds rows that pair a
 * watcher with the answer it should hold; the other slot compares. The watchers are temporaries,
 * so what is checked is their answer straight after construction, not their reaction to events.
 */
#include "AttachmentPermissionWatchers.h"
#include "LogCapture.h"
#include "PermissionFixture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class AttachmentPermissionWatchersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Qt Test runs this before attachments(). The fixture ends with this function, so a row can't
    // lean on the engine during the comparison.
    void attachments_data() {
        PermissionFixture fixture;
        Engine* engine = fixture.get();
        // The numbers behind these lines are the ids. Some expected texts name them, so adding
        // users or rooms in another order breaks those rows. The administrator is put in neither
        // room.
        const qint64 root = fixture.addUser(u"root"_s, true);                        // 1
        const qint64 mod = fixture.addUser(u"mod"_s);                                // 2
        const qint64 ann = fixture.addUser(u"ann"_s);                                // 3
        const qint64 ben = fixture.addUser(u"ben"_s);                                // 4
        const qint64 low = fixture.addUser(u"low"_s);                                // 5
        const qint64 hall = fixture.addRoom(RoomType::Public, {mod, ann, ben, low}); // 1
        const qint64 attic = fixture.addRoom(RoomType::Public, {ben});               // 2
        fixture.setModerator(mod, hall);
        // Concerns files for messages ben has already written; sending files along with new ones
        // stays open to him.
        fixture.deny(ben, hall, {RoomPermission::CanAttachOrDeleteFilesInOwnTextMessagesInMainThread});
        // Both denials are for the main thread, so the rows on discussions can still expect a
        // grant for low.
        fixture.deny(low, hall,
                     {RoomPermission::CanEditOrDeleteOwnTextMessagesInMainThread,
                      RoomPermission::CanSendFilesIntoRoomInMainThread});
        const qint64 talk = fixture.addTextMessage(ann, hall);
        const qint64 benTalk = fixture.addTextMessage(ben, hall);
        const qint64 lowTalk = fixture.addTextMessage(low, hall);
        // The third argument makes this a comment on talk, so the rights for discussions apply to
        // it.
        const qint64 lowComment = fixture.addTextMessage(low, hall, talk);
        const qint64 file = fixture.addAttachment(talk);
        const qint64 benFile = fixture.addAttachment(benTalk);
        const qint64 lowFile = fixture.addAttachment(lowComment);
        const qint64 atticFile = fixture.addAttachment(fixture.addTextMessage(ben, attic));
        // An id that no record of this small fixture has.
        constexpr qint64 nothing = 99;
        constexpr auto notFound = "denied: Attachment not found by attachmentId=99.";
        constexpr auto rootNotInHall = "denied: UserToRoomRelation not found by userId=1 and roomId=1.";
        LogCapture log;
        PermissionTable table;

        using WithNew = CreateAttachmentWithNewTextMessagePermissionWatcher;
        table.row("with a new message", WithNew(hall, false, ben, engine), "granted");
        table.row("with a new message, not allowed", WithNew(hall, false, low, engine), "denied");
        table.row("with a new message, but in discussions", WithNew(hall, true, low, engine), "granted");
        // Being an administrator doesn't replace the membership here.
        table.row("with a new message, not in the room", WithNew(hall, false, root, engine), rootNotInHall);

        using ToExisting = CreateAttachmentForExistingTextMessagePermissionWatcher;
        table.row("to a message", ToExisting(talk, ann, engine), "granted");
        table.row("to a message, moderator", ToExisting(talk, mod, engine), "granted");
        table.row("to a message, somebody's", ToExisting(talk, ben, engine),
                  "denied: Requester is not the owner of this text message");
        // ben owns this message, but lacks the right to attach files to it.
        table.row("to a message, no files", ToExisting(benTalk, ben, engine), "denied");
        table.row("to a message, no editing", ToExisting(lowTalk, low, engine),
                  "denied: Since there is no permission to update a text message, "
                  "there is no permission to add an attachment to it.");
        table.row("to a message, but in discussions", ToExisting(lowComment, low, engine), "granted");
        table.row("to a message, nothing", ToExisting(nothing, ann, engine),
                  "denied: TextMessage not found by textMessageId=99.");
        table.row("to a message, not in the room", ToExisting(talk, root, engine), rootNotInHall);

        using Upload = UploadAttachmentPermissionWatcher;
        table.row("upload", Upload(file, ann, engine), "granted");
        // Granted although ben may not attach files to his own messages: the right to send files
        // into the room is enough for the upload.
        table.row("upload, into the room only", Upload(benFile, ben, engine), "granted");
        table.row("upload, moderator", Upload(file, mod, engine), "granted");
        table.row("upload, somebody's", Upload(file, ben, engine), "denied");
        table.row("upload, not allowed", Upload(file, low, engine), "denied");
        table.row("upload, but in discussions", Upload(lowFile, low, engine), "granted");
        table.row("upload, nothing", Upload(nothing, ann, engine), notFound);

        using Download = DownloadAttachmentPermissionWatcher;
        table.row("download", Download(file, low, engine), "granted");
        table.row("download, not in the room", Download(file, root, engine), rootNotInHall);
        // Without ids there is nothing that could be denied.
        table.row("download none", Download(FlatSet<qint64>(), ann, engine), "granted");
        table.row("download several", Download({file, benFile}, ann, engine), "granted");
        // The missing id stands first in the braces, yet the expected reason is that of atticFile
        // in room 2, so the answer doesn't follow the order of writing.
        table.row("download several, first denial", Download({nothing, atticFile, file}, ann, engine),
                  "denied: UserToRoomRelation not found by userId=3 and roomId=2.");
        table.row("download several, one missing", Download({nothing, file}, ann, engine), notFound);

        using Change = RenameOrDeleteAttachmentPermissionWatcher;
        table.row("rename", Change(file, ann, engine), "granted");
        // Unlike download, this is open to an administrator who isn't in the room.
        table.row("rename, administrator outside", Change(file, root, engine), "granted");
        table.row("rename, somebody's", Change(file, ben, engine),
                  "denied: The requester user is not the owner of this attachment");
        table.row("rename, not allowed", Change(benFile, ben, engine), "denied");
        table.row("rename, nothing", Change(nothing, ann, engine), notFound);

        using Move = MoveAttachmentToAnotherTextMessagePermissionWatcher;
        // Moving needs rights at both ends. mod has them as moderator, while ann in the next two
        // rows owns only the target message, then only the file.
        table.row("move", Move(benFile, talk, mod, engine), "granted");
        table.row("move, not from there", Move(benFile, talk, ann, engine), "denied");
        table.row("move, not to there", Move(file, benTalk, ann, engine), "denied");
    }

    void attachments() { PermissionTable::compare(); }
};

REGISTER_TEST(AttachmentPermissionWatchersTest)
#include "AttachmentPermissionWatchersTest.moc"
