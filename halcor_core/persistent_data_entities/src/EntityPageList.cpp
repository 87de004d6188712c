/*
 * Condenses a list of pages into one SHA-1 digest, and renders the pages as text with their
 * checksums in hex.
 */
#include "EntityPageList.h"

#include <QCryptographicHash>
#include <QStringList>

using namespace Qt::StringLiterals;

// Only the page checksums are hashed, in list order, so the same pages in another order give
// another digest. An empty list gives the SHA-1 of no data.
QByteArray EntityPageList::calculateChecksum() const {
    QCryptographicHash hash(QCryptographicHash::Sha1);
    for (const EntityPage& page : *this)
        hash.addData(page.checksum());
    return hash.result();
}

QString EntityPageList::toString() const {
    QStringList pages;
    for (const EntityPage& page : *this)
        pages.append(u"{%1-%2:%3}"_s.arg(QString::number(page.firstEntityId()),
                                         QString::number(page.lastEntityId()),
                                         QString::fromLatin1(page.checksum().toHex())));
    return QString("EntityPageList["_L1 + pages.join(", "_L1) + u']');
}
