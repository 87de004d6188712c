#include "Allocator.h"

#include <mimalloc.h>

namespace {

// Messages come in bursts. Giving their memory back to the system after each one, and taking it again, stops
// all threads for a moment every time and nearly doubles the cost of a delivery.
[[maybe_unused]] const bool isPatient = [] {
    mi_option_set(mi_option_decommit_delay, 500); // milliseconds
    return true;
}();

} // namespace

void Allocator::returnFreeMemory() {
    mi_collect(true);
}
