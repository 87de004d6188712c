/*
 * Generates the messages that set single properties of text messages, such as status, priority,
 * reaction or read timestamps. Most come whole from DEFINE_MESSAGE. The read timestamps request is
 * put together from separate macros because its reader is written by hand to compare two lists,
 * and the reaction request because it uses the brief reader.
 */
#include "read_timestamps/SetTextMessagesReadTimestampsRequest.h"
#include "update/SetIssueAssigneesRequest.h"
#include "update/SetIssueStatusRequest.h"
#include "update/SetIssueTypeRequest.h"
#include "update/SetMeetingDateTimeDurationRequest.h"
#include "update/SetTextMessagePriorityRequest.h"
#include "update/SetTextMessageTypeRequest.h"
#include "update/SetTextMessageUserReactionRequest.h"

namespace client_server_protocol {

DEFINE_MESSAGE_WRITER(SetTextMessagesReadTimestampsRequest)
DEFINE_MESSAGE_TEXT(SetTextMessagesReadTimestampsRequest)
DEFINE_MESSAGE_OPERATIONS(SetTextMessagesReadTimestampsRequest)
DEFINE_MESSAGE(SetTextMessagesReadTimestampsResponse)
DEFINE_MESSAGE(SetIssueAssigneesRequest)
DEFINE_MESSAGE(SetIssueAssigneesResponse)
DEFINE_MESSAGE(SetIssueStatusRequest)
DEFINE_MESSAGE(SetIssueStatusResponse)
DEFINE_MESSAGE(SetIssueTypeRequest)
DEFINE_MESSAGE(SetIssueTypeResponse)
DEFINE_MESSAGE(SetMeetingDateTimeDurationRequest)
DEFINE_MESSAGE(SetMeetingDateTimeDurationResponse)
DEFINE_MESSAGE(SetTextMessagePriorityRequest)
DEFINE_MESSAGE(SetTextMessagePriorityResponse)
DEFINE_MESSAGE(SetTextMessageTypeRequest)
DEFINE_MESSAGE(SetTextMessageTypeResponse)
DEFINE_MESSAGE_WRITER(SetTextMessageUserReactionRequest)
DEFINE_BRIEF_MESSAGE_READER(SetTextMessageUserReactionRequest)
DEFINE_MESSAGE_TEXT(SetTextMessageUserReactionRequest)
DEFINE_MESSAGE_OPERATIONS(SetTextMessageUserReactionRequest)
DEFINE_MESSAGE(SetTextMessageUserReactionResponse)

SetTextMessagesReadTimestampsRequest SetTextMessagesReadTimestampsRequest::fromArgs(const ArgList& args) {
    // Both kinds of failure return a default-built request, so a caller never gets one that is
    // partly filled.
    SetTextMessagesReadTimestampsRequest request;
    if (!MessageLayout::read(args, &request)) {
        readErrorLog(Q_FUNC_INFO) << "Wrong args:" << args.toLogString(ArgList::Secrets::Shown);
        return SetTextMessagesReadTimestampsRequest();
    }
    const qsizetype timestampCount = request.m_readTimestamps.size();
    // Timestamps pair with ids by position, so the counts must match unless there are no
    // timestamps. Three ids go with zero or three timestamps; two are refused.
    if (timestampCount != 0 && timestampCount != request.m_textMessageIds.size()) {
        qCritical() << "Wrong readTimestamps size";
        return SetTextMessagesReadTimestampsRequest();
    }
    return request;
}

// A value that decodes well but is null also makes the read fail. The null check must come second,
// since it looks at what the decoding stored.
bool MeetingDateTimeDuration::read(const ArgList& args, qint64 index, DateTimeDuration* value) {
    return SelfEncoded::read(args, index, value) && !value->isNull();
}

// Adds the method name to the label, so a label of "x" is logged as "x.toDebugString()".
void MeetingDateTimeDuration::describe(ToStringHelper* text, const char* label,
                                       const DateTimeDuration& value) {
    text->append(QString::fromLatin1(label) + QStringLiteral(".toDebugString()"), value.toDebugString());
}

void SetTextMessageUserReactionRequest::describe(ToStringHelper& text) const {
    text.append("m_requestId", requestId())
        .append("m_textMessageId", m_textMessageId)
        .append("m_reactionUnicodeText", m_reactionUnicodeText);
}

} // namespace client_server_protocol
