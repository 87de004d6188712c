/*
 * Reads the elements of an ArgList in order, so that a caller can take all its fields and look for
 * an error once at the end. The typed methods go through next(), which shares one position and one
 * error text among them.
 */
#include "ArgReader.h"

using namespace Qt::StringLiterals;

// The list is not copied and has to outlive the reader.
ArgReader::ArgReader(const ArgList& args) : m_args(&args) {}

// m_args is set from m_ownedArgs, so m_ownedArgs must be declared first. Malformed bytes leave an
// empty list and an error from the start.
ArgReader::ArgReader(const QByteArray& bytes)
    : m_ownedArgs(std::make_unique<ArgList>()), m_args(m_ownedArgs.get()) {
    if (!ArgList::fromByteArray(bytes, m_ownedArgs.get()))
        m_errorText = u"Cannot create ArgList from QByteArray"_s;
}

// After an error it returns an empty or zero value and touches nothing, so the text keeps naming
// the first failure. If element 2 is an Int32, nextInt64() records "Cannot read qint64 by index 2"
// and the position stays at 2.
template <class T>
T ArgReader::next(bool (ArgList::*get)(qint64, T*) const, QLatin1StringView typeName) {
    T value{};
    if (hasError())
        return value;
    if ((m_args->*get)(m_nextIndex, &value))
        ++m_nextIndex;
    else
        m_errorText = u"Cannot read %1 by index %2"_s.arg(typeName).arg(m_nextIndex);
    return value;
}

bool ArgReader::nextBool() {
    return next(&ArgList::getBool, "bool"_L1);
}
qint8 ArgReader::nextInt8() {
    return next(&ArgList::getInt8, "qint8"_L1);
}
qint16 ArgReader::nextInt16() {
    return next(&ArgList::getInt16, "qint16"_L1);
}
quint16 ArgReader::nextUInt16() {
    return next(&ArgList::getUInt16, "quint16"_L1);
}
qint32 ArgReader::nextInt32() {
    return next(&ArgList::getInt32, "qint32"_L1);
}
quint32 ArgReader::nextUInt32() {
    return next(&ArgList::getUInt32, "quint32"_L1);
}
qint64 ArgReader::nextInt64() {
    return next(&ArgList::getInt64, "qint64"_L1);
}
double ArgReader::nextDouble() {
    return next(&ArgList::getDouble, "double"_L1);
}
QList<qint8> ArgReader::nextInt8List() {
    return next(&ArgList::getInt8List, "QList<qint8>"_L1);
}
QList<qint16> ArgReader::nextInt16List() {
    return next(&ArgList::getInt16List, "QList<qint16>"_L1);
}
QList<qint64> ArgReader::nextInt64List() {
    return next(&ArgList::getInt64List, "QList<qint64>"_L1);
}
QByteArray ArgReader::nextByteArray() {
    return next(&ArgList::getByteArray, "QByteArray"_L1);
}
QString ArgReader::nextString() {
    return next(&ArgList::getString, "QString"_L1);
}
QSize ArgReader::nextSize() {
    return next(&ArgList::getSize, "QSize"_L1);
}

QString ArgReader::toString() const {
    return describe(m_args->toString());
}

QString ArgReader::toLogString(ArgList::Secrets secrets) const {
    return describe(m_args->toLogString(secrets));
}

// Joined with + because chained arg() calls would also replace a "%1" that occurs in the printed
// values.
QString ArgReader::describe(const QString& args) const {
    return QString("ArgReader[m_args="_L1 + args + ", m_ownedArgs="_L1 + (m_ownedArgs ? args : u"nullptr"_s) +
                   ", m_nextIndex="_L1 + QString::number(m_nextIndex) + ", m_errorText="_L1 + m_errorText +
                   u']');
}
