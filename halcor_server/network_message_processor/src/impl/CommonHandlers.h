#pragma once

#include "Engine.h"
#include "Handler.h"
#include "ServerPropertyEngine.h"
#include "UserSession.h"

// Shapes of handler that fit many requests.
namespace network_message_processor_impl {

// Keeps a value of the request in the requester's session.
template <class RequestType, class ResponseType, auto value, auto setValue>
class SessionValueHandler : public Handler<RequestType, ResponseType> {
    ResponseType handle() final {
        if (UserSession* userSession = this->findRequesterSession())
            (userSession->*setValue)((this->m_request.*value)());
        else
            qCritical("UserSession not found");
        return this->answer();
    }
};

// Answers with a setting of the whole server. Override hideSecrets() when clients must not see all of it.
template <class RequestType, class ResponseType, auto property>
class ServerPropertyHandler : public Handler<RequestType, ResponseType> {
protected:
    using Value = std::invoke_result_t<decltype(property), ServerPropertyEngine*>;

private:
    virtual void hideSecrets(Value*) const {}

    ResponseType handle() final {
        Value value = (this->engine()->serverPropertyEngine()->*property)();
        hideSecrets(&value);
        return this->answer(value);
    }
};

// Stores the request's value as a setting of the whole server. Override keepSecrets() when clients don't
// know all of the stored one.
template <class RequestType, class ResponseType, auto value, auto setProperty>
class SetServerPropertyHandler : public Handler<RequestType, ResponseType> {
protected:
    using Value = std::decay_t<std::invoke_result_t<decltype(value), RequestType*>>;

private:
    virtual void keepSecrets(Value*) const {}

    ResponseType handle() final {
        Value newValue = (this->m_request.*value)();
        keepSecrets(&newValue);
        (this->engine()->serverPropertyEngine()->*setProperty)(newValue);
        return this->answer();
    }
};

} // namespace network_message_processor_impl
