#pragma once

// clang-format off

// Every message of the protocol: its number, its class and its elements in the order of the wire.
//
//   plain              the message is never compressed
//   name:Type=value    the value is what a null message holds, if not zero or empty
//   name:Type?         one that is missing or of another type counts as zero, or as the value
//   ByteArray<Record>  the bytes of a record; ByteArray<> is always empty
//   Any                written as an empty ByteArray, never looked at
//   [...]              older peers leave these out, and all that follows; they count as zero, or as the value
//   {...}              the same, but they are also passed over when the list goes on behind them
//   (...)*             again and again
inline constexpr char messageTable[] = R"(
1 HandshakeRequest requestId:Int32 clientProtocolVersion:Int32 [halcorServerHostPort.host:String
    halcorServerHostPort.port:UInt16] [networkMessageTypesSupportedByClient:Int16List]
2 HandshakeResponse requestId:Int32 error:ByteArray<ResponseError> minProtocolVersionSupportedByServer:Int16
    maxProtocolVersionSupportedByServer:Int16 redirectHostPort.host:String redirectHostPort.port:UInt16
    [serverId:ByteArray] [networkMessageTypesSupportedByServer:Int16List]
3 TcpPingRequest requestId:Int32 clientTimestampUtcInMillis:Int64 [previousRoundTripTimeInMillis:Int16]
4 TcpPingResponse requestId:Int32 clientTimestampUtcInMillis:Int64 [serverTimestampUtcInMillis:Int64]
6 InitConnectionResponse requestId:Int32 status:Int8=3
7 LoginRequest requestId:Int32 userName:String password:String [clientType:Int8 clientDeviceToken:String]
    [isClientSignedByProductionCertificate:Bool=true]
8 LoginResponse requestId:Int32 status:Int8=3 userSessionId:ByteArray [userId:Int64=-1]
    [isCloudModeEnabled:Bool]
9 SetUserSessionDiagnosticSettingsRequest requestId:Int32
    userSessionDiagnosticSettings:ByteArray<UserSessionDiagnosticSettings>
10 SetUserSessionDiagnosticSettingsResponse requestId:Int32 error:ByteArray<ResponseError>
14 PresenceStatusesRequest requestId:Int32 [userIds:Int64List]
15 PresenceStatusesResponse requestId:Int32 presenceStatuses:ByteArray<PresenceStatusMap>
16 PresenceStatusChangedEvent presenceStatuses:ByteArray<PresenceStatusMap>
17 UserPicturesChecksumRequest requestId:Int32
18 UserPicturesChecksumResponse requestId:Int32 byMutualRoomsUserPicturesChecksum:ByteArray
    [allUserPicturesChecksum:ByteArray]
19 UserPictureRequest requestId:Int32 userId:Int64 userPictureLastModifiedUtcMillis:Int64
20 UserPictureResponse plain requestId:Int32 status:Int8=1 userId:Int64 userPicture:ByteArray<UserPicture>
29 TextMessageDeletedEvent textMessageId:Int64
36 AttachmentDeletedEvent attachmentId:Int64
39 AppendAttachmentChunkRequest requestId:Int32 attachmentId:Int64 chunkOffset:Int64 chunkData:ByteArray
40 AppendAttachmentChunkResponse requestId:Int32 unused:ByteArray<> attachmentId:Int64 [error:Int8]
41 AttachmentUploadProgressEvent attachmentId:Int64 numberOfBytesDone:Int64
42 AttachmentChunkRequest requestId:Int32 attachmentId:Int64 dataChunkOffset:Int64
    [dataChunkLength:Int32=1024000]
43 AttachmentChunkResponse requestId:Int32 error:ByteArray<ResponseError> attachmentId:Int64 offset:Int64
    data:ByteArray
46 AttachmentChecksumCalculationProgressBroadcast attachmentId:Int64 numberOfBytesDone:Int64
51 CameraSnapshotBroadcast plain userId:Int64 cameraSnapshotImageData:ByteArray
52 TypingStateBroadcast userId:Int64 roomId:Int64 isTyping:Bool [editingTextMessageId:Int64=-1]
    [extraValue:Int64=-1]
55 TextMessageSummaryChecksumsRequest requestId:Int32 {textMessagesPerPage:Int32=10}
56 TextMessageSummaryChecksumsResponse requestId:Int32 roomIdToChecksumMap:ByteArray<IdToBytesMap>
57 TextMessagePagesRequest requestId:Int32 roomId:Int64 {textMessagesPerPage:Int32=10}
58 TextMessagePagesResponse requestId:Int32 roomId:Int64 textMessagePages:ByteArray<EntityPageList>
59 TextMessageIdToLastModifiedRequest requestId:Int32 roomId:Int64 textMessageIdRange.from:Int64
    textMessageIdRange.to:Int64
60 TextMessageIdToLastModifiedResponse requestId:Int32 roomId:Int64 requestedTextMessageIdRange.from:Int64
    requestedTextMessageIdRange.to:Int64 textMessageIdToLastModifiedMap:ByteArray<IdToTimeMap>
61 AttachmentSummaryChecksumsRequest requestId:Int32 {attachmentsPerPage:Int32=10}
62 AttachmentSummaryChecksumsResponse requestId:Int32 roomIdToChecksumMap:ByteArray<IdToBytesMap>
63 AttachmentPagesRequest requestId:Int32 roomId:Int64 {attachmentsPerPage:Int32=10}
64 AttachmentPagesResponse requestId:Int32 roomId:Int64 attachmentPages:ByteArray<EntityPageList>
65 AttachmentIdToLastModifiedRequest requestId:Int32 roomId:Int64 attachmentIdRange.from:Int64
    attachmentIdRange.to:Int64
66 AttachmentIdToLastModifiedResponse requestId:Int32 roomId:Int64 requestedAttachmentIdRange.from:Int64
    requestedAttachmentIdRange.to:Int64 attachmentIdToLastModifiedMap:ByteArray<IdToTimeMap>
69 DataSyncRequiredEvent
70 ServerErrorEvent explanation:String
74 UpdateAttachmentStateRequest requestId:Int32 attachmentId:Int64 attachmentState:Int8=1
75 UpdateAttachmentStateResponse requestId:Int32 error:ByteArray<ResponseError>
76 AttachmentFileInfoRequest requestId:Int32 attachmentId:Int64
77 AttachmentFileInfoResponse requestId:Int32 attachmentId:Int64 isFileExistOnServer:Bool
    uploadedPartSize:Int64
78 InitConnectionRequest requestId:Int32 userSessionId:ByteArray
90 CreateUserRequest requestId:Int32 userName:String password:String
    userProperties:ByteArray<UserProperties>
91 CreateUserResponse requestId:Int32 error:ByteArray<ResponseError> createdUser:ByteArray<User>
92 UsersToRoomsChartRequest requestId:Int32 slaveChartChecksum:ByteArray
93 UsersToRoomsChartResponse requestId:Int32 chart:ByteArray<UsersToRoomsChart>
96 RoomsByRoomIdsRequest requestId:Int32 roomIds:Int64List
97 RoomsByRoomIdsResponse requestId:Int32 rooms:ByteArray<RoomSet>
    userToRoomRelations:ByteArray<UserToRoomRelationSet>
99 UsersByUserIdsRequest requestId:Int32 userIds:Int64List
100 UsersByUserIdsResponse requestId:Int32 users:ByteArray<UserSet>
105 SetUserNameRequest requestId:Int32 userId:Int64 userName:String
106 SetUserNameResponse requestId:Int32 error:ByteArray<ResponseError> userId:Int64
107 SetUserPasswordRequest requestId:Int32 userId:Int64 currentPassword:String newPassword:String
108 SetUserPasswordResponse requestId:Int32 error:ByteArray<ResponseError> userId:Int64
110 AttachmentThumbnailRequest requestId:Int32 attachmentId:Int64
111 AttachmentThumbnailResponse requestId:Int32 error:ByteArray<ResponseError> attachmentId:Int64
    thumbnailImageData:ByteArray
112 CreateAttachmentRequest requestId:Int32 roomId:Int64 textMessageId:Int64 fileName:String fileSize:Int64
113 CreateAttachmentResponse requestId:Int32 error:ByteArray<> attachment:ByteArray<Attachment>
114 AttachmentsRequest requestId:Int32 attachmentIds:ByteArray<PackedIds>
115 AttachmentsResponse requestId:Int32 attachments:ByteArray<AttachmentSet>
116 AttachmentCreatedEvent attachment:ByteArray<Attachment>
117 AttachmentChangedEvent attachment:ByteArray<Attachment>
119 TextMessageCreatedEvent textMessage:ByteArray<TextMessage> [reserved:Any]
120 TextMessagesRequest requestId:Int32 textMessageIds:ByteArray<PackedIds>
121 TextMessagesResponse requestId:Int32 textMessages:ByteArray<TextMessageSet> [reserved:Any]
122 TextMessageChangedEvent textMessage:ByteArray<TextMessage> [reserved:Any]
132 UserPictureChangedEvent plain userPicture:ByteArray<UserPicture>
135 NotifyScreenSharingFinishedCommand roomId:Int64
136 ScreenSharingFinishedEvent roomId:Int64 screenPublisherUserId:Int64
137 SetAttachmentThumbnailRequest requestId:Int32 attachmentId:Int64 thumbnailImageData:ByteArray
138 SetAttachmentThumbnailResponse requestId:Int32 error:ByteArray<ResponseError>
143 ServerHealthRequest requestId:Int32
144 ServerHealthResponse requestId:Int32 halcorServerHealth:ByteArray<HalcorServerHealth>
    halcorServerVersion:String halcorServerMinProtocolVersion:Int16 halcorServerMaxProtocolVersion:Int16
    [halcorServerUptimeInMillis:Int64 numberOfTcpConnections:Int32 numberOfUserSessions:Int32]
146 UserIntercomSummaryChangedEvent userId:Int64 receiveAudioRoomIds:Int64List streamAudioRoomIds:Int64List
    receiveVideoRoomIds:Int64List streamVideoRoomIds:Int64List
147 UserIntercomSummariesRequest requestId:Int32
148 UserIntercomSummariesResponse requestId:Int32 (userId:Int64 receiveAudioRoomIds:Int64List
    streamAudioRoomIds:Int64List receiveVideoRoomIds:Int64List streamVideoRoomIds:Int64List)*
149 PingScoresRequest requestId:Int32
150 PingScoresResponse requestId:Int32 pingScores:ByteArray<PingScoreList>
151 PingTimesRequest requestId:Int32 maxPingTimesCount:Int32
152 PingTimesResponse requestId:Int32 (userId:Int64? roundTripTimes:Int16List?)*
153 UdpCryptKeyChangedEvent udpCryptKey:ByteArray
157 SimulateServerCrashRequest requestId:Int32? crashThreadType:Int8?
158 SimulateServerCrashResponse requestId:Int32 error:ByteArray<ResponseError>
159 LogoutRequest requestId:Int32
160 LogoutResponse requestId:Int32 error:ByteArray<ResponseError>
161 TransmitAudioFrameCommand plain audioFrame:ByteArray<OldHalcorAudioFrame>
162 AudioFrameEvent plain senderUserId:Int64 audioChannelId:Int32 audioFrame:ByteArray<OldHalcorAudioFrame>
163 TransmitSvcVideoFrameRequest plain requestId:Int32 svcVideoFrame:ByteArray<SvcVideoFrame>
164 TransmitSvcVideoFrameResponse requestId:Int32 serverUtcTimestampInMillis:Int64
165 SvcVideoFrameEvent plain svcVideoFrameEventId:Int64 senderUserId:Int64
    svcVideoFrame:ByteArray<SvcVideoFrame>
166 SvcVideoFrameEventConfirmationCommand svcVideoFrameEventId:Int64 clientUtcTimestampInMillis:Int64
167 LatestTextMessagesInRoomRequest requestId:Int32 roomId:Int64 greaterThanTextMessageId:Int64
    maxTextMessagesLimit:Int32
168 LatestTextMessagesInRoomResponse requestId:Int32 roomId:Int64 textMessages:ByteArray<TextMessageSet>
    reserved:Any attachments:ByteArray<AttachmentSet>
171 RemoteUserInputEvent roomId:Int64=-1 masterUserId:Int64=-1 slaveUserId:Int64=-1 eventData:ByteArray
172 SetUserProfileFieldsRequest requestId:Int32 userId:Int64 userProfileFields:ByteArray<UserProperties>
173 SetUserProfileFieldsResponse requestId:Int32 error:ByteArray<ResponseError>
174 SetUserAdminRoleRequest requestId:Int32 userId:Int64 isAdmin:Bool
175 SetUserAdminRoleResponse requestId:Int32 error:ByteArray<ResponseError>
176 SetUserPictureRequest plain requestId:Int32 userId:Int64 userPictureData:ByteArray
    userPictureProperties:ByteArray<>
177 SetUserPictureResponse requestId:Int32 error:ByteArray<ResponseError>
178 SetUserStatusRequest requestId:Int32 userId:Int64 userStatus:Int8
179 SetUserStatusResponse requestId:Int32 error:ByteArray<ResponseError>
180 CreatePublicRoomRequest requestId:Int32 roomName:String
181 CreatePublicRoomResponse requestId:Int32 error:ByteArray<ResponseError> createdRoomId:Int64=-1
182 DeleteRoomRequest requestId:Int32 roomId:Int64
183 DeleteRoomResponse requestId:Int32 error:ByteArray<ResponseError>
184 RenamePublicRoomRequest requestId:Int32 roomId:Int64 roomName:String
185 RenamePublicRoomResponse requestId:Int32 error:ByteArray<ResponseError>
186 CreatePrivateRoomRequest requestId:Int32 userId:Int64
187 CreatePrivateRoomResponse requestId:Int32 error:ByteArray<ResponseError> createdRoomId:Int64?=-1
188 SetRoomArchivedRequest requestId:Int32 roomId:Int64 {isRoomArchived:Bool}
189 SetRoomArchivedResponse requestId:Int32 error:ByteArray<ResponseError>
190 RenameAttachmentRequest requestId:Int32 attachmentId:Int64 attachmentFileName:String
191 RenameAttachmentResponse requestId:Int32 error:ByteArray<ResponseError>
192 DeleteAttachmentRequest requestId:Int32 attachmentId:Int64
193 DeleteAttachmentResponse requestId:Int32 error:ByteArray<ResponseError>
194 SetPublicRoomModeratorRequest requestId:Int32 roomId:Int64 targetUserId:Int64 isModerator:Bool
195 SetPublicRoomModeratorResponse requestId:Int32 error:ByteArray<ResponseError>
198 CreateTextMessageRequest requestId:Int32 roomId:Int64 parentTextMessageId:Int64 textMessageType:Int16
    textMarkupType:Int8=1 text:String properties:ByteArray<TextMessageProperties>
199 CreateTextMessageResponse requestId:Int32 error:ByteArray<ResponseError> createdTextMessageId:Int64=-1
200 UpdateTextMessageRequest requestId:Int32 textMessageId:Int64 textMessageType:Int16 textMarkupType:Int8=1
    text:String properties:ByteArray<TextMessageProperties>
201 UpdateTextMessageResponse requestId:Int32 error:ByteArray<ResponseError> updatedTextMessageId:Int64=-1
202 DeleteTextMessageRequest requestId:Int32 textMessageId:Int64
203 DeleteTextMessageResponse requestId:Int32 error:ByteArray<ResponseError>
206 SearchUserRequest requestId:Int32 searchPhrase:String
207 SearchUserResponse requestId:Int32 foundUsers:ByteArray<UserList>
208 UserThumbnailsRequest requestId:Int32 userIds:Int64List
209 UserThumbnailsResponse plain requestId:Int32 entryCount:Int32 (userId:Int64 thumbnail:ByteArray)*
210 SetRoomPinnedRequest requestId:Int32 roomId:Int64 {isRoomPinned:Bool}
211 SetRoomPinnedResponse requestId:Int32 error:ByteArray<ResponseError>
212 IsUserNameAvailableRequest requestId:Int32 userName:String
213 IsUserNameAvailableResponse requestId:Int32 isUserNameAvailable:Bool
223 SetVoIPDeviceTokenRequest requestId:Int32 voIPDeviceToken:String
224 SetVoIPDeviceTokenResponse requestId:Int32 error:ByteArray<ResponseError>
225 AddUserToPublicRoomRequest requestId:Int32 userId:Int64 roomId:Int64
226 AddUserToPublicRoomResponse requestId:Int32 error:ByteArray<ResponseError>
227 RemoveUserFromPublicRoomRequest requestId:Int32 userId:Int64 roomId:Int64
228 RemoveUserFromPublicRoomResponse requestId:Int32 error:ByteArray<ResponseError>
229 SendNudgeRequest requestId:Int32 roomId:Int64 userIds:Int64List
230 SendNudgeResponse requestId:Int32 error:ByteArray<ResponseError>
231 NudgeEvent roomId:Int64 senderUserId:Int64
232 SetTextMessagesReadTimestampsRequest requestId:Int32 textMessageIds:Int64List [readTimestamps:Int64List]
233 SetTextMessagesReadTimestampsResponse requestId:Int32 error:ByteArray<ResponseError>
234 SetPushNotificationEncryptionKeyRequest requestId:Int32 encryptionKey:ByteArray
235 SetPushNotificationEncryptionKeyResponse requestId:Int32 error:ByteArray<ResponseError>
236 BasicGlobalPermissionsRequest requestId:Int32
237 BasicGlobalPermissionsResponse requestId:Int32 basicGlobalPermissions:ByteArray<GlobalPermissions>
238 SetBasicGlobalPermissionsRequest requestId:Int32 basicGlobalPermissions:ByteArray<GlobalPermissions>
239 SetBasicGlobalPermissionsResponse requestId:Int32 error:ByteArray<ResponseError>
240 BasicGlobalPermissionsChangedEvent basicGlobalPermissions:ByteArray<GlobalPermissions>
241 SetRoomNotificationsMutedRequest requestId:Int32 roomId:Int64 {isRoomNotificationsMuted:Bool}
242 SetRoomNotificationsMutedResponse requestId:Int32 error:ByteArray<ResponseError>
243 RenewWebApiAccessTokenRequest requestId:Int32 targetUserId:Int64 expireUtcInMillis:Int64
244 RenewWebApiAccessTokenResponse requestId:Int32 webApiAccessToken:ByteArray
245 SendScreenVideoFrameRequest plain requestId:Int32 roomId:Int64=-1 screenVideoFrameData:ByteArray
246 SendScreenVideoFrameResponse requestId:Int32 error:ByteArray<ResponseError>
247 ScreenVideoFrameEvent plain roomId:Int64 screenPublisherUserId:Int64 screenVideoFrameData:ByteArray
248 SendInviteRequest requestId:Int32 roomId:Int64 recipientUserId:Int64
249 SendInviteResponse requestId:Int32 error:ByteArray<ResponseError>
250 InviteReceivedEvent roomId:Int64 senderUserId:Int64
251 AcceptInviteRequest requestId:Int32 roomId:Int64 senderUserId:Int64
252 AcceptInviteResponse requestId:Int32 error:ByteArray<ResponseError>
253 InviteAcceptedEvent roomId:Int64 recipientUserId:Int64
254 DeclineInviteRequest requestId:Int32 roomId:Int64 senderUserId:Int64
255 DeclineInviteResponse requestId:Int32 error:ByteArray<ResponseError>
256 InviteDeclinedEvent roomId:Int64 recipientUserId:Int64
257 ServerCrashReportsRequest requestId:Int32 limit:Int32
258 ServerCrashReportsResponse requestId:Int32 crashReports:StringList
259 DeleteServerCrashReportsRequest requestId:Int32
260 DeleteServerCrashReportsResponse requestId:Int32 error:ByteArray<ResponseError>
261 SetRemoteControlEnabledRequest requestId:Int32 roomId:Int64=-1 enabledUserIds:Int64List
262 SetRemoteControlEnabledResponse requestId:Int32 error:ByteArray<ResponseError>
263 RemoteControlEnabledEvent allowerUserId:Int64=-1 roomId:Int64=-1 enabledUserIds:Int64List
264 SetIssueAssigneesRequest requestId:Int32 textMessageId:Int64=-1 issueAssigneesUserIds:Int64List
265 SetIssueAssigneesResponse requestId:Int32 error:ByteArray<ResponseError>
266 SetAttachmentFileChecksumRequest requestId:Int32 attachmentId:Int64 attachmentFileChecksum:ByteArray
267 SetAttachmentFileChecksumResponse requestId:Int32 error:ByteArray<ResponseError>
268 SetIdleStateRequest requestId:Int32 isIdleState:Bool
269 SetIdleStateResponse requestId:Int32 error:ByteArray<ResponseError>
270 SetPresenceStatusRequest requestId:Int32 presenceStatus:Int8
271 SetPresenceStatusResponse requestId:Int32 error:ByteArray<ResponseError>
272 SetUserIntercomSummaryRequest requestId:Int32 listenInRoomIds:Int64List talkToRoomIds:Int64List
    watchVideoInRoomIds:Int64List streamVideoToRoomIds:Int64List
273 SetUserIntercomSummaryResponse requestId:Int32 error:ByteArray<ResponseError>
274 SetTextMessageUserReactionRequest requestId:Int32 textMessageId:Int64=-1 reactionUnicodeText:String
275 SetTextMessageUserReactionResponse requestId:Int32 error:ByteArray<ResponseError>
276 SetTextMessageTypeRequest requestId:Int32 textMessageId:Int64=-1 textMessageType:Int16
277 SetTextMessageTypeResponse requestId:Int32 error:ByteArray<ResponseError>
278 SetTextMessagePriorityRequest requestId:Int32 textMessageId:Int64=-1 textMessagePriority:Int8=3
279 SetTextMessagePriorityResponse requestId:Int32 error:ByteArray<ResponseError>
280 SetIssueTypeRequest requestId:Int32 textMessageId:Int64=-1 issueType:Int8=1
281 SetIssueTypeResponse requestId:Int32 error:ByteArray<ResponseError>
282 SetIssueStatusRequest requestId:Int32 textMessageId:Int64=-1 issueStatus:Int8=1
283 SetIssueStatusResponse requestId:Int32 error:ByteArray<ResponseError>
284 SetMeetingDateTimeDurationRequest requestId:Int32 textMessageId:Int64=-1
    meetingDateTimeDuration:ByteArray<DateTimeDuration>
285 SetMeetingDateTimeDurationResponse requestId:Int32 error:ByteArray<ResponseError>
286 UserSessionInfosRequest requestId:Int32 userId:Int64
287 UserSessionInfosResponse requestId:Int32 error:ByteArray<ResponseError> userId:Int64
    userSessionInfos:ByteArray<UserSessionInfoList>
288 DeleteUserSessionRequest requestId:Int32 userSessionIdHash:ByteArray
289 DeleteUserSessionResponse requestId:Int32 error:ByteArray<ResponseError>
290 UserSessionCreatedEvent userSessionInfo:ByteArray<UserSessionInfo>
291 UserSessionDeletedEvent userSessionIdHash:ByteArray
292 UserSessionInfoChangedEvent userSessionInfo:ByteArray<UserSessionInfo>
293 BasicPublicRoomPermissionsRequest requestId:Int32
294 BasicPublicRoomPermissionsResponse requestId:Int32 basicPublicRoomPermissions:ByteArray<RoomPermissions>
295 SetBasicPublicRoomPermissionsRequest requestId:Int32
    basicPublicRoomPermissions:ByteArray<RoomPermissions>
296 SetBasicPublicRoomPermissionsResponse requestId:Int32 error:ByteArray<ResponseError>
297 BasicPublicRoomPermissionsChangedEvent basicPublicRoomPermissions:ByteArray<RoomPermissions>
298 SetSpecificRoomPermissionsRequest requestId:Int32 roomId:Int64
    specificRoomPermissions:ByteArray<RoomPermissions>
299 SetSpecificRoomPermissionsResponse requestId:Int32 error:ByteArray<ResponseError>
300 SetPersonalGlobalPermissionsRequest requestId:Int32 userId:Int64
    personalGlobalPermissions:ByteArray<GlobalPermissions>
301 SetPersonalGlobalPermissionsResponse requestId:Int32 error:ByteArray<ResponseError>
302 SetPersonalRoomPermissionsRequest requestId:Int32 userId:Int64 roomId:Int64
    personalRoomPermissions:ByteArray<RoomPermissions>
303 SetPersonalRoomPermissionsResponse requestId:Int32 error:ByteArray<ResponseError>
304 ForceUserToChangeItsPasswordRequest requestId:Int32 userId:Int64
305 ForceUserToChangeItsPasswordResponse requestId:Int32 error:ByteArray<ResponseError> userId:Int64
    newTemporaryPassword:String
306 BasicPrivateRoomPermissionsRequest requestId:Int32
307 BasicPrivateRoomPermissionsResponse requestId:Int32
    basicPrivateRoomPermissions:ByteArray<RoomPermissions>
308 SetBasicPrivateRoomPermissionsRequest requestId:Int32
    basicPrivateRoomPermissions:ByteArray<RoomPermissions>
309 SetBasicPrivateRoomPermissionsResponse requestId:Int32 error:ByteArray<ResponseError>
310 BasicPrivateRoomPermissionsChangedEvent basicPrivateRoomPermissions:ByteArray<RoomPermissions>
311 KeyFrameForScreenSharingRequiredRequest requestId:Int32 roomId:Int64=-1 screenPublisherUserId:Int64=-1
312 KeyFrameForScreenSharingRequiredResponse requestId:Int32 error:ByteArray<ResponseError>
313 KeyFrameForScreenSharingRequiredEvent roomId:Int64=-1
319 DirectoryServerOptionsRequest requestId:Int32
320 DirectoryServerOptionsResponse requestId:Int32 error:ByteArray<ResponseError>
    directoryServerOptions:ByteArray<DirectoryServerOptions>
321 SetDirectoryServerOptionsRequest requestId:Int32
    directoryServerOptions:ByteArray<DirectoryServerOptions> changeAdminPassword:Bool
322 SetDirectoryServerOptionsResponse requestId:Int32 error:ByteArray<ResponseError>
323 DirectoryServerOptionsChangedEvent directoryServerOptions:ByteArray<DirectoryServerOptions>
329 ServerPushNotificationOptionsRequest requestId:Int32
330 ServerPushNotificationOptionsResponse requestId:Int32 error:ByteArray<ResponseError>
    serverPushNotificationOptions:ByteArray<ServerPushNotificationOptions>
331 SetServerPushNotificationOptionsRequest requestId:Int32
    serverPushNotificationOptions:ByteArray<ServerPushNotificationOptions>
332 SetServerPushNotificationOptionsResponse requestId:Int32 error:ByteArray<ResponseError>
333 ServerPushNotificationOptionsChangedEvent
    serverPushNotificationOptions:ByteArray<ServerPushNotificationOptions>
334 TestPushNotificationRequest requestId:Int32 target:Int32
335 TestPushNotificationResponse requestId:Int32 error:ByteArray<ResponseError>
336 SmtpServerOptionsRequest requestId:Int32
337 SmtpServerOptionsResponse requestId:Int32 error:ByteArray<ResponseError>
    smtpServerOptions:ByteArray<SmtpServerOptions>
338 SetSmtpServerOptionsRequest requestId:Int32 smtpServerOptions:ByteArray<SmtpServerOptions>
339 SetSmtpServerOptionsResponse requestId:Int32 error:ByteArray<ResponseError>
340 SmtpServerOptionsChangedEvent smtpServerOptions:ByteArray<SmtpServerOptions>
341 SendTestEmailRequest requestId:Int32 recipientEmailAddress:String
342 SendTestEmailResponse requestId:Int32 errorText:String
343 UserSelfRegistrationOptionsRequest requestId:Int32
344 UserSelfRegistrationOptionsResponse requestId:Int32 error:ByteArray<ResponseError>
    userSelfRegistrationOptions:ByteArray<UserSelfRegistrationOptions>
345 SetUserSelfRegistrationOptionsRequest requestId:Int32
    userSelfRegistrationOptions:ByteArray<UserSelfRegistrationOptions>
346 SetUserSelfRegistrationOptionsResponse requestId:Int32 error:ByteArray<ResponseError>
347 UserSelfRegistrationOptionsChangedEvent
    userSelfRegistrationOptions:ByteArray<UserSelfRegistrationOptions>
348 UserSelfRegistrationRequirementsRequest requestId:Int32
349 UserSelfRegistrationRequirementsResponse requestId:Int32 isUserSelfRegistrationEnabled:Bool
    isEmailVerificationRequired:Bool
350 UserSelfRegistrationRequest requestId:Int32 userName:String password:String emailAddress:String
    verificationCode:String
351 UserSelfRegistrationResponse requestId:Int32 userSelfRegistrationError:Int8
352 SendEmailAddressVerificationCodeRequest requestId:Int32 userName:String emailAddress:String
353 SendEmailAddressVerificationCodeResponse requestId:Int32 sendEmailAddressVerificationCodeError:Int8
    errorString:String
354 CheckEmailAddressVerificationCodeRequest requestId:Int32 userName:String emailAddress:String
    verificationCode:String
355 CheckEmailAddressVerificationCodeResponse requestId:Int32 isVerificationCodeValid:Bool
360 ClearChatHistoryRequest requestId:Int32 roomId:Int64 topLevelTextMessageAgeInMillis:Int64=-1
    topLevelTextMessageCreatedTimeRange.from:Int64 topLevelTextMessageCreatedTimeRange.to:Int64
361 ClearChatHistoryResponse requestId:Int32 error:ByteArray<ResponseError>
362 ImportUsersRequest requestId:Int32 usersToImport:ByteArray<UserToImportList>
363 ImportUsersResponse requestId:Int32 error:ByteArray<ResponseError>
364 SetAutoAddNewUsersToRoomRequest requestId:Int32 roomId:Int64 autoAddNewUsersToRoom:Bool
365 SetAutoAddNewUsersToRoomResponse requestId:Int32 error:ByteArray<ResponseError>
366 SetCanUsersSelfAddToRoomRequest requestId:Int32 roomId:Int64 canUsersSelfAddToRoom:Bool
367 SetCanUsersSelfAddToRoomResponse requestId:Int32 error:ByteArray<ResponseError>
368 SetCanUsersSelfRemoveFromRoomRequest requestId:Int32 roomId:Int64 canUsersSelfRemoveFromRoom:Bool
369 SetCanUsersSelfRemoveFromRoomResponse requestId:Int32 error:ByteArray<ResponseError>
370 ClonePublicRoomRequest requestId:Int32 roomIdToBeCloned:Int64 clonedRoomName:String
371 ClonePublicRoomResponse requestId:Int32 error:ByteArray<ResponseError> createdRoomId:Int64=-1
372 AddUserToPublicRoomsRequest requestId:Int32 userId:Int64 roomIds:Int64List
373 AddUserToPublicRoomsResponse requestId:Int32 error:ByteArray<ResponseError> userAddedToRoomIds:Int64List
374 MoveAttachmentToAnotherTextMessageRequest requestId:Int32 attachmentIdToBeMoved:Int64
    textMessageIdToMoveInto:Int64
375 MoveAttachmentToAnotherTextMessageResponse requestId:Int32 error:ByteArray<ResponseError>
376 TextMessagesInRoomRequest requestId:Int32 roomId:Int64 parentTextMessageId:Int64
    boundaryTextMessageId:Int64 maxTextMessagesLimit:Int32 direction:Bool
377 TextMessagesInRoomResponse requestId:Int32 roomId:Int64 parentMessageId:Int64
    textMessages:ByteArray<TextMessageSet> attachments:ByteArray<AttachmentSet>
    commentCountByMessageId:ByteArray<CommentCounts>
378 TransmitVideoFrameRequest plain requestId:Int32 videoFrame:ByteArray<HalcorVideoFrame>
379 TransmitVideoFrameResponse requestId:Int32
380 VideoFrameEvent plain senderUserId:Int64 videoFrame:ByteArray<HalcorVideoFrame>
381 UdpPingRequest requestId:Int32
382 UdpPingResponse requestId:Int32 error:ByteArray<ResponseError>
383 ClearStorageCacheRequest requestId:Int32?
384 ClearStorageCacheResponse requestId:Int32 ramUseInBytesBefore:Int64 ramUseInBytesAfter:Int64
385 TextMessageBundleRequest requestId:Int32 roomIdToMinTextMessageIdMap:Int64List
386 TextMessageBundleResponse requestId:Int32 textMessages:ByteArray<TextMessageSet>
    attachments:ByteArray<AttachmentSet>
387 SetUserPushNotificationOptionsRequest requestId:Int32
    userPushNotificationOptions:ByteArray<UserPushNotificationOptions>
388 SetUserPushNotificationOptionsResponse requestId:Int32 error:ByteArray<ResponseError>
389 TelemetrySnapshotsRequest requestId:Int32 maxSnapshotsCount:Int32
390 TelemetrySnapshotsResponse requestId:Int32
391 TelemetrySnapshotEvent telemetrySnapshot:ByteArray<TelemetrySnapshot>
392 SetTelemetryEventsEnabledRequest requestId:Int32 isTelemetryEventsEnabled:Bool
393 SetTelemetryEventsEnabledResponse requestId:Int32 error:ByteArray<ResponseError>
394 TransmitOpusFrameCommand plain roomId:Int64=-1 audioFrame:ByteArray<HalcorAudioFrame>
395 OpusFrameEvent plain senderUserId:Int64 ssrc:Int32 audioFrame:ByteArray<HalcorAudioFrame>
396 SetClientDeviceTokenRequest requestId:Int32 clientDeviceToken:String
397 SetClientDeviceTokenResponse requestId:Int32 error:ByteArray<ResponseError>
398 FirebaseOptionsRequest requestId:Int32
399 FirebaseOptionsResponse requestId:Int32 projectId:String applicationId:String apiKey:String
400 FirebaseOptionsChangedEvent projectId:String applicationId:String apiKey:String
405 RoomPicturesChecksumRequest requestId:Int32
406 RoomPicturesChecksumResponse requestId:Int32 roomPicturesChecksum:ByteArray
407 RoomPictureRequest requestId:Int32 roomId:Int64=-1 roomPictureLastModifiedUtcMillis:Int64
408 RoomPictureResponse requestId:Int32 status:Int8=1 roomId:Int64=-1 roomPicture:ByteArray<RoomPicture>
409 RoomPictureChangedEvent roomPicture:ByteArray<RoomPicture>
410 SetRoomPictureRequest requestId:Int32 roomId:Int64=-1 roomPictureData:ByteArray
    roomPictureProperties:ByteArray<>
411 SetRoomPictureResponse requestId:Int32 error:ByteArray<ResponseError>
412 WebClientOptionsRequest requestId:Int32
413 WebClientOptionsResponse requestId:Int32 error:ByteArray<ResponseError>
    webClientOptions:ByteArray<WebClientOptions>
414 SetWebClientOptionsRequest requestId:Int32 webClientOptions:ByteArray<WebClientOptions>
415 SetWebClientOptionsResponse requestId:Int32 error:ByteArray<ResponseError>
416 WebClientOptionsChangedEvent webClientOptions:ByteArray<WebClientOptions>
417 StartCallRequest requestId:Int32 roomId:Int64 calleeUserIds:Int64List
418 StartCallResponse requestId:Int32 error:ByteArray<ResponseError>
419 EndCallRequest requestId:Int32 roomId:Int64 callerUserId:Int64 callEndReason:Int8
420 EndCallResponse requestId:Int32 error:ByteArray<ResponseError>
421 AcceptCallRequest requestId:Int32 roomId:Int64 callerUserId:Int64
422 AcceptCallResponse requestId:Int32 error:ByteArray<ResponseError>
423 IncomingCallEvent roomId:Int64 callerUserId:Int64
424 CallAcceptedEvent roomId:Int64 calleeUserId:Int64 callerUserId:Int64
425 CallEndedEvent roomId:Int64 callEnderUserId:Int64 callEndReason:Int8 callerUserId:Int64
426 ResetServerIdRequest requestId:Int32
427 ResetServerIdResponse requestId:Int32 error:ByteArray<ResponseError>
)";
