#pragma once

#include <functional>

class ExecutionMonitor {
public:
    // Runs the function on the calling thread. An exception that escapes it is logged and
    // ends here: 1 then, otherwise 0.
    static int execute(const std::function<void()>& function);
};
