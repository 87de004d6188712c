#pragma once

#include "NamedEnum.h"

// How far a file is on its way from the sending client to the server:
//
//   Initial, ChecksumCalculation...InProgress        the client reads the file
//   UploadFromClientToServerInProgress               from the checksum's arrival to the last byte's
//   ChecksumVerificationOnServerSideInProgress       the server compares, if need be after a restart
//   ReadyForDownloadFromServerToClient               for good
//
// A step that goes wrong ends in its own ...Failed or ...Mismatch, from where the client may begin again.
class AttachmentState : public NamedEnum<AttachmentState> {
public:
    enum Value : qint8 {
        Initial = 1,
        ChecksumCalculationOnClientSideInProgress = 5,
        ChecksumCalculationOnClientSideFailed = 7,
        UploadFromClientToServerInProgress = 8,
        UploadFromClientToServerFailed = 9,
        ChecksumVerificationOnServerSideInProgress = 12,
        ChecksumVerificationOnServerSideMismatch = 13,
        ChecksumVerificationOnServerSideFailed = 14,
        ReadyForDownloadFromServerToClient = 15
    };

    constexpr AttachmentState(Value value) : NamedEnum(value) {}

    static constexpr Entry entries[] = {
        {Initial, "Initial"},
        {ChecksumCalculationOnClientSideInProgress, "ChecksumCalculationOnClientSideInProgress"},
        {ChecksumCalculationOnClientSideFailed, "ChecksumCalculationOnClientSideFailed"},
        {UploadFromClientToServerInProgress, "UploadFromClientToServerInProgress"},
        {UploadFromClientToServerFailed, "UploadFromClientToServerFailed"},
        {ChecksumVerificationOnServerSideInProgress, "ChecksumVerificationOnServerSideInProgress"},
        {ChecksumVerificationOnServerSideMismatch, "ChecksumVerificationOnServerSideMismatch"},
        {ChecksumVerificationOnServerSideFailed, "ChecksumVerificationOnServerSideFailed"},
        {ReadyForDownloadFromServerToClient, "ReadyForDownloadFromServerToClient"},
    };
    static constexpr Value fallback = Initial;
    static constexpr const char* unknownNumberText = "Unexpected intValue:";
};
