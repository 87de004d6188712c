#pragma once

#include "EntityPage.h"

#include <QList>
#include <QString>

class EntityPageList : public QList<EntityPage> {
public:
    using QList::QList;

    // One digest over all pages: equal for equal entities cut into pages of equal size.
    QByteArray calculateChecksum() const;

    QString toString() const;
};
