#include "Tr.h"

const QString& Tr::text() const {
    for (const LanguageId language : {m_displayLanguage, English}) {
        const auto text = m_texts.constFind(language);
        if (text != m_texts.cend() && !text->isEmpty())
            return *text;
    }
    static const QString empty;
    return empty;
}
