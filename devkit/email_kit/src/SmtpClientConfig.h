#pragma once

#include <QString>

struct SmtpClientConfig {
    enum Protocol {
        Smtp = 0,  // encrypted on demand
        Smtps = 1, // encrypted from the first byte
    };

    QString host = {};
    quint16 port = 0;
    QString userName = {};
    QString password = {};
    Protocol protocol = Smtp;
    bool isUnencryptedConnectionAllowed = false;
};
