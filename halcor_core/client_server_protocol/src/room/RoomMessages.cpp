/*
 * Expands the message macros for creating, cloning, renaming, deleting and fetching rooms, setting
 * their user options and clearing chat history. Only ClearChatHistoryRequest has hand-written code
 * here: fromArgs() lets an age win over a time range, and
 * toLocalTimeTopLevelTextMessageCreatedTimeRange() turns whichever of the two is set into one
 * range.
 */
#include "ClearChatHistoryRequest.h"
#include "ClonePublicRoomRequest.h"
#include "ClonePublicRoomResponse.h"
#include "CreatePrivateRoomRequest.h"
#include "CreatePrivateRoomResponse.h"
#include "CreatePublicRoomRequest.h"
#include "CreatePublicRoomResponse.h"
#include "DeleteRoomRequest.h"
#include "NetworkMessageUtil.h"
#include "RenamePublicRoomRequest.h"
#include "RoomSerializer.h"
#include "RoomsByRoomIdsRequest.h"
#include "RoomsByRoomIdsResponse.h"
#include "SetAutoAddNewUsersToRoomRequest.h"
#include "SetCanUsersSelfAddToRoomRequest.h"
#include "SetCanUsersSelfRemoveFromRoomRequest.h"

#include <QDateTime>

namespace client_server_protocol {

// No reader macro is expanded for this class, because its fromArgs() is written by hand below.
DEFINE_MESSAGE_WRITER(ClearChatHistoryRequest)
DEFINE_MESSAGE_TEXT(ClearChatHistoryRequest)
DEFINE_MESSAGE_OPERATIONS(ClearChatHistoryRequest)
DEFINE_MESSAGE(ClearChatHistoryResponse)
DEFINE_MESSAGE(ClonePublicRoomRequest)
DEFINE_MESSAGE(ClonePublicRoomResponse)
DEFINE_MESSAGE(CreatePrivateRoomRequest)
DEFINE_MESSAGE(CreatePrivateRoomResponse)
DEFINE_MESSAGE(CreatePublicRoomRequest)
DEFINE_MESSAGE(CreatePublicRoomResponse)
DEFINE_MESSAGE(DeleteRoomRequest)
DEFINE_MESSAGE(DeleteRoomResponse)
DEFINE_MESSAGE(RenamePublicRoomRequest)
DEFINE_MESSAGE(RenamePublicRoomResponse)
DEFINE_MESSAGE(RoomsByRoomIdsRequest)
DEFINE_MESSAGE(RoomsByRoomIdsResponse)
DEFINE_MESSAGE(SetAutoAddNewUsersToRoomRequest)
DEFINE_MESSAGE(SetAutoAddNewUsersToRoomResponse)
DEFINE_MESSAGE(SetCanUsersSelfAddToRoomRequest)
DEFINE_MESSAGE(SetCanUsersSelfAddToRoomResponse)
DEFINE_MESSAGE(SetCanUsersSelfRemoveFromRoomRequest)
DEFINE_MESSAGE(SetCanUsersSelfRemoveFromRoomResponse)

ClearChatHistoryRequest ClearChatHistoryRequest::fromArgs(const ArgList& args) {
    ClearChatHistoryRequest request;
    if (!MessageLayout::read(args, &request)) {
        readErrorLog(Q_FUNC_INFO) << "Wrong args:" << args.toLogString(ArgList::Secrets::Shown);
        // A fresh request drops whatever the failed read had already filled in.
        return ClearChatHistoryRequest();
    }
    // An age other than -1 wins: resetting the range keeps the later conversion from finding two
    // sources.
    if (request.m_topLevelTextMessageAgeInMillis != -1)
        request.m_topLevelTextMessageCreatedTimeRange = TimeRange();
    return request;
}

void ClearChatHistoryRequest::describe(ToStringHelper& text) const {
    text.append("m_roomId", m_roomId)
        .append("m_topLevelTextMessageCreatedTimeRange", m_topLevelTextMessageCreatedTimeRange);
}

TimeRange ClearChatHistoryRequest::toLocalTimeTopLevelTextMessageCreatedTimeRange() const {
    // A null request leaves here, before the check that would log an error.
    if (isNull())
        return TimeRange();
    const bool hasAge = m_topLevelTextMessageAgeInMillis != -1;
    const bool hasRange = !m_topLevelTextMessageCreatedTimeRange.isNull();
    // Exactly one source must be set; having both or neither is an error and gives a null range.
    if (hasAge == hasRange) {
        qCritical() << (hasAge ? "Two different sources of truth" : "No source of truth");
        return TimeRange();
    }
    if (hasRange)
        return m_topLevelTextMessageCreatedTimeRange;
    // Unsigned, as a peer may send any age.
    const quint64 now = quint64(QDateTime::currentMSecsSinceEpoch());
    // With now at 1,000,000 and an age of 60,000 the range is 0 to 940,000; an age of -5 wraps
    // round to now + 5.
    return TimeRange(0, qint64(now - quint64(m_topLevelTextMessageAgeInMillis)));
}

} // namespace client_server_protocol
