/*
 * Expands the message macros for screen video frames, key frame requests, remote control and the
 * end of a screen sharing. RemoteControlEnabledEvent is built from four separate macros, because
 * it takes the brief reader while the other messages use DEFINE_MESSAGE. RemoteUserInputEvent has
 * the one describe() that is written by hand here.
 */
#include "KeyFrameForScreenSharingRequiredEvent.h"
#include "KeyFrameForScreenSharingRequiredRequest.h"
#include "NotifyScreenSharingFinishedCommand.h"
#include "RemoteControlEnabledEvent.h"
#include "RemoteUserInputEvent.h"
#include "ScreenSharingFinishedEvent.h"
#include "ScreenVideoFrameEvent.h"
#include "SendScreenVideoFrameRequest.h"
#include "SetRemoteControlEnabledRequest.h"

namespace client_server_protocol {

DEFINE_MESSAGE(KeyFrameForScreenSharingRequiredEvent)
DEFINE_MESSAGE(KeyFrameForScreenSharingRequiredRequest)
DEFINE_MESSAGE(KeyFrameForScreenSharingRequiredResponse)
DEFINE_MESSAGE(NotifyScreenSharingFinishedCommand)
DEFINE_MESSAGE_WRITER(RemoteControlEnabledEvent)
DEFINE_BRIEF_MESSAGE_READER(RemoteControlEnabledEvent)
DEFINE_MESSAGE_TEXT(RemoteControlEnabledEvent)
DEFINE_MESSAGE_OPERATIONS(RemoteControlEnabledEvent)
DEFINE_MESSAGE(RemoteUserInputEvent)
DEFINE_MESSAGE(ScreenSharingFinishedEvent)
DEFINE_MESSAGE(ScreenVideoFrameEvent)
DEFINE_MESSAGE(SendScreenVideoFrameRequest)
DEFINE_MESSAGE(SendScreenVideoFrameResponse)
DEFINE_MESSAGE(SetRemoteControlEnabledRequest)
DEFINE_MESSAGE(SetRemoteControlEnabledResponse)

void RemoteUserInputEvent::describe(ToStringHelper& text) const {
    // Only the byte count of the input is shown, so typed text stays out: 12 bytes give
    // QByteArray[size=12].
    text.append("m_roomId", m_roomId)
        .append("m_masterUserId", m_masterUserId)
        .append("m_slaveUserId", m_slaveUserId)
        .append("m_eventData", QStringLiteral("QByteArray[size=%1]").arg(m_eventData.size()));
}

} // namespace client_server_protocol
