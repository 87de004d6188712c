/*
 * Describes requests as text and hands out their ids from one counter for the whole process.
 */
#include "Request.h"

#include "ToStringHelper.h"

#include <atomic>

namespace client_server_protocol {

QString Request::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", isNull())
        .append("m_requestId", m_requestId)
        .toString();
}

int Request::nextRequestId() {
    // Starts at 1, because 0 is the id of a null request.
    static std::atomic<int> nextId = 1;
    return nextId.fetch_add(1);
}

} // namespace client_server_protocol
