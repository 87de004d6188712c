#pragma once

#include "ProtocolClient.h"
#include "VoiceClient.h"

// The members of one room with their voice on: the first talks, the others listen.
class VoiceRoom {
public:
    VoiceRoom(const HostPort& server, int memberCount);

    // Returns when every listener has heard all frames, or nothing more comes; tells how many are missing.
    qint64 talk(int frameCount);

private:
    qint64 readListeners();

    std::vector<std::unique_ptr<ProtocolClient>> m_clients;
    std::vector<std::unique_ptr<VoiceClient>> m_voices;
};
