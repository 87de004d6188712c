/*
 * Expands DEFINE_MESSAGE for the server property messages. Directory server, push notification,
 * SMTP, self-registration and web client options each have a request with its response, a set
 * request with its response, and a changed event. Further messages reset the server id or send a
 * test email or test push notification. Four messages also have a hand-written describe() here,
 * which appends labelled values to the given helper and leaves the message unchanged.
 */
#include "directory_server_options/DirectoryServerOptionsChangedEvent.h"
#include "directory_server_options/DirectoryServerOptionsRequest.h"
#include "directory_server_options/DirectoryServerOptionsResponse.h"
#include "directory_server_options/SetDirectoryServerOptionsRequest.h"
#include "server_id/ResetServerIdRequest.h"
#include "server_push_notification_options/ServerPushNotificationOptionsChangedEvent.h"
#include "server_push_notification_options/ServerPushNotificationOptionsRequest.h"
#include "server_push_notification_options/ServerPushNotificationOptionsResponse.h"
#include "server_push_notification_options/SetServerPushNotificationOptionsRequest.h"
#include "server_push_notification_options/TestPushNotificationRequest.h"
#include "smtp_server_options/SendTestEmailRequest.h"
#include "smtp_server_options/SendTestEmailResponse.h"
#include "smtp_server_options/SetSmtpServerOptionsRequest.h"
#include "smtp_server_options/SmtpServerOptionsChangedEvent.h"
#include "smtp_server_options/SmtpServerOptionsRequest.h"
#include "smtp_server_options/SmtpServerOptionsResponse.h"
#include "user_self_registration_options/SetUserSelfRegistrationOptionsRequest.h"
#include "user_self_registration_options/UserSelfRegistrationOptionsChangedEvent.h"
#include "user_self_registration_options/UserSelfRegistrationOptionsRequest.h"
#include "user_self_registration_options/UserSelfRegistrationOptionsResponse.h"
#include "web_client_options/SetWebClientOptionsRequest.h"
#include "web_client_options/WebClientOptionsChangedEvent.h"
#include "web_client_options/WebClientOptionsRequest.h"
#include "web_client_options/WebClientOptionsResponse.h"

namespace client_server_protocol {

// Request and response each need a line of their own, even where one header above covers both, as
// for ResetServerIdRequest.
DEFINE_MESSAGE(DirectoryServerOptionsChangedEvent)
DEFINE_MESSAGE(DirectoryServerOptionsRequest)
DEFINE_MESSAGE(DirectoryServerOptionsResponse)
DEFINE_MESSAGE(SetDirectoryServerOptionsRequest)
DEFINE_MESSAGE(SetDirectoryServerOptionsResponse)
DEFINE_MESSAGE(ResetServerIdRequest)
DEFINE_MESSAGE(ResetServerIdResponse)
DEFINE_MESSAGE(ServerPushNotificationOptionsChangedEvent)
DEFINE_MESSAGE(ServerPushNotificationOptionsRequest)
DEFINE_MESSAGE(ServerPushNotificationOptionsResponse)
DEFINE_MESSAGE(SetServerPushNotificationOptionsRequest)
DEFINE_MESSAGE(SetServerPushNotificationOptionsResponse)
DEFINE_MESSAGE(TestPushNotificationRequest)
DEFINE_MESSAGE(TestPushNotificationResponse)
DEFINE_MESSAGE(SendTestEmailRequest)
DEFINE_MESSAGE(SendTestEmailResponse)
DEFINE_MESSAGE(SetSmtpServerOptionsRequest)
DEFINE_MESSAGE(SetSmtpServerOptionsResponse)
DEFINE_MESSAGE(SmtpServerOptionsChangedEvent)
DEFINE_MESSAGE(SmtpServerOptionsRequest)
DEFINE_MESSAGE(SmtpServerOptionsResponse)
DEFINE_MESSAGE(SetUserSelfRegistrationOptionsRequest)
DEFINE_MESSAGE(SetUserSelfRegistrationOptionsResponse)
DEFINE_MESSAGE(UserSelfRegistrationOptionsChangedEvent)
DEFINE_MESSAGE(UserSelfRegistrationOptionsRequest)
DEFINE_MESSAGE(UserSelfRegistrationOptionsResponse)
DEFINE_MESSAGE(SetWebClientOptionsRequest)
DEFINE_MESSAGE(SetWebClientOptionsResponse)
DEFINE_MESSAGE(WebClientOptionsChangedEvent)
DEFINE_MESSAGE(WebClientOptionsRequest)
DEFINE_MESSAGE(WebClientOptionsResponse)

void SetWebClientOptionsRequest::describe(ToStringHelper& text) const {
    // The options come from the webClientOptions() accessor, not from an m_ field, and the label
    // is spelled like that call.
    text.append("requestId()", requestId()).append("webClientOptions()", webClientOptions());
}

void WebClientOptionsChangedEvent::describe(ToStringHelper& text) const {
    // This event does not derive from Request, so unlike the set request it appends no request id.
    text.append("webClientOptions()", webClientOptions());
}

void WebClientOptionsResponse::describe(ToStringHelper& text) const {
    // Gives the same text as the changed event for equal options; no request id is added.
    text.append("webClientOptions()", webClientOptions());
}

void TestPushNotificationRequest::describe(ToStringHelper& text) const {
    // Stays in place for a target that matches neither branch below, so the text still has a value
    // to show.
    const char* targetName = "Unknown";
    // A new target needs a branch of its own here, or it will be shown as Unknown.
    if (m_target == SenderOnly)
        targetName = "SenderOnly";
    else if (m_target == AllUsers)
        targetName = "AllUsers";
    // For a valid request with id 7 to all users the values are false, 7 and AllUsers.
    text.append("isNull", isNull()).append("requestId", requestId()).append("target", targetName);
}

} // namespace client_server_protocol
