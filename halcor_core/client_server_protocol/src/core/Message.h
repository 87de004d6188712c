#pragma once

#include "MessageLayout.h"

// A message class is its list of arguments, in the order in which they travel:
//
//   class CreateAttachmentRequest : public Request {
//       REQUEST(CreateAttachmentRequest, (roomId, Int64), (textMessageId, Int64), (fileName, String),
//               (fileSize, Int64))
//   };
//
// Each argument (name, wire type) becomes a member m_name and an accessor name(). The wire
// types stand in WireTypes.h. The topic's source file adds DEFINE_MESSAGE(CreateAttachmentRequest).
//
// REQUEST           Class(requestId, arguments...)
// RESPONSE          carries its error on the wire; Class(requestId, error), Class(requestId, arguments...)
//                   and Class(requestId, error, arguments...)
// DATA_RESPONSE     the first two constructors, but the error never leaves the process
// EVENT             events, commands and broadcasts; Class(arguments...)
//
// Every class has a default constructor, which gives its null form.

#define MESSAGE_PARENTHESES ()
#define MESSAGE_RESCAN(...) MESSAGE_RESCAN2(MESSAGE_RESCAN2(MESSAGE_RESCAN2(MESSAGE_RESCAN2(__VA_ARGS__))))
#define MESSAGE_RESCAN2(...) MESSAGE_RESCAN1(MESSAGE_RESCAN1(MESSAGE_RESCAN1(MESSAGE_RESCAN1(__VA_ARGS__))))
#define MESSAGE_RESCAN1(...) __VA_ARGS__
#define MESSAGE_FOR_EACH(macro, ...) __VA_OPT__(MESSAGE_RESCAN(MESSAGE_STEP(macro, __VA_ARGS__)))
#define MESSAGE_STEP(macro, argument, ...)                                                                   \
    macro argument __VA_OPT__(MESSAGE_NEXT MESSAGE_PARENTHESES(macro, __VA_ARGS__))
#define MESSAGE_NEXT() MESSAGE_STEP

#define MESSAGE_PARAMETER(name, ...) , const __VA_ARGS__::Value& name
#define MESSAGE_FIRST_PARAMETER(name, ...) const __VA_ARGS__::Value& name
#define MESSAGE_PARAMETERS(first, ...)                                                                       \
    MESSAGE_FIRST_PARAMETER first MESSAGE_FOR_EACH(MESSAGE_PARAMETER, __VA_ARGS__)
#define MESSAGE_INITIALIZER(name, ...) , m_##name(name)
#define MESSAGE_ACCESSOR(name, ...)                                                                          \
    const __VA_ARGS__::Value& name() const {                                                                 \
        return m_##name;                                                                                     \
    }
#define MESSAGE_MEMBER(name, ...) __VA_ARGS__::Value m_##name = initialValue<__VA_ARGS__>();
#define MESSAGE_ARGUMENT(name, ...)                                                                          \
    , MessageLayout::Argument<__VA_ARGS__, Self> {                                                           \
        &Self::m_##name, "m_" #name                                                                          \
    }

#define MESSAGE_BODY(Class, hasErrorArgument, ...)                                                           \
public:                                                                                                      \
    MESSAGE_FOR_EACH(MESSAGE_ACCESSOR, __VA_ARGS__)                                                          \
    ArgList toArgs() const override;                                                                         \
    static Class fromArgs(const ArgList& args);                                                              \
    QString toString() const override;                                                                       \
    static const MessageOperations operations;                                                               \
                                                                                                             \
private:                                                                                                     \
    friend struct MessageLayout;                                                                             \
    using Self = Class;                                                                                      \
    static constexpr bool HasErrorArgument = hasErrorArgument;                                               \
    static constexpr auto arguments() {                                                                      \
        return MessageLayout::tupleOf(nullptr MESSAGE_FOR_EACH(MESSAGE_ARGUMENT, __VA_ARGS__));              \
    }                                                                                                        \
    MESSAGE_FOR_EACH(MESSAGE_MEMBER, __VA_ARGS__)

#define REQUEST(Class, ...)                                                                                  \
public:                                                                                                      \
    Class() : Request(NetworkMessageType::Class) {}                                                          \
    explicit Class(int requestId MESSAGE_FOR_EACH(MESSAGE_PARAMETER, __VA_ARGS__))                           \
        : Request(NetworkMessageType::Class, requestId) MESSAGE_FOR_EACH(MESSAGE_INITIALIZER, __VA_ARGS__) { \
    }                                                                                                        \
    MESSAGE_BODY(Class, false, __VA_ARGS__)

#define MESSAGE_RESPONSE(Class, hasErrorArgument, ...)                                                       \
public:                                                                                                      \
    Class() : Response(NetworkMessageType::Class) {}                                                         \
    Class(int requestId, const ResponseError& error)                                                         \
        : Response(NetworkMessageType::Class, requestId, error) {}                                           \
    explicit Class(int requestId MESSAGE_FOR_EACH(MESSAGE_PARAMETER, __VA_ARGS__))                           \
        : Response(NetworkMessageType::Class, requestId, ResponseError())                                    \
              MESSAGE_FOR_EACH(MESSAGE_INITIALIZER, __VA_ARGS__) {}                                          \
    MESSAGE_BODY(Class, hasErrorArgument, __VA_ARGS__)

#define RESPONSE(Class, ...)                                                                                 \
public:                                                                                                      \
    __VA_OPT__(                                                                                              \
        Class(int requestId, const ResponseError& error MESSAGE_FOR_EACH(MESSAGE_PARAMETER, __VA_ARGS__))    \
        : Response(NetworkMessageType::Class, requestId, error)                                              \
            MESSAGE_FOR_EACH(MESSAGE_INITIALIZER, __VA_ARGS__){})                                            \
    MESSAGE_RESPONSE(Class, true, __VA_ARGS__)
#define DATA_RESPONSE(Class, ...) MESSAGE_RESPONSE(Class, false, __VA_ARGS__)

#define EVENT(Class, ...)                                                                                    \
public:                                                                                                      \
    Class() : NetworkMessage(NetworkMessageType::Class, true) {}                                             \
    explicit Class(MESSAGE_PARAMETERS(__VA_ARGS__))                                                          \
        : NetworkMessage(NetworkMessageType::Class, false)                                                   \
              MESSAGE_FOR_EACH(MESSAGE_INITIALIZER, __VA_ARGS__) {}                                          \
    MESSAGE_BODY(Class, false, __VA_ARGS__)

// For the topic's source file. A class that writes or reads itself in its own way defines that
// function by hand and takes the other parts of DEFINE_MESSAGE.
#define DEFINE_MESSAGE(Class)                                                                                \
    DEFINE_MESSAGE_WRITER(Class)                                                                             \
    DEFINE_MESSAGE_READER(Class)                                                                             \
    DEFINE_MESSAGE_TEXT(Class)                                                                               \
    DEFINE_MESSAGE_OPERATIONS(Class)

#define DEFINE_MESSAGE_WRITER(Class)                                                                         \
    ArgList Class::toArgs() const {                                                                          \
        return MessageLayout::write(*this);                                                                  \
    }

#define DEFINE_MESSAGE_READER(Class)                                                                         \
    Class Class::fromArgs(const ArgList& args) {                                                             \
        Class message;                                                                                       \
        if (MessageLayout::read(args, &message))                                                             \
            return message;                                                                                  \
        qCritical() << "Wrong args:" << args.toLogString(MessageLayout::secrets<Class>());                   \
        return Class();                                                                                      \
    }

// Logs only which element is wrong.
#define DEFINE_BRIEF_MESSAGE_READER(Class)                                                                   \
    Class Class::fromArgs(const ArgList& args) {                                                             \
        Class message;                                                                                       \
        if (MessageLayout::read(args, &message))                                                             \
            return message;                                                                                  \
        qCritical() << MessageLayout::wrongElementText<Class>(args);                                         \
        return Class();                                                                                      \
    }

#define DEFINE_MESSAGE_TEXT(Class)                                                                           \
    QString Class::toString() const {                                                                        \
        return MessageLayout::toString(*this);                                                               \
    }

#define DEFINE_MESSAGE_OPERATIONS(Class)                                                                     \
    constinit const MessageOperations Class::operations = MessageLayout::operations<Class>();
