#pragma once

#include "NamedEnum.h"

class AppendAttachmentChunkError : public NamedEnum<AppendAttachmentChunkError> {
public:
    enum Value : qint8 {
        NoError = 0,
        AttachmentNotFoundByAttachmentIdError = 1,
        WrongAttachmentStateError = 2,
        WrongChunkOffsetError = 3,
        ChunkDataTooLongError = 4,
        FileWriteError = 5,
        UnknownError = 6
    };

    constexpr AppendAttachmentChunkError(Value value = NoError) : NamedEnum(value) {}

    static constexpr Entry entries[] = {
        {NoError, "NoError"},
        {AttachmentNotFoundByAttachmentIdError, "AttachmentNotFoundByAttachmentIdError"},
        {WrongAttachmentStateError, "WrongAttachmentStateError"},
        {WrongChunkOffsetError, "WrongChunkOffsetError"},
        {ChunkDataTooLongError, "ChunkDataTooLongError"},
        {FileWriteError, "FileWriteError"},
        {UnknownError, "UnknownError"},
    };
    static constexpr Value fallback = NoError;
};
