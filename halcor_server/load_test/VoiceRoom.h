#pragma once

#include "ProtocolClient.h"
#include "VoiceClient.h"

// The members of one room with their voice on. They talk in turn, as nobody is heard with so many frames.
class VoiceRoom {
public:
    VoiceRoom(const HostPort& server, int memberCount);

    // Returns when all others have heard every frame, or nothing more comes; tells how many are missing.
    qint64 talk(int frameCount);

private:
    qint64 readVoices();

    std::vector<std::unique_ptr<ProtocolClient>> m_clients;
    std::vector<std::unique_ptr<VoiceClient>> m_voices;
};
