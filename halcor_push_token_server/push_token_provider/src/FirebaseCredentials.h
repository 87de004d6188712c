#pragma once

#include <QString>
#include <QUrl>

// Of a Firebase service account, as its owner gets them in a file. The key may still hold
// that file's "\n" instead of line breaks.
struct FirebaseCredentials {
    QString privateKeyId;
    QString privateKey;
    QString clientEmail;
    QUrl tokenUri;
};
