#include "Allocator.h"

// It keeps freed memory on purpose, to notice who still uses it.
void Allocator::returnFreeMemory() {}
