#include "Allocator.h"

#include <jemalloc/jemalloc.h>

// Messages come in bursts. Giving their memory back to the system after each one, and taking it again, stops
// all threads for a moment every time and nearly doubles the cost of a delivery. The second setting is for
// the largest answers, with which jemalloc would do so all the same. Huge pages, which Debian gives
// everybody, would nearly double the memory of each client.
const char* malloc_conf = "dirty_decay_ms:500,oversize_threshold:0,thp:never";

namespace {

// Without them jemalloc gives back only while memory is taken. Asked for above, they can hang the start.
void setBackgroundThreads(bool isOn) {
    mallctl("background_thread", nullptr, nullptr, &isOn, sizeof(isOn));
}

[[maybe_unused]] const bool hasBackgroundThreads = (setBackgroundThreads(true), true);

} // namespace

void Allocator::freeForGood(const std::function<void()>& function) {
    function();
    // What these have begun to give back would be passed over.
    setBackgroundThreads(false);
    mallctl("thread.tcache.flush", nullptr, nullptr, nullptr, 0);
    mallctl("arena.4096.purge", nullptr, nullptr, nullptr, 0); // all arenas
    setBackgroundThreads(true);
}
