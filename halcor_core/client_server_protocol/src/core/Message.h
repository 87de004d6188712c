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
// RESPONSE          carries its error on the wire; Class(requestId, error) and Class(requestId, arguments...)
// DATA_RESPONSE     the same constructors, but the error never leaves the process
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

#define MESSAGE_PARAMETER(name, ...) , const typename __VA_ARGS__::Value& name
#define MESSAGE_INITIALIZER(name, ...) , m_##name(name)
#define MESSAGE_ACCESSOR(name, ...)                                                                          \
    const __VA_ARGS__::Value& name() const { return m_##name; }
#define MESSAGE_MEMBER(name, ...) __VA_ARGS__::Value m_##name = MessageLayout::initialValue<__VA_ARGS__>();
#define MESSAGE_ARGUMENT(name, ...) , MessageLayout::Argument<__VA_ARGS__, Self>{&Self::m_##name, "m_" #name}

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
        return std::tuple_cat(std::tuple() __VA_OPT__(MESSAGE_FOR_EACH(MESSAGE_ARGUMENT, __VA_ARGS__)));     \
    }                                                                                                        \
    MESSAGE_FOR_EACH(MESSAGE_MEMBER, __VA_ARGS__)
