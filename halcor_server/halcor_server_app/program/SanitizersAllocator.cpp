#include "Allocator.h"

// It keeps freed memory on purpose, to notice who still uses it.
void Allocator::freeForGood(const std::function<void()>& function) {
    function();
}
