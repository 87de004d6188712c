/*
 * Defines the user session messages. DeleteUserSessionRequest is assembled from separate macros,
 * with a brief reader and a describe of its own, while the others use DEFINE_MESSAGE.
 */
#include "DeleteUserSessionRequest.h"
#include "UserSessionCreatedEvent.h"
#include "UserSessionDeletedEvent.h"
#include "UserSessionInfoChangedEvent.h"
#include "UserSessionInfoSerializer.h"
#include "UserSessionInfosRequest.h"
#include "UserSessionInfosResponse.h"

namespace client_server_protocol {

DEFINE_MESSAGE_WRITER(DeleteUserSessionRequest)
DEFINE_BRIEF_MESSAGE_READER(DeleteUserSessionRequest)
DEFINE_MESSAGE_TEXT(DeleteUserSessionRequest)
DEFINE_MESSAGE_OPERATIONS(DeleteUserSessionRequest)
DEFINE_MESSAGE(DeleteUserSessionResponse)
DEFINE_MESSAGE(UserSessionCreatedEvent)
DEFINE_MESSAGE(UserSessionDeletedEvent)
DEFINE_MESSAGE(UserSessionInfoChangedEvent)
DEFINE_MESSAGE(UserSessionInfosRequest)
DEFINE_MESSAGE(UserSessionInfosResponse)

// The hash as text, not as hexadecimal digits.
void DeleteUserSessionRequest::describe(ToStringHelper& text) const {
    // constData() passes a char pointer instead of the byte array, which gives the text form; the
    // request id is added by hand.
    text.append("requestId()", requestId()).append("userSessionIdHash", m_userSessionIdHash.constData());
}

} // namespace client_server_protocol
