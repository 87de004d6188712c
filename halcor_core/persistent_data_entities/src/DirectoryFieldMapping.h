#pragma once

#include "UserPropertyKey.h"

#include <QMap>
#include <QString>

// Which attribute of a directory entry fills which user property. A property with an
// empty attribute name is not taken from the directory.
class DirectoryFieldMapping {
public:
    DirectoryFieldMapping();
    static DirectoryFieldMapping defaultValue();

    // The properties that a directory can fill.
    static const QList<UserPropertyKey>& userPropertyKeys();

    QString value(const UserPropertyKey& key) const { return m_attributeNames.value(key); }

    QByteArray toByteArray() const;
    static DirectoryFieldMapping fromByteArray(const QByteArray& bytes);

    QString toString() const;

private:
    QMap<UserPropertyKey, QString> m_attributeNames;
};
