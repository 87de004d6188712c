#include "UserSessionDiagnosticSettings.h"

DEFINE_SETTINGS_RECORD(UserSessionDiagnosticSettings)
