#pragma once

#include <functional>

// Processes events until the condition holds; false when it doesn't in half a minute. Unlike
// QTest::qWaitFor() it looks after every event, not every 10 ms.
[[nodiscard]] bool waitUntil(const std::function<bool()>& condition);
