#pragma once

#include <QMap>
#include <QString>

// A text in several languages. What is missing in the display language comes in English.
class Tr {
public:
    enum LanguageId {
        German = 0,
        English = 1,
        Spanish = 2,
        French = 3,
        Hungarian = 4,
        Romanian = 5,
        Russian = 6,
        Turkish = 7,
        Ukrainian = 8,
        Chinese = 9
    };

    explicit Tr(const QMap<LanguageId, QString>& texts) : m_texts(texts) {}

    const QString& text() const;

    // Read by every thread without a lock: a program may set it before it starts others.
    static inline LanguageId m_displayLanguage = English;

private:
    QMap<LanguageId, QString> m_texts;
};
