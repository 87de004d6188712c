#pragma once

#include "UserIntercomSummary.h"
#include "WireTypes.h"

namespace client_server_protocol {

using namespace wire;

using UserIntercomSummaryFields = Spread<UserIntercomSummary, Field<Int64, &UserIntercomSummary::userId>,
                                         Field<Int64Set, &UserIntercomSummary::roomIdsToReceiveAudioFrom>,
                                         Field<Int64Set, &UserIntercomSummary::roomIdsToStreamAudioTo>,
                                         Field<Int64Set, &UserIntercomSummary::roomIdsToReceiveCameraFrom>,
                                         Field<Int64Set, &UserIntercomSummary::roomIdsToStreamCameraTo>>;

} // namespace client_server_protocol
