#include "RequestHandlerFactory.h"

namespace network_message_processor_impl {

HandlerTable connectionHandlers() {
    return handlerTable<>();
}

} // namespace network_message_processor_impl
