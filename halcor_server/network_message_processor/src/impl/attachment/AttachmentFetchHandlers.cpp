/*
 * Answers questions about attachment records: the records for given ids, a checksum for each room
 * of the user, and last-modified times, either in pages for a whole room or for a range of ids.
 * The handlers read through the attachment engine and wrap the result with answer(). Three of them
 * reply directly from handle(), while the one for pages starts on the engine and finishes in the
 * thread pool.
 */
#include "AttachmentEngine.h"
#include "Engine.h"
#include "RequestHandlerFactory.h"
#include "RoomAccess.h"
#include "UserToRoomRelationEngine.h"
#include "attachment/AttachmentIdToLastModifiedRequest.h"
#include "attachment/AttachmentIdToLastModifiedResponse.h"
#include "attachment/AttachmentPagesRequest.h"
#include "attachment/AttachmentPagesResponse.h"
#include "attachment/AttachmentSummaryChecksumsRequest.h"
#include "attachment/AttachmentSummaryChecksumsResponse.h"
#include "attachment/AttachmentsRequest.h"
#include "attachment/AttachmentsResponse.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class AttachmentsRequestHandler : public WithLargeAnswer<Handler<AttachmentsRequest, AttachmentsResponse>> {
    Response handle() override {
        return answer(engine()->attachmentEngine()->attachmentsByAttachmentIds(m_request.attachmentIds()));
    }
};

class AttachmentSummaryChecksumsRequestHandler
    : public WithLargeAnswer<Handler<AttachmentSummaryChecksumsRequest, AttachmentSummaryChecksumsResponse>> {
    Response handle() override {
        // The rooms come from the user's own relations and not from the request. A user without
        // rooms gets an empty map.
        QMap<qint64, QByteArray> checksums;
        for (const qint64 roomId : engine()->userToRoomRelationEngine()->roomIdsByUserId(userId()))
            checksums.insert(roomId, engine()->attachmentEngine()->attachmentsSummaryChecksum(
                                         roomId, m_request.attachmentsPerPage()));
        return answer(checksums);
    }
};

class AttachmentPagesRequestHandler
    : public WithLargeAnswer<AsynchronousHandler<AttachmentPagesRequest, AttachmentPagesResponse>> {
    void start() override {
        // The engine is read here, before the thread pool takes over. The lambda holds its own
        // copy of the map, so the pool only has to paginate and build the answer.
        const EntityIdToLastModifiedMap lastModifiedTimes =
            engine()->attachmentEngine()->attachmentIdToLastModifiedMap(m_request.roomId());
        finalizeFromThreadPool([this, lastModifiedTimes] {
            return answer(m_request.roomId(), lastModifiedTimes.paginate(m_request.attachmentsPerPage()));
        });
    }
};

class AttachmentIdToLastModifiedRequestHandler
    : public WithLargeAnswer<Handler<AttachmentIdToLastModifiedRequest, AttachmentIdToLastModifiedResponse>> {
    Response handle() override {
        const EntityIdRange& range = m_request.attachmentIdRange();
        // Stays empty when the user may not read the room, so the answer then looks like that for
        // a range without attachments. The room id and the range are sent back in both cases.
        EntityIdToLastModifiedMap lastModifiedTimes;
        if (mayReadRoom(userId(), m_request.roomId(), engine()))
            lastModifiedTimes =
                engine()->attachmentEngine()->attachmentIdToLastModifiedMap(m_request.roomId(), range);
        return answer(m_request.roomId(), range, lastModifiedTimes);
    }
};

} // namespace

HandlerTable attachmentFetchHandlers() {
    return handlerTable<AttachmentIdToLastModifiedRequestHandler, AttachmentPagesRequestHandler,
                        AttachmentSummaryChecksumsRequestHandler, AttachmentsRequestHandler>();
}

} // namespace network_message_processor_impl
