#pragma once

#include <memory>

// Room for the signal handlers of the calling thread while its own stack has none left.
class AlternateSignalStack {
public:
    AlternateSignalStack();
    ~AlternateSignalStack();
    AlternateSignalStack(const AlternateSignalStack&) = delete;
    AlternateSignalStack& operator=(const AlternateSignalStack&) = delete;

private:
    std::unique_ptr<char[]> m_memory;
};
