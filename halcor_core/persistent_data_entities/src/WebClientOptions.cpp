#include "WebClientOptions.h"

DEFINE_SETTINGS_RECORD(WebClientOptions)

const WebClientOptions& WebClientOptions::defaultValue() {
    static const WebClientOptions options(true, true);
    return options;
}
