#pragma once

#include "Request.h"
#include "Response.h"
#include "WireTypes.h"

#include <QDebug>

#include <optional>
#include <tuple>

namespace client_server_protocol {

using namespace wire;

// Derives the reading, writing and printing of a message from the arguments that
// its class lists (Message.h). A class departs from it with these members:
//   static constexpr bool CarriesSecrets = true;    log lines tell only the lengths of texts and bytes
//   static constexpr bool DropsReceivedError = true; the error argument is on the wire but not kept
//   static constexpr bool HidesNullMark = true;     a null message prints its members like any other
//   static constexpr bool HidesRequestId = true;    a request's debug text has no "requestId()"
//   static constexpr bool StartsWithRequestText = true; it has what Request::toString() prints instead
//   void describe(ToStringHelper& text) const;      other labels, order or values in the debug text
struct MessageLayout {
    template <class Type, class Message>
    struct Argument {
        using WireType = Type;
        typename Type::Value Message::*member;
        const char* label;
    };

    template <class... Arguments>
    static constexpr std::tuple<Arguments...> tupleOf(std::nullptr_t, Arguments... arguments) {
        return {arguments...};
    }

    template <class Message>
    static ArgList write(const Message& message) {
        ArgList args;
        if constexpr (isAnswerable<Message>)
            args.appendInt32(message.requestId());
        if constexpr (Message::HasErrorArgument)
            args.appendByteArray(message.error().toByteArray());
        forEachArgument<Message>([&](const auto& argument) {
            std::decay_t<decltype(argument)>::WireType::write(&args, message.*argument.member);
        });
        return args;
    }

    struct Element {
        qint64 index;
        ArgType type;
    };

    // The first expected element that is missing or of another type. All types are compared before
    // any value is decoded, so that a refused list leaves one log line.
    template <class Message>
    static std::optional<Element> findWrongElement(const ArgList& args) {
        qint64 index = 0;
        std::optional<Element> wrong;
        const auto expect = [&](ArgType type) {
            if (!wrong && !hasElement(args, index, type))
                wrong = Element{index, type};
            ++index;
        };
        if constexpr (isAnswerable<Message>)
            expect(ArgType::Int32);
        if constexpr (Message::HasErrorArgument)
            expect(ArgType::ByteArray);
        forEachArgument<Message>([&](const auto& argument) {
            using Type = typename std::decay_t<decltype(argument)>::WireType;
            if (!isPresent<Type>(index, args.size())) {
                index += qint64(Type::elements.size());
                return;
            }
            for (const ArgType type : Type::elements)
                expect(type);
        });
        return wrong;
    }

    template <class Message>
    static bool hasAllElements(const ArgList& args) {
        return !findWrongElement<Message>(args);
    }

    template <class Message>
    static QString wrongElementText(const ArgList& args) {
        const std::optional<Element> wrong = findWrongElement<Message>(args);
        return wrong ? readErrorText(wrong->type, wrong->index) : QString();
    }

    // Leaves the message half read when it gives false.
    template <class Message>
    static bool read(const ArgList& args, Message* message) {
        if (!hasAllElements<Message>(args))
            return false;
        message->m_isNull = false;
        qint64 index = 0;
        if constexpr (isAnswerable<Message>)
            args.getInt32(index++, &message->m_requestId);
        if constexpr (Message::HasErrorArgument) {
            QByteArray errorBytes;
            args.getByteArray(index++, &errorBytes);
            const ResponseError error = ResponseError::fromByteArray(errorBytes);
            if constexpr (!requires { Message::DropsReceivedError; })
                message->m_error = error;
        }

        bool isRead = true;
        forEachArgument<Message>([&](const auto& argument) {
            using Type = typename std::decay_t<decltype(argument)>::WireType;
            if (!isRead)
                return;
            if (isPresent<Type>(index, args.size()))
                isRead = Type::read(args, index, &(message->*argument.member));
            else if constexpr (requires { Type::absent(); })
                message->*argument.member = Type::absent();
            index += qint64(Type::elements.size());
        });
        return isRead;
    }

    template <class Message>
    static QString toString(const Message& message) {
        ToStringHelper text(message.type().name(), baseText(message));
        if constexpr (!hasBaseText<Message> && !requires { Message::HidesNullMark; })
            text.append("m_isNull", message.isNull());
        if constexpr (requires { message.describe(text); }) {
            message.describe(text);
        } else {
            if constexpr (std::is_base_of_v<Request, Message> && !hasBaseText<Message> &&
                          !requires { Message::HidesRequestId; })
                text.append("requestId()", message.requestId());
            forEachArgument<Message>([&](const auto& argument) {
                using Type = typename std::decay_t<decltype(argument)>::WireType;
                wire::describe<Type>(&text, argument.label, message.*argument.member);
            });
        }
        return text.toString();
    }

    template <class Message>
    static constexpr ArgList::Secrets secrets() {
        return requires {
            Message::CarriesSecrets;
        }
        ? ArgList::Secrets::Hidden : ArgList::Secrets::Shown;
    }

    template <class Message>
    static constexpr MessageOperations operations() {
        MessageOperations operations{};
        operations.read = [](const ArgList& args) -> NetworkMessage* {
            return new Message(Message::fromArgs(args));
        };
        operations.copy = [](const NetworkMessage& message) -> NetworkMessage* {
            return new Message(static_cast<const Message&>(message));
        };
        if constexpr (std::is_base_of_v<Response, Message>) {
            operations.createError = [](int requestId, const ResponseError& error) -> Response* {
                return new Message(requestId, error);
            };
        }
        return operations;
    }

    template <class Message, class Visit>
    static void forEachArgument(Visit visit) {
        std::apply([&](const auto&... argument) { (visit(argument), ...); }, Message::arguments());
    }

private:
    template <class Message>
    static constexpr bool isAnswerable =
        std::is_base_of_v<Request, Message> || std::is_base_of_v<Response, Message>;

    template <class Message>
    static constexpr bool hasBaseText = std::is_base_of_v<Response, Message> || requires {
        Message::StartsWithRequestText;
    };

    template <class Message>
    static QString baseText(const Message& message) {
        if constexpr (std::is_base_of_v<Response, Message>)
            return message.Response::toString();
        else if constexpr (hasBaseText<Message>)
            return message.Request::toString();
        else
            return QString();
    }
};

} // namespace client_server_protocol
