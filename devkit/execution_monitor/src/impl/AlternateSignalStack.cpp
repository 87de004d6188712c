/*
 * Gives the calling thread a separate stack for signal handlers unless it has one, and removes it
 * on destruction, which must happen on the same thread.
 */
#include "AlternateSignalStack.h"

#include <csignal>

namespace {

constexpr size_t Size = 64 * 1024;

} // namespace

AlternateSignalStack::AlternateSignalStack() {
    stack_t current;
    // The sanitizers give every thread one, and take that back themselves.
    if (sigaltstack(nullptr, &current) != 0 || !(current.ss_flags & SS_DISABLE))
        return;
    m_memory = std::make_unique_for_overwrite<char[]>(Size);
    const stack_t stack{.ss_sp = m_memory.get(), .ss_flags = 0, .ss_size = Size};
    sigaltstack(&stack, nullptr);
}

AlternateSignalStack::~AlternateSignalStack() {
    if (!m_memory)
        return;
    // Switched off before the memory goes, which the member frees after this body.
    const stack_t none{.ss_sp = nullptr, .ss_flags = SS_DISABLE, .ss_size = 0};
    sigaltstack(&none, nullptr);
}
