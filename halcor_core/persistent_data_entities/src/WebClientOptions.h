#pragma once

#include "SettingsRecord.h"

// Which parts of the web interface the server offers.
class WebClientOptions {
    SETTINGS_RECORD(WebClientOptions, (isWebApiEnabled, wire::Bool), (isWebClientEnabled, wire::Bool))
    static constexpr bool NullIsEmpty = true;

public:
    static const WebClientOptions& defaultValue();
};
