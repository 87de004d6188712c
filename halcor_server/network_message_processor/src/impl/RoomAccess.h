#pragma once

#include <QtGlobal>

class Engine;

namespace network_message_processor_impl {

// For those who may not read a room it has to look like one that does not exist.
bool mayReadRoom(qint64 userId, qint64 roomId, Engine* engine);

} // namespace network_message_processor_impl
