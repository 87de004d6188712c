#pragma once

// What the program takes its memory from.
class Allocator {
public:
    // Gives back to the system what is kept for later.
    static void returnFreeMemory();
};
