#pragma once

#include "CommandLine.h"
#include "Engine.h"
#include "GuardedCoreApplication.h"

#include <memory>

// The process: reads its command line, opens the stored data and serves clients until it is stopped.
class HalcorServerApp : public GuardedCoreApplication {
    Q_OBJECT

public:
    HalcorServerApp(int& argc, char** argv, const HalcorServerConfig::Freeing& freeForGood);

    // Gives the exit code.
    int run();

private:
    int runWithStorage(const CommandLine& commandLine);
    int runCommand(const CommandLine& commandLine, std::unique_ptr<Engine> engine) const;
    int serve(const CommandLine& commandLine, Engine* engine);

    const HalcorServerConfig::Freeing m_freeForGood;
};
