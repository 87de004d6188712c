#pragma once

#include <functional>

// What the program takes its memory from.
class Allocator {
public:
    // Runs the function. What that frees goes back to the system at once instead of being kept for later.
    static void freeForGood(const std::function<void()>& function);
};
