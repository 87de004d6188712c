#pragma once

#include <QString>
#include <QStringList>

// Takes a path such as "a.b[3].c" apart into its keys and indexes: a, b, 3, c.
class JsonPathSplitter {
public:
    // The error text is null when the path is fine; otherwise the list is empty.
    static QStringList split(const QString& path, QString* errorText);
    static bool isValidJsonKey(const QString& text);
};
