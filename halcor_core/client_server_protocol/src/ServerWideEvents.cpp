/*
 * Defines four messages that their headers declare through macros, and the texts that two of them
 * compose themselves.
 */
#include "DataSyncRequiredEvent.h"
#include "ServerErrorEvent.h"
#include "TypingStateBroadcast.h"
#include "UdpCryptKeyChangedEvent.h"

using namespace Qt::StringLiterals;

namespace client_server_protocol {

DEFINE_MESSAGE(DataSyncRequiredEvent)
DEFINE_MESSAGE(ServerErrorEvent)
DEFINE_MESSAGE(TypingStateBroadcast)
DEFINE_MESSAGE(UdpCryptKeyChangedEvent)

const ServerErrorEvent ServerErrorEvent::PermissionDenied(u"Permission denied."_s);

// The field extraValue is not part of the text.
void TypingStateBroadcast::describe(ToStringHelper& text) const {
    text.append("m_userId", m_userId)
        .append("m_roomId", m_roomId)
        .append("m_isTyping", m_isTyping)
        .append("m_editingTextMessageId", m_editingTextMessageId);
}

// Shows the length only, because the text may be logged and the key is secret.
void UdpCryptKeyChangedEvent::describe(ToStringHelper& text) const {
    text.append("m_udpCryptKey.size()", m_udpCryptKey.size());
}

} // namespace client_server_protocol
