#pragma once

#include "ClientType.h"

#include <QByteArray>
#include <QString>

#include <memory>

// Where and how push notifications reach one user session.
struct PushDeliveryContext {
    qint64 userId = 0;
    ClientType clientType = {};
    QString clientDeviceToken = {};
    // Of incoming calls.
    QString voIpDeviceToken = {};
    bool isClientSignedByProductionCertificate = false;
    // Without one, the device learns no names and no texts.
    QByteArray pushNotificationEncryptionKey = {};
};

// Belongs to the session, which keeps it up to date: what waits for its turn goes where the phone is by then,
// and nowhere once the session has ended.
using PushRecipient = std::shared_ptr<const PushDeliveryContext>;
