#pragma once

#include <type_traits>

// A parameter that takes a bool and nothing else: ids and pointers convert to bool without
// a word, and so would hide that the arguments stand in the wrong order.
class Flag {
public:
    template <class Bool>
    requires std::is_same_v<Bool, bool>
    constexpr Flag(Bool on) : m_on(on) {}

    constexpr operator bool() const { return m_on; }

private:
    bool m_on;
};
