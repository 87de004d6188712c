#include "AttachmentEngine.h"
#include "DiscussionChart.h"
#include "Engine.h"
#include "EngineError.h"
#include "RequestHandlerFactory.h"
#include "RoomAccess.h"
#include "TextMessageEngine.h"
#include "UserToRoomRelationEngine.h"
#include "text_message/pagination/TextMessagesInRoomRequest.h"
#include "text_message/pagination/TextMessagesInRoomResponse.h"
#include "text_message/sync/LatestTextMessagesInRoomRequest.h"
#include "text_message/sync/LatestTextMessagesInRoomResponse.h"
#include "text_message/sync/TextMessageBundleRequest.h"
#include "text_message/sync/TextMessageBundleResponse.h"
#include "text_message/sync/TextMessageIdToLastModifiedRequest.h"
#include "text_message/sync/TextMessageIdToLastModifiedResponse.h"
#include "text_message/sync/TextMessagePagesRequest.h"
#include "text_message/sync/TextMessagePagesResponse.h"
#include "text_message/sync/TextMessageSummaryChecksumsRequest.h"
#include "text_message/sync/TextMessageSummaryChecksumsResponse.h"
#include "text_message/sync/TextMessagesRequest.h"
#include "text_message/sync/TextMessagesResponse.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

AttachmentSet fetchAttachments(const Engine* engine, const TextMessageSet& textMessages) {
    QList<Attachment> attachments;
    for (const TextMessage& textMessage : textMessages)
        attachments +=
            engine->attachmentEngine()->attachmentsByTextMessageId(textMessage.textMessageId()).list();
    return AttachmentSet(attachments);
}

class TextMessagesInRoomRequestHandler
    : public Handler<TextMessagesInRoomRequest, TextMessagesInRoomResponse> {
public:
    static constexpr bool HasLargeAnswer = true;

private:
    Response handle() override {
        const auto fetch = m_request.direction() == MessageFetchDirection::Next
                               ? &TextMessageEngine::nextTextMessagesInRoom
                               : &TextMessageEngine::previousTextMessagesInRoom;
        const TextMessageSet textMessages = (engine()->textMessageEngine()->*fetch)(
            m_request.roomId(), m_request.parentTextMessageId(), m_request.boundaryTextMessageId(),
            m_request.maxTextMessagesLimit());
        return answer(m_request.roomId(), m_request.parentTextMessageId(), textMessages,
                      fetchAttachments(engine(), textMessages), fetchCommentCounts(textMessages));
    }

    QMap<qint64, int> fetchCommentCounts(const TextMessageSet& textMessages) const {
        const DiscussionChart chart =
            engine()->textMessageEngine()->discussionChartByRoomId(m_request.roomId());
        QMap<qint64, int> commentCounts;
        for (const TextMessage& textMessage : textMessages) {
            const qint64 textMessageId = textMessage.textMessageId();
            commentCounts.insert(textMessageId, int(chart.childrenTextMessageIds(textMessageId).size()));
        }
        return commentCounts;
    }
};

class LatestTextMessagesInRoomRequestHandler
    : public Handler<LatestTextMessagesInRoomRequest, LatestTextMessagesInRoomResponse> {
public:
    static constexpr bool HasLargeAnswer = true;

private:
    Response handle() override {
        const TextMessageSet textMessages = engine()->textMessageEngine()->latestTextMessagesInRoom(
            m_request.roomId(), m_request.greaterThanTextMessageId(), m_request.maxTextMessagesLimit());
        return answer(m_request.roomId(), textMessages, fetchAttachments(engine(), textMessages));
    }
};

class TextMessageBundleRequestHandler : public Handler<TextMessageBundleRequest, TextMessageBundleResponse> {
public:
    static constexpr bool HasLargeAnswer = true;

private:
    static constexpr qsizetype MaxTextMessages = 1000;

    Response handle() override {
        const FlatSet<qint64> ownRoomIds = engine()->userToRoomRelationEngine()->roomIdsByUserId(userId());
        const QMap<qint64, qint64>& minIds = m_request.roomIdToMinTextMessageIdMap();
        QList<TextMessage> found;
        bool isForeignRoomReported = false; // a small compressed request can name thousands
        for (auto it = minIds.cbegin(); it != minIds.cend() && found.size() < MaxTextMessages; ++it) {
            if (ownRoomIds.contains(it.key()))
                append(it.key(), it.value(), &found);
            else if (!std::exchange(isForeignRoomReported, true))
                qWarning() << "Attempt to retrieve TextMessage-s from not own room:" << it.key();
        }
        const TextMessageSet textMessages(found);
        return answer(textMessages, fetchAttachments(engine(), textMessages));
    }

    void append(qint64 roomId, qint64 minTextMessageId, QList<TextMessage>* found) const {
        const TextMessageEngine* textMessageEngine = engine()->textMessageEngine();
        const DiscussionChart chart = textMessageEngine->discussionChartByRoomId(roomId);
        const QMap<qint64, qint64>& createdTimes = chart.textMessageIdToCreatedUtcMillisMap();
        for (auto it = createdTimes.lowerBound(minTextMessageId);
             it != createdTimes.cend() && found->size() < MaxTextMessages; ++it) {
            const TextMessage textMessage = textMessageEngine->findTextMessageByTextMessageId(it.key());
            if (textMessage.isNull()) {
                qCritical() << EngineError::msgTextMessageNotFoundByTextMessageId(it.key());
                return;
            }
            found->append(textMessage);
        }
    }
};

class TextMessagesRequestHandler : public Handler<TextMessagesRequest, TextMessagesResponse> {
public:
    static constexpr bool HasLargeAnswer = true;

private:
    Response handle() override {
        return answer(engine()->textMessageEngine()->textMessagesByTextMessageIdsAndUserId(
            m_request.textMessageIds(), userId()));
    }
};

class TextMessageSummaryChecksumsRequestHandler
    : public Handler<TextMessageSummaryChecksumsRequest, TextMessageSummaryChecksumsResponse> {
public:
    static constexpr bool HasLargeAnswer = true;

private:
    Response handle() override {
        QMap<qint64, QByteArray> checksums;
        for (const qint64 roomId : engine()->userToRoomRelationEngine()->roomIdsByUserId(userId()))
            checksums.insert(roomId, engine()->textMessageEngine()->textMessageSummaryChecksum(
                                         roomId, m_request.textMessagesPerPage()));
        return answer(checksums);
    }
};

class TextMessagePagesRequestHandler
    : public AsynchronousHandler<TextMessagePagesRequest, TextMessagePagesResponse> {
public:
    static constexpr bool HasLargeAnswer = true;

private:
    void startAndDeleteLater() override {
        EntityIdToLastModifiedMap lastModifiedTimes;
        if (mayReadRoom(userId(), m_request.roomId(), engine()))
            lastModifiedTimes =
                engine()->textMessageEngine()->textMessageIdToLastModifiedMap(m_request.roomId());
        finalizeFromThreadPool([this, lastModifiedTimes] {
            return answer(m_request.roomId(), lastModifiedTimes.paginate(m_request.textMessagesPerPage()));
        });
    }
};

class TextMessageIdToLastModifiedRequestHandler
    : public Handler<TextMessageIdToLastModifiedRequest, TextMessageIdToLastModifiedResponse> {
public:
    static constexpr bool HasLargeAnswer = true;

private:
    Response handle() override {
        const EntityIdRange& range = m_request.textMessageIdRange();
        EntityIdToLastModifiedMap lastModifiedTimes;
        if (mayReadRoom(userId(), m_request.roomId(), engine()))
            lastModifiedTimes =
                engine()->textMessageEngine()->textMessageIdToLastModifiedMap(m_request.roomId(), range);
        return answer(m_request.roomId(), range, lastModifiedTimes);
    }
};

} // namespace

HandlerTable textMessageFetchHandlers() {
    return handlerTable<LatestTextMessagesInRoomRequestHandler, TextMessageBundleRequestHandler,
                        TextMessageIdToLastModifiedRequestHandler, TextMessagePagesRequestHandler,
                        TextMessageSummaryChecksumsRequestHandler, TextMessagesInRoomRequestHandler,
                        TextMessagesRequestHandler>();
}

} // namespace network_message_processor_impl
