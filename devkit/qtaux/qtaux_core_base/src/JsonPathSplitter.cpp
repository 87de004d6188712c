/*
 * Cuts a path at its dots, then takes the bracketed indexes off the end of each piece and checks
 * what is left as a key. The helpers return an error text, or null for success, and split() adds
 * the whole path to it. Parts gathered before an error are dropped with it.
 */
#include "JsonPathSplitter.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {

// Takes the indexes off the end of "key[1][2]", leaving the key. Gives an error text, or null.
QString takeIndexes(QString* piece, QStringList* indexes) {
    while (piece->endsWith(u']')) {
        const qsizetype bracket = piece->lastIndexOf(u'[');
        if (bracket < 0)
            return u"Invalid path format, \"[\" expected: "_s;
        const QString index = piece->mid(bracket + 1).chopped(1).trimmed();
        bool isNumber = false;
        // A failed conversion yields 0, which passes the sign test, so isNumber must be asked too.
        // The index 0 itself is fine.
        if (index.toLongLong(&isNumber) < 0 || !isNumber)
            return u"Positive integer expected: "_s;
        // Indexes come off from the right, so prepending restores their order: first 2, then 1, 2.
        indexes->prepend(index);
        *piece = piece->left(bracket).trimmed();
    }
    return QString();
}

QString appendParts(QString piece, bool isFirst, QStringList* parts) {
    if (piece.isEmpty())
        return u"Empty path part encountered: "_s;
    QStringList indexes;
    if (const QString error = takeIndexes(&piece, &indexes); !error.isNull())
        return error;
    if (!piece.isEmpty()) {
        if (!JsonPathSplitter::isValidJsonKey(piece))
            return u"Invalid JSON key encountered: "_s;
        parts->append(piece);
    } else if (!isFirst) {
        // Only the first piece may consist of indexes alone, as in "[0].a" for a root array;
        // "a.[0]" ends here.
        return u"Empty path part before array index: "_s;
    }
    parts->append(indexes);
    return QString();
}

} // namespace

QStringList JsonPathSplitter::split(const QString& path, QString* errorText) {
    *errorText = QString();
    // A blank path is no error: JsonReader gets no parts and returns the root.
    if (path.trimmed().isEmpty())
        return QStringList();

    QStringList parts;
    const QStringList pieces = path.split(u'.');
    for (qsizetype i = 0; i < pieces.size(); ++i) {
        if (const QString error = appendParts(pieces[i].trimmed(), i == 0, &parts); !error.isNull()) {
            *errorText = error + path;
            return QStringList();
        }
    }
    return parts;
}

bool JsonPathSplitter::isValidJsonKey(const QString& text) {
    static const QRegularExpression key(u"^[A-Za-z_][A-Za-z0-9_]*$"_s);
    return key.match(text).hasMatch();
}
