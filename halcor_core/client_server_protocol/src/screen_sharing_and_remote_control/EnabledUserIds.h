#pragma once

#include "WireTypes.h"

namespace client_server_protocol {

using namespace wire;

// The users who may control a screen.
struct EnabledUserIds : Int64Set {
    static void describe(ToStringHelper* text, const char* label, const FlatSet<qint64>& userIds) {
        text->append(label, QString(u'[' + CsvUtil::toCsv(userIds.list(), 10) + u']'));
    }
};

} // namespace client_server_protocol
