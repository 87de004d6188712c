#include "CustomPushOptionsForAndroid.h"

DEFINE_SETTINGS_RECORD(CustomPushOptionsForAndroid)
