#pragma once

#include "HostPort.h"
#include "PushServices.h"
#include "SslArgs.h"

#include <chrono>
#include <functional>

// What the program and its command line decide for as long as the process runs.
struct HalcorServerConfig {
    // Runs a function, and gives what that frees back to the system.
    using Freeing = std::function<void(const std::function<void()>& function)>;

    HostPort listenHostPort = {};
    SslArgs sslArgs = {};
    bool isCloudModeEnabled = false;
    QString attachmentsDirPath = {};
    qint32 webApiSessionTimeoutInSec = 1800;
    qint32 mobileSessionTimeoutInSec = 604800;
    PushServices pushServices = {};
    std::chrono::milliseconds mailServerTimeout = std::chrono::seconds(15);
    Freeing freeForGood = [](const std::function<void()>& function) { function(); };
};
