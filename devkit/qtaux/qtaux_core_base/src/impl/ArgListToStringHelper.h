#pragma once

#include "ArgList.h"

namespace serialization_impl {

// Prints an ArgList from its bytes, where they lie: however much they hold, that costs no more than the text.
class ArgListToStringHelper {
public:
    // The bytes must be well-formed. The text ends where it reaches the size.
    static QString toString(QByteArrayView bytes, ArgList::Secrets secrets, qsizetype maxSize);

private:
    ArgListToStringHelper(ArgList::Secrets secrets, qsizetype maxSize)
        : m_secrets(secrets), m_maxSize(maxSize) {}

    qsizetype sizeLeft() const { return m_maxSize - m_text.size(); }
    template <class Text>
    void add(const Text& text);

    void addList(QByteArrayView bytes);
    void addElement(const char* element);
    template <class T>
    void addScalar(const char* element);
    // Of more than seven only the first and last three.
    template <class T>
    void addNumbers(const char* element);
    void addIntegers(const char* element, std::initializer_list<QLatin1StringView> separators);
    void addString(QByteArrayView utf8);
    void addStringList(const char* element);
    void addText(QByteArrayView utf8);

    const ArgList::Secrets m_secrets;
    const qsizetype m_maxSize;
    QString m_text;
};

} // namespace serialization_impl
