#include "DiscussionChart.h"
#include "Engine.h"
#include "EngineError.h"
#include "RequestHandlerFactory.h"
#include "RoomAccess.h"
#include "TextMessageCollector.h"
#include "TextMessageEngine.h"
#include "UserToRoomRelationEngine.h"
#include "core/MessageLimits.h"
#include "core/RecordSize.h"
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

class TextMessagesInRoomRequestHandler
    : public WithLargeAnswer<Handler<TextMessagesInRoomRequest, TextMessagesInRoomResponse>> {
    static constexpr int MaxFetchedTextMessages = 100; // each may have megabytes

    Response handle() override {
        TextMessageCollector collector(engine(), m_request.maxTextMessagesLimit());
        qint64 boundaryTextMessageId = m_request.boundaryTextMessageId();
        while (!collector.isFull()) {
            const QList<TextMessage> nearestFirst =
                fetch(boundaryTextMessageId, qMin(collector.remainingCount(), MaxFetchedTextMessages));
            if (nearestFirst.isEmpty())
                break;
            for (const TextMessage& textMessage : nearestFirst)
                collector.add(textMessage);
            boundaryTextMessageId = nearestFirst.last().textMessageId();
        }
        const TextMessageSet textMessages = collector.textMessages();
        return answer(m_request.roomId(), m_request.parentTextMessageId(), textMessages,
                      collector.attachments(), fetchCommentCounts(textMessages));
    }

    QList<TextMessage> fetch(qint64 boundaryTextMessageId, int count) const {
        const TextMessageEngine* textMessageEngine = engine()->textMessageEngine();
        const qint64 roomId = m_request.roomId();
        const qint64 parentTextMessageId = m_request.parentTextMessageId();
        if (m_request.direction() == MessageFetchDirection::Next)
            return textMessageEngine
                ->nextTextMessagesInRoom(roomId, parentTextMessageId, boundaryTextMessageId, count)
                .list();
        const TextMessageSet textMessages = textMessageEngine->previousTextMessagesInRoom(
            roomId, parentTextMessageId, boundaryTextMessageId, count);
        return QList<TextMessage>(textMessages.list().crbegin(), textMessages.list().crend());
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
    : public WithLargeAnswer<Handler<LatestTextMessagesInRoomRequest, LatestTextMessagesInRoomResponse>> {
    Response handle() override {
        const TextMessageEngine* textMessageEngine = engine()->textMessageEngine();
        const DiscussionChart chart = textMessageEngine->discussionChartByRoomId(m_request.roomId());
        const QMap<qint64, qint64>& createdTimes = chart.textMessageIdToCreatedUtcMillisMap();
        TextMessageCollector collector(engine(), m_request.maxTextMessagesLimit());
        for (auto it = createdTimes.cend(); it != createdTimes.cbegin() && !collector.isFull();) {
            --it;
            if (it.key() <= m_request.greaterThanTextMessageId())
                break;
            collector.add(textMessageEngine->findTextMessageByTextMessageId(it.key()));
        }
        return answer(m_request.roomId(), collector.textMessages(), collector.attachments());
    }
};

class TextMessageBundleRequestHandler
    : public WithLargeAnswer<Handler<TextMessageBundleRequest, TextMessageBundleResponse>> {
    static constexpr int MaxTextMessages = 1000;

    Response handle() override {
        const FlatSet<qint64> ownRoomIds = engine()->userToRoomRelationEngine()->roomIdsByUserId(userId());
        const QMap<qint64, qint64>& minIds = m_request.roomIdToMinTextMessageIdMap();
        TextMessageCollector collector(engine(), MaxTextMessages);
        bool isForeignRoomReported = false; // a small compressed request can name thousands
        for (auto it = minIds.cbegin(); it != minIds.cend() && !collector.isFull(); ++it) {
            if (ownRoomIds.contains(it.key()))
                append(it.key(), it.value(), &collector);
            else if (!std::exchange(isForeignRoomReported, true))
                qWarning() << "Attempt to retrieve TextMessage-s from not own room:" << it.key();
        }
        return answer(collector.textMessages(), collector.attachments());
    }

    void append(qint64 roomId, qint64 minTextMessageId, TextMessageCollector* collector) const {
        const TextMessageEngine* textMessageEngine = engine()->textMessageEngine();
        const DiscussionChart chart = textMessageEngine->discussionChartByRoomId(roomId);
        const QMap<qint64, qint64>& createdTimes = chart.textMessageIdToCreatedUtcMillisMap();
        for (auto it = createdTimes.lowerBound(minTextMessageId);
             it != createdTimes.cend() && !collector->isFull(); ++it) {
            const TextMessage textMessage = textMessageEngine->findTextMessageByTextMessageId(it.key());
            if (textMessage.isNull()) {
                qCritical() << EngineError::msgTextMessageNotFoundByTextMessageId(it.key());
                return;
            }
            collector->add(textMessage);
        }
    }
};

// A small compressed request can name all that there are.
class TextMessagesRequestHandler
    : public WithLargeAnswer<Handler<TextMessagesRequest, TextMessagesResponse>> {
    Response handle() override {
        const TextMessageEngine* textMessageEngine = engine()->textMessageEngine();
        TextMessageSet textMessages;
        qsizetype size = 0;
        for (const qint64 textMessageId :
             textMessageEngine->visibleTextMessageIds(m_request.textMessageIds(), userId())) {
            const TextMessage textMessage = textMessageEngine->findTextMessageByTextMessageId(textMessageId);
            if (textMessage.isNull())
                continue;
            textMessages.insert(textMessage);
            size += RecordSize::of(textMessage);
            if (size > MessageLimits::MaxAnswerSize)
                break; // the response leaves out this one
        }
        return answer(textMessages);
    }
};

class TextMessageSummaryChecksumsRequestHandler
    : public WithLargeAnswer<
          Handler<TextMessageSummaryChecksumsRequest, TextMessageSummaryChecksumsResponse>> {
    Response handle() override {
        QMap<qint64, QByteArray> checksums;
        for (const qint64 roomId : engine()->userToRoomRelationEngine()->roomIdsByUserId(userId()))
            checksums.insert(roomId, engine()->textMessageEngine()->textMessageSummaryChecksum(
                                         roomId, m_request.textMessagesPerPage()));
        return answer(checksums);
    }
};

class TextMessagePagesRequestHandler
    : public WithLargeAnswer<AsynchronousHandler<TextMessagePagesRequest, TextMessagePagesResponse>> {
    void start() override {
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
    : public WithLargeAnswer<
          Handler<TextMessageIdToLastModifiedRequest, TextMessageIdToLastModifiedResponse>> {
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
