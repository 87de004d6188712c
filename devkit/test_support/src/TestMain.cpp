#include "GuardedCoreApplication.h"
#include "TestRegistry.h"

int main(int argc, char** argv) {
    GuardedCoreApplication application(argc, argv);
    return runRegisteredTests(application.arguments());
}
