#pragma once

class OpenSslUtil {
public:
    // Once per process; later calls do nothing.
    static void loadDefaultProvider();
};
