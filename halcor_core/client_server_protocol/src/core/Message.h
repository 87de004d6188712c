#pragma once

#include "FieldMacros.h"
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

#define MESSAGE_ARGUMENT(name, ...)                                                                          \
    , MessageLayout::Argument<__VA_ARGS__, Self> {                                                           \
        &Self::m_##name, "m_" #name                                                                          \
    }

#define MESSAGE_BODY(Class, hasErrorArgument, ...)                                                           \
public:                                                                                                      \
    FOR_EACH_FIELD(FIELD_ACCESSOR, __VA_ARGS__)                                                              \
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
        return MessageLayout::tupleOf(nullptr FOR_EACH_FIELD(MESSAGE_ARGUMENT, __VA_ARGS__));                \
    }                                                                                                        \
    FOR_EACH_FIELD(FIELD_MEMBER, __VA_ARGS__)

#define REQUEST(Class, ...)                                                                                  \
public:                                                                                                      \
    Class() : Request(NetworkMessageType::Class) {}                                                          \
    explicit Class(int requestId FOR_EACH_FIELD(FIELD_PARAMETER, __VA_ARGS__))                               \
        : Request(NetworkMessageType::Class, requestId) FOR_EACH_FIELD(FIELD_INITIALIZER, __VA_ARGS__) {}    \
    MESSAGE_BODY(Class, false, __VA_ARGS__)

#define MESSAGE_RESPONSE(Class, hasErrorArgument, ...)                                                       \
public:                                                                                                      \
    Class() : Response(NetworkMessageType::Class) {}                                                         \
    Class(int requestId, const ResponseError& error)                                                         \
        : Response(NetworkMessageType::Class, requestId, error) {}                                           \
    explicit Class(int requestId FOR_EACH_FIELD(FIELD_PARAMETER, __VA_ARGS__))                               \
        : Response(NetworkMessageType::Class, requestId, ResponseError())                                    \
              FOR_EACH_FIELD(FIELD_INITIALIZER, __VA_ARGS__) {}                                              \
    MESSAGE_BODY(Class, hasErrorArgument, __VA_ARGS__)

#define RESPONSE(Class, ...)                                                                                 \
public:                                                                                                      \
    __VA_OPT__(Class(int requestId, const ResponseError& error FOR_EACH_FIELD(FIELD_PARAMETER, __VA_ARGS__)) \
               : Response(NetworkMessageType::Class, requestId, error)                                       \
                   FOR_EACH_FIELD(FIELD_INITIALIZER, __VA_ARGS__){})                                         \
    MESSAGE_RESPONSE(Class, true, __VA_ARGS__)
#define DATA_RESPONSE(Class, ...) MESSAGE_RESPONSE(Class, false, __VA_ARGS__)

#define EVENT(Class, ...)                                                                                    \
public:                                                                                                      \
    Class() : NetworkMessage(NetworkMessageType::Class, true) {}                                             \
    explicit Class(FIELD_PARAMETERS(__VA_ARGS__))                                                            \
        : NetworkMessage(NetworkMessageType::Class, false) FOR_EACH_FIELD(FIELD_INITIALIZER, __VA_ARGS__) {} \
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
        readErrorLog(Q_FUNC_INFO) << "Wrong args:" << args.toLogString(MessageLayout::secrets<Class>());     \
        return Class();                                                                                      \
    }

// Logs only which element is wrong.
#define DEFINE_BRIEF_MESSAGE_READER(Class)                                                                   \
    Class Class::fromArgs(const ArgList& args) {                                                             \
        Class message;                                                                                       \
        if (MessageLayout::read(args, &message))                                                             \
            return message;                                                                                  \
        readErrorLog(Q_FUNC_INFO) << MessageLayout::wrongElementText<Class>(args);                           \
        return Class();                                                                                      \
    }

#define DEFINE_MESSAGE_TEXT(Class)                                                                           \
    QString Class::toString() const {                                                                        \
        return MessageLayout::toString(*this);                                                               \
    }

#define DEFINE_MESSAGE_OPERATIONS(Class)                                                                     \
    constinit const MessageOperations Class::operations = MessageLayout::operations<Class>();
