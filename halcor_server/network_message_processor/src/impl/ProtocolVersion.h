#pragma once

#include <QtGlobal>

namespace network_message_processor_impl {

// The only one that clients may speak.
constexpr qint16 ProtocolVersion = 21;

} // namespace network_message_processor_impl
