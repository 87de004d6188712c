#include "Allocator.h"

#include <QScopeGuard>

#include <mimalloc.h>

namespace {

// Messages come in bursts. Giving their memory back to the system after each one, and taking it again, stops
// all threads for a moment every time and nearly doubles the cost of a delivery.
void bePatient() {
    mi_option_set(mi_option_decommit_delay, 500); // milliseconds
}

[[maybe_unused]] const bool isPatient = (bePatient(), true);

} // namespace

void Allocator::freeForGood(const std::function<void()>& function) {
    // What is freed with a delay stays until something else is freed beside it.
    mi_option_set(mi_option_decommit_delay, 0);
    const auto guard = qScopeGuard(&bePatient);
    function();
    mi_collect(true);
}
