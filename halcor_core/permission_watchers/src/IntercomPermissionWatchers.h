#pragma once

#include "IntercomPermissionRules.h"
#include "RuleWatcher.h"

using CanCallPermissionWatcher = RuleWatcher<&permission_rules::call>;
using ShareScreenPermissionWatcher = RuleWatcher<&permission_rules::shareScreen>;
using CanSendNudgePermissionWatcher = RuleWatcher<&permission_rules::sendNudge>;
using IntercomListenPermissionWatcher = RuleWatcher<&permission_rules::intercomListen>;
using IntercomTalkPermissionWatcher = RuleWatcher<&permission_rules::intercomTalk>;
using IntercomWatchVideoPermissionWatcher = RuleWatcher<&permission_rules::intercomWatchVideo>;
using IntercomStreamVideoPermissionWatcher = RuleWatcher<&permission_rules::intercomStreamVideo>;
