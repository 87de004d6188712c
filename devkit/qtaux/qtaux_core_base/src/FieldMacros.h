#pragma once

#include "WireTypes.h"

// For macros that make a class from a list of fields, each of them (name, wire type).

#define FIELD_PARENTHESES ()
#define FIELD_RESCAN(...) FIELD_RESCAN2(FIELD_RESCAN2(FIELD_RESCAN2(FIELD_RESCAN2(__VA_ARGS__))))
#define FIELD_RESCAN2(...) FIELD_RESCAN1(FIELD_RESCAN1(FIELD_RESCAN1(FIELD_RESCAN1(__VA_ARGS__))))
#define FIELD_RESCAN1(...) __VA_ARGS__
#define FOR_EACH_FIELD(macro, ...) __VA_OPT__(FIELD_RESCAN(FIELD_STEP(macro, __VA_ARGS__)))
#define FIELD_STEP(macro, argument, ...)                                                                     \
    macro argument __VA_OPT__(FIELD_NEXT FIELD_PARENTHESES(macro, __VA_ARGS__))
#define FIELD_NEXT() FIELD_STEP

#define FIELD_PARAMETER(name, ...) , const __VA_ARGS__::Value& name
#define FIRST_FIELD_PARAMETER(name, ...) const __VA_ARGS__::Value& name
#define FIELD_PARAMETERS(first, ...) FIRST_FIELD_PARAMETER first FOR_EACH_FIELD(FIELD_PARAMETER, __VA_ARGS__)
#define FIELD_INITIALIZER(name, ...) , m_##name(name)
#define FIELD_ACCESSOR(name, ...)                                                                            \
    const __VA_ARGS__::Value& name() const {                                                                 \
        return m_##name;                                                                                     \
    }
#define FIELD_MEMBER(name, ...) __VA_ARGS__::Value m_##name = wire::initialValue<__VA_ARGS__>();
