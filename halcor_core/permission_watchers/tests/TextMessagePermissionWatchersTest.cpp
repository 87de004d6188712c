/*
 * Checks who may write, edit, delete and convert text messages, create issues and meetings, and
 * change the properties of an issue. textMessages_data() prepares one public room with a
 * moderator, two members with restricted rights and a few messages, then records the answers in a
 * PermissionTable for textMessages() to compare. Many rows come in pairs that differ in one
 * circumstance, such as the author, the role, or main thread against discussion.
 */
#include "TextMessagePermissionWatchers.h"
#include "LogCapture.h"
#include "PermissionFixture.h"
#include "Storage.h"
#include "TestRegistry.h"
#include "TextMessage.h"

using namespace Qt::StringLiterals;

class TextMessagePermissionWatchersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void textMessages_data() {
        PermissionFixture fixture;
        Engine* engine = fixture.get();
        const qint64 root = fixture.addUser(u"root"_s, true); // 1
        const qint64 mod = fixture.addUser(u"mod"_s);         // 2
        const qint64 ann = fixture.addUser(u"ann"_s);         // 3
        const qint64 ben = fixture.addUser(u"ben"_s);         // 4
        const qint64 low = fixture.addUser(u"low"_s);         // 5
        // root is left out on purpose of the rows: as an administrator outside the room, root may
        // edit messages but not change issue properties.
        const qint64 hall = fixture.addRoom(RoomType::Public, {mod, ann, ben, low});
        fixture.setModerator(mod, hall);
        // ben may not touch unrelated issues, so the grant in the assignee row can come only from
        // being assigned.
        fixture.deny(ben, hall, {RoomPermission::CanChangePropertiesOfUnrelatedIssues});
        // The denial for the main thread reaches further than its name: editing there and creating
        // issues and meetings fall with it. Discussions are not affected.
        fixture.deny(low, hall,
                     {RoomPermission::CanSendTextMessagesInMainThread,
                      RoomPermission::CanChangePropertiesOfUnrelatedIssues});
        const qint64 talk = fixture.addTextMessage(ann, hall);
        const qint64 lowTalk = fixture.addTextMessage(low, hall);
        // A comment on talk, and so part of a discussion, where low still has all rights to write
        // and edit.
        const qint64 lowComment = fixture.addTextMessage(low, hall, talk);
        const qint64 issue = addIssue(&fixture, ann, hall, {ben});
        // Has no assignees, so apart from its author low everybody is unrelated to it.
        const qint64 lowIssue = addIssue(&fixture, low, hall, {});
        constexpr qint64 nothing = 99;
        constexpr auto notFound = "denied: TextMessage not found by textMessageId=99.";
        constexpr auto notOwner = "denied: Requester is not the owner of this text message";
        LogCapture log;
        PermissionTable table;

        using Issues = CreateIssuesPermissionWatcher;
        table.row("create issues", Issues(hall, ann, engine), "granted");
        // low was never denied this directly; it follows from the denial for the main thread.
        table.row("create issues, not allowed", Issues(hall, low, engine), "denied");

        using Meetings = CreateMeetingsPermissionWatcher;
        table.row("create meetings", Meetings(hall, false, ann, engine), "granted");
        table.row("create meetings, not allowed", Meetings(hall, false, low, engine), "denied");
        // ann may create meetings, as the first row shows, but the second argument marks this one
        // as a comment, where nobody gets one.
        table.row("create meetings, as a comment", Meetings(hall, true, ann, engine),
                  "denied: Creating meetings in discussion is forbidden");

        using Create = CreateTextMessagePermissionWatcher;
        table.row("write", Create(hall, false, ann, engine), "granted");
        table.row("write, not in the main thread", Create(hall, false, low, engine), "denied");
        table.row("write, but in discussions", Create(hall, true, low, engine), "granted");
        table.row("write an issue", Create(hall, false, TextMessageType::Issue, ann, engine), "granted");
        // low may write comments, but an issue needs its own right even in a discussion.
        table.row("write an issue, as a comment", Create(hall, true, TextMessageType::Issue, low, engine),
                  "denied");
        table.row("write a meeting, as a comment", Create(hall, true, TextMessageType::Meeting, ann, engine),
                  "denied: Creating meetings in discussion is forbidden");

        using Update = UpdateTextMessagePermissionWatcher;
        table.row("edit", Update(talk, ann, engine), "granted");
        table.row("edit, moderator", Update(talk, mod, engine), "granted");
        // The administrator role is enough here without membership in hall.
        table.row("edit, administrator outside", Update(talk, root, engine), "granted");
        table.row("edit, somebody's", Update(talk, ben, engine), notOwner);
        // Being the author does not help: low has lost editing in the main thread. The next row
        // asks the same for a comment and is granted.
        table.row("edit, not allowed", Update(lowTalk, low, engine), "denied");
        table.row("edit, but in discussions", Update(lowComment, low, engine), "granted");
        table.row("edit, nothing", Update(nothing, ann, engine), notFound);
        table.row("change the type", Update(talk, TextMessageType::Issue, ann, engine), "granted");
        // Asked by an administrator, so the unchanged type alone leads to the denial.
        table.row("change the type, same", Update(talk, TextMessageType::Regular, root, engine),
                  "denied: Text message is already has the same text message type");
        table.row("change the type, comment", Update(lowComment, TextMessageType::Meeting, mod, engine),
                  "denied: Creating meetings in discussion is forbidden");
        // low may edit this comment, but turning it into an issue also needs the right to create
        // issues.
        table.row("change the type, no issues", Update(lowComment, TextMessageType::Issue, low, engine),
                  "denied");

        using Delete = DeleteTextMessagePermissionWatcher;
        table.row("delete", Delete(talk, ann, engine), "granted");
        table.row("delete, moderator", Delete(talk, mod, engine), "granted");
        table.row("delete, somebody's", Delete(talk, ben, engine), notOwner);
        // Deleting one's own message depends on the same right as editing it.
        table.row("delete, not allowed", Delete(lowTalk, low, engine), "denied");
        table.row("delete, nothing", Delete(nothing, ann, engine), notFound);

        using SetIssue = SetIssuePropertyPermissionWatcher;
        table.row("issue, moderator", SetIssue(issue, mod, engine), "granted");
        table.row("issue, assignee", SetIssue(issue, ben, engine), "granted");
        // low may neither edit in the main thread nor change unrelated issues, so authorship alone
        // decides.
        table.row("issue, author who may not edit", SetIssue(lowIssue, low, engine), "granted");
        // ann is neither author nor assignee, but has not been denied the right for unrelated
        // issues. low, in the next row, has.
        table.row("issue, unrelated", SetIssue(lowIssue, ann, engine), "granted");
        table.row("issue, unrelated, not allowed", SetIssue(issue, low, engine), "denied");
        table.row("issue, is none", SetIssue(talk, ben, engine), "denied: Issue expected");
        table.row("issue, nothing", SetIssue(nothing, ann, engine), notFound);
        table.row("issue, nobody", SetIssue(issue, 99, engine), "denied: User not found by userId=99.");
        // Unlike editing, this asks for membership in the room, even from an administrator.
        table.row("issue, administrator outside", SetIssue(issue, root, engine),
                  "denied: UserToRoomRelation not found by userId=1 and roomId=1.");
    }

    void textMessages() { PermissionTable::compare(); }

private:
    // Writes the issue straight to storage, since the row needs its assignees set from the start.
    // It is called before the watchers are built, so they find it in place.
    static qint64 addIssue(const PermissionFixture* fixture, qint64 userId, qint64 roomId,
                           const FlatSet<qint64>& assignees) {
        TextMessageDao* dao = fixture->storage()->textMessageDao();
        // The id is taken first because the message is constructed with it and the caller needs it
        // for the rows.
        const qint64 textMessageId = dao->nextTextMessageId();
        TextMessageProperties properties;
        properties.setIssueAssignees(assignees);
        dao->insertTextMessage(TextMessage(textMessageId, userId, roomId, 0, TextMessageType::Issue,
                                           TextMarkupType::TextPlain, u"text"_s, properties, 1000, 1000));
        return textMessageId;
    }
};

REGISTER_TEST(TextMessagePermissionWatchersTest)
#include "TextMessagePermissionWatchersTest.moc"
