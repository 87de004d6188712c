#include "PermissionChecker.h"
#include "EngineFixture.h"
#include "LogCapture.h"
#include "Requester.h"
#include "RoomType.h"
#include "ServerPropertyEngine.h"
#include "TestRegistry.h"
#include "attachment/create/CreateAttachmentRequest.h"
#include "attachment/move_to_another_text_message/MoveAttachmentToAnotherTextMessageRequest.h"
#include "text_message/create/CreateTextMessageRequest.h"
#include "text_message/update/UpdateTextMessageRequest.h"
#include "user_session/UserSessionInfosRequest.h"
#include "user_to_room_relation/RemoveUserFromPublicRoomRequest.h"
#include "user_to_room_relation/SetPublicRoomModeratorRequest.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;
using namespace network_message_processor_impl;

// The rules have tests of their own; these are about what they are asked.
class PermissionCheckerTest : public QObject {
    Q_OBJECT

    std::unique_ptr<EngineFixture> m_engine;
    std::unique_ptr<LogCapture> m_log;
    qint64 m_ann = 0;
    qint64 m_bob = 0;
    qint64 m_roomId = 0;

    QString answer(const NetworkMessage& message, qint64 userId) const {
        return PermissionChecker::checkPermission(message, Requester(userId, m_engine->get())).displayText();
    }
    void deny(RoomPermission::Value permission) const {
        RoomPermissions permissions = m_engine->get()->serverPropertyEngine()->basicPublicRoomPermissions();
        permissions.setState(permission, PermissionState::Denied);
        m_engine->get()->serverPropertyEngine()->setBasicPublicRoomPermissions(permissions);
    }

private Q_SLOTS:
    void init() {
        m_log = std::make_unique<LogCapture>();
        m_engine = std::make_unique<EngineFixture>();
        m_engine->addRoom(RoomType::Public, {m_engine->addUser(u"admin"_s, true)});
        m_ann = m_engine->addUser(u"ann"_s);
        m_bob = m_engine->addUser(u"bob"_s);
        m_roomId = m_engine->addRoom(RoomType::Public, {m_ann, m_bob});
    }
    void cleanup() {
        m_engine.reset();
        m_log.reset();
    }

    void messagesWithoutTextAreForFiles() {
        deny(RoomPermission::CanSendFilesIntoRoomInMainThread);
        deny(RoomPermission::CanSendTextMessagesInDiscussion);
        const auto create = [this](qint64 parentId, const QString& text) {
            return answer(CreateTextMessageRequest(1, m_roomId, parentId, TextMessageType::Regular,
                                                   TextMarkupType::TextPlain, text, QByteArray()),
                          m_ann);
        };
        QCOMPARE(create(0, u"text"_s), u"Permission granted."_s);
        QCOMPARE(create(0, QString()), u"Permission denied."_s);
        QCOMPARE(create(5, u"text"_s), u"Permission denied."_s);
    }

    void filesMayFollowANewMessage() {
        deny(RoomPermission::CanAttachOrDeleteFilesInOwnTextMessagesInMainThread);
        const qint64 now = QDateTime::currentMSecsSinceEpoch();
        const auto attachTo = [this](qint64 textMessageId) {
            return answer(CreateAttachmentRequest(1, m_roomId, textMessageId, u"file"_s, 5), m_ann);
        };
        QCOMPARE(attachTo(-1), u"Permission denied: TextMessage not found by textMessageId=-1."_s);
        const qint64 old = m_engine->addTextMessage(m_ann, m_roomId, 0, now - 20'000);
        QCOMPARE(attachTo(old), u"Permission denied."_s);
        const qint64 fresh = m_engine->addTextMessage(m_ann, m_roomId, 0, now - 5'000);
        QCOMPARE(attachTo(fresh), u"Permission granted."_s);
        QCOMPARE(attachTo(-1), u"Permission granted."_s);
    }

    void newTypesNeedTheirOwnPermission() {
        deny(RoomPermission::CanCreateIssues);
        const qint64 messageId = m_engine->addTextMessage(m_ann, m_roomId);
        const auto update = [this](qint64 textMessageId, const TextMessageType& type) {
            return answer(UpdateTextMessageRequest(1, textMessageId, type, TextMarkupType::TextPlain,
                                                   u"new"_s, QByteArray()),
                          m_ann);
        };
        QCOMPARE(update(messageId, TextMessageType::Regular), u"Permission granted."_s);
        QCOMPARE(update(messageId, TextMessageType::Issue), u"Permission denied."_s);
        QCOMPARE(update(99, TextMessageType::Regular),
                 u"Permission denied: TextMessage not found by textMessageId=99."_s);
    }

    void usersSeeTheirOwnSessions() {
        QCOMPARE(answer(UserSessionInfosRequest(1, m_ann), m_ann), u"Permission granted."_s);
        QCOMPARE(answer(UserSessionInfosRequest(1, m_ann), m_bob), u"Permission denied."_s);
        QCOMPARE(answer(UserSessionInfosRequest(1, m_ann), 1), u"Permission granted."_s);
    }

    void fieldsStandInTheRulesOrder() {
        const qint64 ownRoomId = m_engine->addRoom(RoomType::Public, {m_bob});
        QCOMPARE(answer(RemoveUserFromPublicRoomRequest(1, m_bob, m_roomId), m_bob),
                 u"Permission granted."_s);
        QCOMPARE(answer(SetPublicRoomModeratorRequest(1, ownRoomId, m_ann, true), m_bob),
                 u"Permission denied: Room moderator or Admin privilege required."_s);
        const qint64 firstMessageId = m_engine->addTextMessage(m_bob, m_roomId);
        const qint64 secondMessageId = m_engine->addTextMessage(m_bob, m_roomId);
        const qint64 attachmentId = m_engine->addAttachment(firstMessageId);
        QVERIFY(attachmentId != secondMessageId);
        QCOMPARE(answer(MoveAttachmentToAnotherTextMessageRequest(1, attachmentId, secondMessageId), m_bob),
                 u"Permission granted."_s);
    }
};

REGISTER_TEST(PermissionCheckerTest)
#include "PermissionCheckerTest.moc"
