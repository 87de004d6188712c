#include "PictureSerializers.h"
#include "UserPictureChangedEvent.h"

namespace client_server_protocol {

DEFINE_MESSAGE(UserPictureChangedEvent)

} // namespace client_server_protocol
