#pragma once

#include <QObject>

// What a user may do on the server as a whole. The numbers are stored.
class GlobalPermission {
    Q_GADGET

public:
    enum Value {
        CanCreatePrivateRoom = 1,
        CanCreatePublicRoom,
        CanSeeOtherUsersPropertiesPersonalDetails,
        CanChangePassword,
        UiCanSeeTaskBoard,
        UiCanSeeMeetingBoard,
        CanRenewWebApiAccessToken
    };
    Q_ENUM(Value)

    static constexpr int count = CanRenewWebApiAccessToken;
};
