#pragma once

#include "Asn1Tag.h"

#include <QList>

// Elements in the Basic Encoding Rules, back to back: appended one by one when writing, split when
// reading. The content of an element that holds others is a list of its own.
class Asn1ArgList {
public:
    const QByteArray& toByteArray() const { return m_data; }

    void append(const Asn1Tag& tag, const QByteArray& content);
    void appendNull();
    void appendBool(bool value);
    void appendInteger(int value);
    void appendEnumerated(int value);
    void appendOctetString(const QString& text);
    void appendOctetString(const QByteArray& bytes);
    void appendSequence(const Asn1ArgList& elements);
    void appendSet(const Asn1ArgList& elements);
    // Context-specific elements.
    void appendSimpleChoice(int number, const QString& text);
    void appendSequenceChoice(int number, const Asn1ArgList& elements);

    enum class Result { Split, Incomplete, Unreadable };
    // The size of the element at the front of the bytes, found from its header alone, also while the rest of
    // an incomplete one is missing.
    static Result measureFirst(QByteArrayView bytes, qsizetype* size);

    // False when the bytes are anything but whole elements; the list is replaced only by a true one. The
    // same holds for the getters, which also fail for an element that is missing or of another type.
    static bool fromByteArray(const QByteArray& bytes, Asn1ArgList* list);
    qsizetype size() const { return m_offsets.size(); }
    bool getInteger(qsizetype index, int* value) const;
    bool getEnumerated(qsizetype index, int* value) const;
    bool getOctetString(qsizetype index, QString* text) const;
    bool getOctetString(qsizetype index, QByteArray* bytes) const;
    bool getSequence(qsizetype index, Asn1ArgList* list) const;
    bool getSet(qsizetype index, Asn1ArgList* list) const;
    // An element of any type: its tag and its content.
    bool getElement(qsizetype index, Asn1Tag* tag, QByteArray* content) const;

private:
    bool getContent(qsizetype index, const Asn1Tag& tag, QByteArray* content) const;
    bool getNumber(qsizetype index, const Asn1Tag& tag, int* value) const;
    bool getList(qsizetype index, const Asn1Tag& tag, Asn1ArgList* list) const;

    QList<qsizetype> m_offsets;
    QByteArray m_data;
};
