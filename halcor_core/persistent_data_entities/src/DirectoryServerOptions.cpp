/*
 * Builds, once and on first use, the default directory settings: server off, SSL on with port 636,
 * user sync on with an interval of one hour, 3600000 ms.
 */
#include "DirectoryServerOptions.h"

#include <chrono>

DEFINE_SETTINGS_RECORD(DirectoryServerOptions)

const DirectoryServerOptions& DirectoryServerOptions::defaultValue() {
    static constexpr std::chrono::milliseconds syncInterval = std::chrono::hours(1);
    static const DirectoryServerOptions options(false, HostPort(QString(), 636), true, {}, {}, {}, {}, true,
                                                syncInterval.count(), DirectoryFieldMapping::defaultValue());
    return options;
}
