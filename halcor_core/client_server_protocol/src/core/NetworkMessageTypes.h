#pragma once

// clang-format off

// Every message of the protocol: its number on the wire, its class, and whether compressing it pays.
#define HALCOR_NETWORK_MESSAGE_TYPES(MESSAGE) \
    MESSAGE(1, HandshakeRequest, Compressible) \
    MESSAGE(2, HandshakeResponse, Compressible) \
    MESSAGE(3, TcpPingRequest, Compressible) \
    MESSAGE(4, TcpPingResponse, Compressible) \
    MESSAGE(6, InitConnectionResponse, Compressible) \
    MESSAGE(7, LoginRequest, Compressible) \
    MESSAGE(8, LoginResponse, Compressible) \
    MESSAGE(9, SetUserSessionDiagnosticSettingsRequest, Compressible) \
    MESSAGE(10, SetUserSessionDiagnosticSettingsResponse, Compressible) \
    MESSAGE(14, PresenceStatusesRequest, Compressible) \
    MESSAGE(15, PresenceStatusesResponse, Compressible) \
    MESSAGE(16, PresenceStatusChangedEvent, Compressible) \
    MESSAGE(17, UserPicturesChecksumRequest, Compressible) \
    MESSAGE(18, UserPicturesChecksumResponse, Compressible) \
    MESSAGE(19, UserPictureRequest, Compressible) \
    MESSAGE(20, UserPictureResponse, Incompressible) \
    MESSAGE(29, TextMessageDeletedEvent, Compressible) \
    MESSAGE(36, AttachmentDeletedEvent, Compressible) \
    MESSAGE(39, AppendAttachmentChunkRequest, MostlyCompressed) \
    MESSAGE(40, AppendAttachmentChunkResponse, Compressible) \
    MESSAGE(41, AttachmentUploadProgressEvent, Compressible) \
    MESSAGE(42, AttachmentChunkRequest, Compressible) \
    MESSAGE(43, AttachmentChunkResponse, MostlyCompressed) \
    MESSAGE(46, AttachmentChecksumCalculationProgressBroadcast, Compressible) \
    MESSAGE(51, CameraSnapshotBroadcast, Incompressible) \
    MESSAGE(52, TypingStateBroadcast, Compressible) \
    MESSAGE(55, TextMessageSummaryChecksumsRequest, Compressible) \
    MESSAGE(56, TextMessageSummaryChecksumsResponse, Compressible) \
    MESSAGE(57, TextMessagePagesRequest, Compressible) \
    MESSAGE(58, TextMessagePagesResponse, Compressible) \
    MESSAGE(59, TextMessageIdToLastModifiedRequest, Compressible) \
    MESSAGE(60, TextMessageIdToLastModifiedResponse, Compressible) \
    MESSAGE(61, AttachmentSummaryChecksumsRequest, Compressible) \
    MESSAGE(62, AttachmentSummaryChecksumsResponse, Compressible) \
    MESSAGE(63, AttachmentPagesRequest, Compressible) \
    MESSAGE(64, AttachmentPagesResponse, Compressible) \
    MESSAGE(65, AttachmentIdToLastModifiedRequest, Compressible) \
    MESSAGE(66, AttachmentIdToLastModifiedResponse, Compressible) \
    MESSAGE(69, DataSyncRequiredEvent, Compressible) \
    MESSAGE(70, ServerErrorEvent, Compressible) \
    MESSAGE(74, UpdateAttachmentStateRequest, Compressible) \
    MESSAGE(75, UpdateAttachmentStateResponse, Compressible) \
    MESSAGE(76, AttachmentFileInfoRequest, Compressible) \
    MESSAGE(77, AttachmentFileInfoResponse, Compressible) \
    MESSAGE(78, InitConnectionRequest, Compressible) \
    MESSAGE(90, CreateUserRequest, Compressible) \
    MESSAGE(91, CreateUserResponse, Compressible) \
    MESSAGE(92, UsersToRoomsChartRequest, Compressible) \
    MESSAGE(93, UsersToRoomsChartResponse, Compressible) \
    MESSAGE(96, RoomsByRoomIdsRequest, Compressible) \
    MESSAGE(97, RoomsByRoomIdsResponse, Compressible) \
    MESSAGE(99, UsersByUserIdsRequest, Compressible) \
    MESSAGE(100, UsersByUserIdsResponse, Compressible) \
    MESSAGE(105, SetUserNameRequest, Compressible) \
    MESSAGE(106, SetUserNameResponse, Compressible) \
    MESSAGE(107, SetUserPasswordRequest, Compressible) \
    MESSAGE(108, SetUserPasswordResponse, Compressible) \
    MESSAGE(110, AttachmentThumbnailRequest, Compressible) \
    MESSAGE(111, AttachmentThumbnailResponse, MostlyCompressed) \
    MESSAGE(112, CreateAttachmentRequest, Compressible) \
    MESSAGE(113, CreateAttachmentResponse, Compressible) \
    MESSAGE(114, AttachmentsRequest, Compressible) \
    MESSAGE(115, AttachmentsResponse, Compressible) \
    MESSAGE(116, AttachmentCreatedEvent, Compressible) \
    MESSAGE(117, AttachmentChangedEvent, Compressible) \
    MESSAGE(119, TextMessageCreatedEvent, Compressible) \
    MESSAGE(120, TextMessagesRequest, Compressible) \
    MESSAGE(121, TextMessagesResponse, Compressible) \
    MESSAGE(122, TextMessageChangedEvent, Compressible) \
    MESSAGE(132, UserPictureChangedEvent, Incompressible) \
    MESSAGE(135, NotifyScreenSharingFinishedCommand, Compressible) \
    MESSAGE(136, ScreenSharingFinishedEvent, Compressible) \
    MESSAGE(137, SetAttachmentThumbnailRequest, MostlyCompressed) \
    MESSAGE(138, SetAttachmentThumbnailResponse, Compressible) \
    MESSAGE(143, ServerHealthRequest, Compressible) \
    MESSAGE(144, ServerHealthResponse, Compressible) \
    MESSAGE(146, UserIntercomSummaryChangedEvent, Compressible) \
    MESSAGE(147, UserIntercomSummariesRequest, Compressible) \
    MESSAGE(148, UserIntercomSummariesResponse, Compressible) \
    MESSAGE(149, PingScoresRequest, Compressible) \
    MESSAGE(150, PingScoresResponse, Compressible) \
    MESSAGE(151, PingTimesRequest, Compressible) \
    MESSAGE(152, PingTimesResponse, Compressible) \
    MESSAGE(153, UdpCryptKeyChangedEvent, Compressible) \
    MESSAGE(157, SimulateServerCrashRequest, Compressible) \
    MESSAGE(158, SimulateServerCrashResponse, Compressible) \
    MESSAGE(159, LogoutRequest, Compressible) \
    MESSAGE(160, LogoutResponse, Compressible) \
    MESSAGE(161, TransmitAudioFrameCommand, Incompressible) \
    MESSAGE(162, AudioFrameEvent, Incompressible) \
    MESSAGE(163, TransmitSvcVideoFrameRequest, Incompressible) \
    MESSAGE(164, TransmitSvcVideoFrameResponse, Compressible) \
    MESSAGE(165, SvcVideoFrameEvent, Incompressible) \
    MESSAGE(166, SvcVideoFrameEventConfirmationCommand, Compressible) \
    MESSAGE(167, LatestTextMessagesInRoomRequest, Compressible) \
    MESSAGE(168, LatestTextMessagesInRoomResponse, Compressible) \
    MESSAGE(171, RemoteUserInputEvent, Compressible) \
    MESSAGE(172, SetUserProfileFieldsRequest, Compressible) \
    MESSAGE(173, SetUserProfileFieldsResponse, Compressible) \
    MESSAGE(174, SetUserAdminRoleRequest, Compressible) \
    MESSAGE(175, SetUserAdminRoleResponse, Compressible) \
    MESSAGE(176, SetUserPictureRequest, Incompressible) \
    MESSAGE(177, SetUserPictureResponse, Compressible) \
    MESSAGE(178, SetUserStatusRequest, Compressible) \
    MESSAGE(179, SetUserStatusResponse, Compressible) \
    MESSAGE(180, CreatePublicRoomRequest, Compressible) \
    MESSAGE(181, CreatePublicRoomResponse, Compressible) \
    MESSAGE(182, DeleteRoomRequest, Compressible) \
    MESSAGE(183, DeleteRoomResponse, Compressible) \
    MESSAGE(184, RenamePublicRoomRequest, Compressible) \
    MESSAGE(185, RenamePublicRoomResponse, Compressible) \
    MESSAGE(186, CreatePrivateRoomRequest, Compressible) \
    MESSAGE(187, CreatePrivateRoomResponse, Compressible) \
    MESSAGE(188, SetRoomArchivedRequest, Compressible) \
    MESSAGE(189, SetRoomArchivedResponse, Compressible) \
    MESSAGE(190, RenameAttachmentRequest, Compressible) \
    MESSAGE(191, RenameAttachmentResponse, Compressible) \
    MESSAGE(192, DeleteAttachmentRequest, Compressible) \
    MESSAGE(193, DeleteAttachmentResponse, Compressible) \
    MESSAGE(194, SetPublicRoomModeratorRequest, Compressible) \
    MESSAGE(195, SetPublicRoomModeratorResponse, Compressible) \
    MESSAGE(198, CreateTextMessageRequest, Compressible) \
    MESSAGE(199, CreateTextMessageResponse, Compressible) \
    MESSAGE(200, UpdateTextMessageRequest, Compressible) \
    MESSAGE(201, UpdateTextMessageResponse, Compressible) \
    MESSAGE(202, DeleteTextMessageRequest, Compressible) \
    MESSAGE(203, DeleteTextMessageResponse, Compressible) \
    MESSAGE(206, SearchUserRequest, Compressible) \
    MESSAGE(207, SearchUserResponse, Compressible) \
    MESSAGE(208, UserThumbnailsRequest, Compressible) \
    MESSAGE(209, UserThumbnailsResponse, Incompressible) \
    MESSAGE(210, SetRoomPinnedRequest, Compressible) \
    MESSAGE(211, SetRoomPinnedResponse, Compressible) \
    MESSAGE(212, IsUserNameAvailableRequest, Compressible) \
    MESSAGE(213, IsUserNameAvailableResponse, Compressible) \
    MESSAGE(223, SetVoIPDeviceTokenRequest, Compressible) \
    MESSAGE(224, SetVoIPDeviceTokenResponse, Compressible) \
    MESSAGE(225, AddUserToPublicRoomRequest, Compressible) \
    MESSAGE(226, AddUserToPublicRoomResponse, Compressible) \
    MESSAGE(227, RemoveUserFromPublicRoomRequest, Compressible) \
    MESSAGE(228, RemoveUserFromPublicRoomResponse, Compressible) \
    MESSAGE(229, SendNudgeRequest, Compressible) \
    MESSAGE(230, SendNudgeResponse, Compressible) \
    MESSAGE(231, NudgeEvent, Compressible) \
    MESSAGE(232, SetTextMessagesReadTimestampsRequest, Compressible) \
    MESSAGE(233, SetTextMessagesReadTimestampsResponse, Compressible) \
    MESSAGE(234, SetPushNotificationEncryptionKeyRequest, Compressible) \
    MESSAGE(235, SetPushNotificationEncryptionKeyResponse, Compressible) \
    MESSAGE(236, BasicGlobalPermissionsRequest, Compressible) \
    MESSAGE(237, BasicGlobalPermissionsResponse, Compressible) \
    MESSAGE(238, SetBasicGlobalPermissionsRequest, Compressible) \
    MESSAGE(239, SetBasicGlobalPermissionsResponse, Compressible) \
    MESSAGE(240, BasicGlobalPermissionsChangedEvent, Compressible) \
    MESSAGE(241, SetRoomNotificationsMutedRequest, Compressible) \
    MESSAGE(242, SetRoomNotificationsMutedResponse, Compressible) \
    MESSAGE(243, RenewWebApiAccessTokenRequest, Compressible) \
    MESSAGE(244, RenewWebApiAccessTokenResponse, Compressible) \
    MESSAGE(245, SendScreenVideoFrameRequest, Incompressible) \
    MESSAGE(246, SendScreenVideoFrameResponse, Compressible) \
    MESSAGE(247, ScreenVideoFrameEvent, Incompressible) \
    MESSAGE(248, SendInviteRequest, Compressible) \
    MESSAGE(249, SendInviteResponse, Compressible) \
    MESSAGE(250, InviteReceivedEvent, Compressible) \
    MESSAGE(251, AcceptInviteRequest, Compressible) \
    MESSAGE(252, AcceptInviteResponse, Compressible) \
    MESSAGE(253, InviteAcceptedEvent, Compressible) \
    MESSAGE(254, DeclineInviteRequest, Compressible) \
    MESSAGE(255, DeclineInviteResponse, Compressible) \
    MESSAGE(256, InviteDeclinedEvent, Compressible) \
    MESSAGE(257, ServerCrashReportsRequest, Compressible) \
    MESSAGE(258, ServerCrashReportsResponse, Compressible) \
    MESSAGE(259, DeleteServerCrashReportsRequest, Compressible) \
    MESSAGE(260, DeleteServerCrashReportsResponse, Compressible) \
    MESSAGE(261, SetRemoteControlEnabledRequest, Compressible) \
    MESSAGE(262, SetRemoteControlEnabledResponse, Compressible) \
    MESSAGE(263, RemoteControlEnabledEvent, Compressible) \
    MESSAGE(264, SetIssueAssigneesRequest, Compressible) \
    MESSAGE(265, SetIssueAssigneesResponse, Compressible) \
    MESSAGE(266, SetAttachmentFileChecksumRequest, Compressible) \
    MESSAGE(267, SetAttachmentFileChecksumResponse, Compressible) \
    MESSAGE(268, SetIdleStateRequest, Compressible) \
    MESSAGE(269, SetIdleStateResponse, Compressible) \
    MESSAGE(270, SetPresenceStatusRequest, Compressible) \
    MESSAGE(271, SetPresenceStatusResponse, Compressible) \
    MESSAGE(272, SetUserIntercomSummaryRequest, Compressible) \
    MESSAGE(273, SetUserIntercomSummaryResponse, Compressible) \
    MESSAGE(274, SetTextMessageUserReactionRequest, Compressible) \
    MESSAGE(275, SetTextMessageUserReactionResponse, Compressible) \
    MESSAGE(276, SetTextMessageTypeRequest, Compressible) \
    MESSAGE(277, SetTextMessageTypeResponse, Compressible) \
    MESSAGE(278, SetTextMessagePriorityRequest, Compressible) \
    MESSAGE(279, SetTextMessagePriorityResponse, Compressible) \
    MESSAGE(280, SetIssueTypeRequest, Compressible) \
    MESSAGE(281, SetIssueTypeResponse, Compressible) \
    MESSAGE(282, SetIssueStatusRequest, Compressible) \
    MESSAGE(283, SetIssueStatusResponse, Compressible) \
    MESSAGE(284, SetMeetingDateTimeDurationRequest, Compressible) \
    MESSAGE(285, SetMeetingDateTimeDurationResponse, Compressible) \
    MESSAGE(286, UserSessionInfosRequest, Compressible) \
    MESSAGE(287, UserSessionInfosResponse, Compressible) \
    MESSAGE(288, DeleteUserSessionRequest, Compressible) \
    MESSAGE(289, DeleteUserSessionResponse, Compressible) \
    MESSAGE(290, UserSessionCreatedEvent, Compressible) \
    MESSAGE(291, UserSessionDeletedEvent, Compressible) \
    MESSAGE(292, UserSessionInfoChangedEvent, Compressible) \
    MESSAGE(293, BasicPublicRoomPermissionsRequest, Compressible) \
    MESSAGE(294, BasicPublicRoomPermissionsResponse, Compressible) \
    MESSAGE(295, SetBasicPublicRoomPermissionsRequest, Compressible) \
    MESSAGE(296, SetBasicPublicRoomPermissionsResponse, Compressible) \
    MESSAGE(297, BasicPublicRoomPermissionsChangedEvent, Compressible) \
    MESSAGE(298, SetSpecificRoomPermissionsRequest, Compressible) \
    MESSAGE(299, SetSpecificRoomPermissionsResponse, Compressible) \
    MESSAGE(300, SetPersonalGlobalPermissionsRequest, Compressible) \
    MESSAGE(301, SetPersonalGlobalPermissionsResponse, Compressible) \
    MESSAGE(302, SetPersonalRoomPermissionsRequest, Compressible) \
    MESSAGE(303, SetPersonalRoomPermissionsResponse, Compressible) \
    MESSAGE(304, ForceUserToChangeItsPasswordRequest, Compressible) \
    MESSAGE(305, ForceUserToChangeItsPasswordResponse, Compressible) \
    MESSAGE(306, BasicPrivateRoomPermissionsRequest, Compressible) \
    MESSAGE(307, BasicPrivateRoomPermissionsResponse, Compressible) \
    MESSAGE(308, SetBasicPrivateRoomPermissionsRequest, Compressible) \
    MESSAGE(309, SetBasicPrivateRoomPermissionsResponse, Compressible) \
    MESSAGE(310, BasicPrivateRoomPermissionsChangedEvent, Compressible) \
    MESSAGE(311, KeyFrameForScreenSharingRequiredRequest, Compressible) \
    MESSAGE(312, KeyFrameForScreenSharingRequiredResponse, Compressible) \
    MESSAGE(313, KeyFrameForScreenSharingRequiredEvent, Compressible) \
    MESSAGE(319, DirectoryServerOptionsRequest, Compressible) \
    MESSAGE(320, DirectoryServerOptionsResponse, Compressible) \
    MESSAGE(321, SetDirectoryServerOptionsRequest, Compressible) \
    MESSAGE(322, SetDirectoryServerOptionsResponse, Compressible) \
    MESSAGE(323, DirectoryServerOptionsChangedEvent, Compressible) \
    MESSAGE(329, ServerPushNotificationOptionsRequest, Compressible) \
    MESSAGE(330, ServerPushNotificationOptionsResponse, Compressible) \
    MESSAGE(331, SetServerPushNotificationOptionsRequest, Compressible) \
    MESSAGE(332, SetServerPushNotificationOptionsResponse, Compressible) \
    MESSAGE(333, ServerPushNotificationOptionsChangedEvent, Compressible) \
    MESSAGE(334, TestPushNotificationRequest, Compressible) \
    MESSAGE(335, TestPushNotificationResponse, Compressible) \
    MESSAGE(336, SmtpServerOptionsRequest, Compressible) \
    MESSAGE(337, SmtpServerOptionsResponse, Compressible) \
    MESSAGE(338, SetSmtpServerOptionsRequest, Compressible) \
    MESSAGE(339, SetSmtpServerOptionsResponse, Compressible) \
    MESSAGE(340, SmtpServerOptionsChangedEvent, Compressible) \
    MESSAGE(341, SendTestEmailRequest, Compressible) \
    MESSAGE(342, SendTestEmailResponse, Compressible) \
    MESSAGE(343, UserSelfRegistrationOptionsRequest, Compressible) \
    MESSAGE(344, UserSelfRegistrationOptionsResponse, Compressible) \
    MESSAGE(345, SetUserSelfRegistrationOptionsRequest, Compressible) \
    MESSAGE(346, SetUserSelfRegistrationOptionsResponse, Compressible) \
    MESSAGE(347, UserSelfRegistrationOptionsChangedEvent, Compressible) \
    MESSAGE(348, UserSelfRegistrationRequirementsRequest, Compressible) \
    MESSAGE(349, UserSelfRegistrationRequirementsResponse, Compressible) \
    MESSAGE(350, UserSelfRegistrationRequest, Compressible) \
    MESSAGE(351, UserSelfRegistrationResponse, Compressible) \
    MESSAGE(352, SendEmailAddressVerificationCodeRequest, Compressible) \
    MESSAGE(353, SendEmailAddressVerificationCodeResponse, Compressible) \
    MESSAGE(354, CheckEmailAddressVerificationCodeRequest, Compressible) \
    MESSAGE(355, CheckEmailAddressVerificationCodeResponse, Compressible) \
    MESSAGE(360, ClearChatHistoryRequest, Compressible) \
    MESSAGE(361, ClearChatHistoryResponse, Compressible) \
    MESSAGE(362, ImportUsersRequest, Compressible) \
    MESSAGE(363, ImportUsersResponse, Compressible) \
    MESSAGE(364, SetAutoAddNewUsersToRoomRequest, Compressible) \
    MESSAGE(365, SetAutoAddNewUsersToRoomResponse, Compressible) \
    MESSAGE(366, SetCanUsersSelfAddToRoomRequest, Compressible) \
    MESSAGE(367, SetCanUsersSelfAddToRoomResponse, Compressible) \
    MESSAGE(368, SetCanUsersSelfRemoveFromRoomRequest, Compressible) \
    MESSAGE(369, SetCanUsersSelfRemoveFromRoomResponse, Compressible) \
    MESSAGE(370, ClonePublicRoomRequest, Compressible) \
    MESSAGE(371, ClonePublicRoomResponse, Compressible) \
    MESSAGE(372, AddUserToPublicRoomsRequest, Compressible) \
    MESSAGE(373, AddUserToPublicRoomsResponse, Compressible) \
    MESSAGE(374, MoveAttachmentToAnotherTextMessageRequest, Compressible) \
    MESSAGE(375, MoveAttachmentToAnotherTextMessageResponse, Compressible) \
    MESSAGE(376, TextMessagesInRoomRequest, Compressible) \
    MESSAGE(377, TextMessagesInRoomResponse, Compressible) \
    MESSAGE(378, TransmitVideoFrameRequest, Incompressible) \
    MESSAGE(379, TransmitVideoFrameResponse, Compressible) \
    MESSAGE(380, VideoFrameEvent, Incompressible) \
    MESSAGE(381, UdpPingRequest, Compressible) \
    MESSAGE(382, UdpPingResponse, Compressible) \
    MESSAGE(383, ClearStorageCacheRequest, Compressible) \
    MESSAGE(384, ClearStorageCacheResponse, Compressible) \
    MESSAGE(385, TextMessageBundleRequest, Compressible) \
    MESSAGE(386, TextMessageBundleResponse, Compressible) \
    MESSAGE(387, SetUserPushNotificationOptionsRequest, Compressible) \
    MESSAGE(388, SetUserPushNotificationOptionsResponse, Compressible) \
    MESSAGE(389, TelemetrySnapshotsRequest, Compressible) \
    MESSAGE(390, TelemetrySnapshotsResponse, Compressible) \
    MESSAGE(391, TelemetrySnapshotEvent, Compressible) \
    MESSAGE(392, SetTelemetryEventsEnabledRequest, Compressible) \
    MESSAGE(393, SetTelemetryEventsEnabledResponse, Compressible) \
    MESSAGE(394, TransmitOpusFrameCommand, Incompressible) \
    MESSAGE(395, OpusFrameEvent, Incompressible) \
    MESSAGE(396, SetClientDeviceTokenRequest, Compressible) \
    MESSAGE(397, SetClientDeviceTokenResponse, Compressible) \
    MESSAGE(398, FirebaseOptionsRequest, Compressible) \
    MESSAGE(399, FirebaseOptionsResponse, Compressible) \
    MESSAGE(400, FirebaseOptionsChangedEvent, Compressible) \
    MESSAGE(405, RoomPicturesChecksumRequest, Compressible) \
    MESSAGE(406, RoomPicturesChecksumResponse, Compressible) \
    MESSAGE(407, RoomPictureRequest, Compressible) \
    MESSAGE(408, RoomPictureResponse, MostlyCompressed) \
    MESSAGE(409, RoomPictureChangedEvent, MostlyCompressed) \
    MESSAGE(410, SetRoomPictureRequest, MostlyCompressed) \
    MESSAGE(411, SetRoomPictureResponse, Compressible) \
    MESSAGE(412, WebClientOptionsRequest, Compressible) \
    MESSAGE(413, WebClientOptionsResponse, Compressible) \
    MESSAGE(414, SetWebClientOptionsRequest, Compressible) \
    MESSAGE(415, SetWebClientOptionsResponse, Compressible) \
    MESSAGE(416, WebClientOptionsChangedEvent, Compressible) \
    MESSAGE(417, StartCallRequest, Compressible) \
    MESSAGE(418, StartCallResponse, Compressible) \
    MESSAGE(419, EndCallRequest, Compressible) \
    MESSAGE(420, EndCallResponse, Compressible) \
    MESSAGE(421, AcceptCallRequest, Compressible) \
    MESSAGE(422, AcceptCallResponse, Compressible) \
    MESSAGE(423, IncomingCallEvent, Compressible) \
    MESSAGE(424, CallAcceptedEvent, Compressible) \
    MESSAGE(425, CallEndedEvent, Compressible) \
    MESSAGE(426, ResetServerIdRequest, Compressible) \
    MESSAGE(427, ResetServerIdResponse, Compressible)

// The requests that are answered with their own response when they are refused. Whoever sends another one
// gets an error without its number then, and may wait for ever.
#define HALCOR_REFUSABLE_REQUESTS(REQUEST) \
    REQUEST(HandshakeRequest, HandshakeResponse) \
    REQUEST(TcpPingRequest, TcpPingResponse) \
    REQUEST(LoginRequest, LoginResponse) \
    REQUEST(SetUserSessionDiagnosticSettingsRequest, SetUserSessionDiagnosticSettingsResponse) \
    REQUEST(UpdateAttachmentStateRequest, UpdateAttachmentStateResponse) \
    REQUEST(InitConnectionRequest, InitConnectionResponse) \
    REQUEST(SetAttachmentThumbnailRequest, SetAttachmentThumbnailResponse) \
    REQUEST(SimulateServerCrashRequest, SimulateServerCrashResponse) \
    REQUEST(LogoutRequest, LogoutResponse) \
    REQUEST(SetUserProfileFieldsRequest, SetUserProfileFieldsResponse) \
    REQUEST(SetUserAdminRoleRequest, SetUserAdminRoleResponse) \
    REQUEST(SetUserPictureRequest, SetUserPictureResponse) \
    REQUEST(SetUserStatusRequest, SetUserStatusResponse) \
    REQUEST(CreatePublicRoomRequest, CreatePublicRoomResponse) \
    REQUEST(DeleteRoomRequest, DeleteRoomResponse) \
    REQUEST(RenamePublicRoomRequest, RenamePublicRoomResponse) \
    REQUEST(CreatePrivateRoomRequest, CreatePrivateRoomResponse) \
    REQUEST(SetRoomArchivedRequest, SetRoomArchivedResponse) \
    REQUEST(RenameAttachmentRequest, RenameAttachmentResponse) \
    REQUEST(DeleteAttachmentRequest, DeleteAttachmentResponse) \
    REQUEST(SetPublicRoomModeratorRequest, SetPublicRoomModeratorResponse) \
    REQUEST(CreateTextMessageRequest, CreateTextMessageResponse) \
    REQUEST(UpdateTextMessageRequest, UpdateTextMessageResponse) \
    REQUEST(DeleteTextMessageRequest, DeleteTextMessageResponse) \
    REQUEST(SetRoomPinnedRequest, SetRoomPinnedResponse) \
    REQUEST(SetVoIPDeviceTokenRequest, SetVoIPDeviceTokenResponse) \
    REQUEST(AddUserToPublicRoomRequest, AddUserToPublicRoomResponse) \
    REQUEST(RemoveUserFromPublicRoomRequest, RemoveUserFromPublicRoomResponse) \
    REQUEST(SendNudgeRequest, SendNudgeResponse) \
    REQUEST(SetTextMessagesReadTimestampsRequest, SetTextMessagesReadTimestampsResponse) \
    REQUEST(SetPushNotificationEncryptionKeyRequest, SetPushNotificationEncryptionKeyResponse) \
    REQUEST(SetBasicGlobalPermissionsRequest, SetBasicGlobalPermissionsResponse) \
    REQUEST(SetRoomNotificationsMutedRequest, SetRoomNotificationsMutedResponse) \
    REQUEST(SendScreenVideoFrameRequest, SendScreenVideoFrameResponse) \
    REQUEST(SendInviteRequest, SendInviteResponse) \
    REQUEST(AcceptInviteRequest, AcceptInviteResponse) \
    REQUEST(DeclineInviteRequest, DeclineInviteResponse) \
    REQUEST(DeleteServerCrashReportsRequest, DeleteServerCrashReportsResponse) \
    REQUEST(SetRemoteControlEnabledRequest, SetRemoteControlEnabledResponse) \
    REQUEST(SetIssueAssigneesRequest, SetIssueAssigneesResponse) \
    REQUEST(SetAttachmentFileChecksumRequest, SetAttachmentFileChecksumResponse) \
    REQUEST(SetIdleStateRequest, SetIdleStateResponse) \
    REQUEST(SetPresenceStatusRequest, SetPresenceStatusResponse) \
    REQUEST(SetUserIntercomSummaryRequest, SetUserIntercomSummaryResponse) \
    REQUEST(SetTextMessageUserReactionRequest, SetTextMessageUserReactionResponse) \
    REQUEST(SetTextMessageTypeRequest, SetTextMessageTypeResponse) \
    REQUEST(SetTextMessagePriorityRequest, SetTextMessagePriorityResponse) \
    REQUEST(SetIssueTypeRequest, SetIssueTypeResponse) \
    REQUEST(SetIssueStatusRequest, SetIssueStatusResponse) \
    REQUEST(SetMeetingDateTimeDurationRequest, SetMeetingDateTimeDurationResponse) \
    REQUEST(DeleteUserSessionRequest, DeleteUserSessionResponse) \
    REQUEST(SetBasicPublicRoomPermissionsRequest, SetBasicPublicRoomPermissionsResponse) \
    REQUEST(SetSpecificRoomPermissionsRequest, SetSpecificRoomPermissionsResponse) \
    REQUEST(SetPersonalGlobalPermissionsRequest, SetPersonalGlobalPermissionsResponse) \
    REQUEST(SetPersonalRoomPermissionsRequest, SetPersonalRoomPermissionsResponse) \
    REQUEST(SetBasicPrivateRoomPermissionsRequest, SetBasicPrivateRoomPermissionsResponse) \
    REQUEST(AddUserToPublicRoomsRequest, AddUserToPublicRoomsResponse) \
    REQUEST(UdpPingRequest, UdpPingResponse) \
    REQUEST(EndCallRequest, EndCallResponse)

// clang-format on
