/*
 * Gives the text form shared by responses: the null flag, the id of the answered request and the
 * error.
 */
#include "Response.h"

#include "ToStringHelper.h"

namespace client_server_protocol {

QString Response::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", isNull())
        .append("m_requestId", m_requestId)
        .append("m_error.toString()", m_error)
        .toString();
}

} // namespace client_server_protocol
