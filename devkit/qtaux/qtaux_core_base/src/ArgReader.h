#pragma once

#include "ArgList.h"

#include <memory>

// Reads an ArgList from front to back. The first failure sticks: later reads give
// empty values, so a reader of many fields asks hasError() once at the end.
class ArgReader {
public:
    // The list is borrowed and must outlive the reader.
    explicit ArgReader(const ArgList& args);
    explicit ArgReader(const ArgList&&) = delete;
    explicit ArgReader(const QByteArray& bytes);
    ArgReader(const ArgReader&) = delete;
    ArgReader& operator=(const ArgReader&) = delete;

    bool hasError() const { return !m_errorText.isEmpty(); }
    const QString& errorText() const { return m_errorText; }
    bool hasNext() const { return m_nextIndex >= 0 && m_nextIndex < m_args->size() && !hasError(); }

    bool nextBool();
    qint8 nextInt8();
    qint16 nextInt16();
    quint16 nextUInt16();
    qint32 nextInt32();
    quint32 nextUInt32();
    qint64 nextInt64();
    double nextDouble();
    QList<qint8> nextInt8List();
    QList<qint16> nextInt16List();
    QList<qint64> nextInt64List();
    QByteArray nextByteArray();
    QString nextString();
    QSize nextSize();

    QString toString() const;
    // The same for log lines about received bytes, with the list cut and its secrets hidden.
    QString toLogString(ArgList::Secrets secrets) const;

private:
    template <class T>
    T next(bool (ArgList::*get)(qint64, T*) const, QLatin1StringView typeName);
    QString describe(const QString& args) const;

    std::unique_ptr<ArgList> m_ownedArgs;
    const ArgList* m_args;
    qint32 m_nextIndex = 0;
    QString m_errorText;
};
