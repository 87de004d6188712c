#pragma once

#include "ClientType.h"

#include <QByteArray>
#include <QString>

// Where and how a push notification reaches one user session.
struct PushDeliveryContext {
    QByteArray serverId = {};
    qint64 userId = 0;
    ClientType clientType = {};
    QString clientDeviceToken = {};
    // Of incoming calls.
    QString voIpDeviceToken = {};
    bool isClientSignedByProductionCertificate = false;
    // Without one, the device learns no names and no texts.
    QByteArray pushNotificationEncryptionKey = {};
};
