/*
 * Numbers and names the kinds of markup a message text can have, with plain text as both default
 * and fallback.
 */
#pragma once

#include "NamedEnum.h"

class TextMarkupType : public NamedEnum<TextMarkupType> {
public:
    /* Numbering starts at 1, so a zero matches no enumerator here. */
    enum Value : qint8 { TextPlain = 1, TextHtml = 2, TextMarkdown = 3, TextCode = 4, TextLatex = 5 };

    constexpr TextMarkupType(Value value = TextPlain) : NamedEnum(value) {}

    static constexpr Entry entries[] = {{TextPlain, "TextPlain"},
                                        {TextHtml, "TextHtml"},
                                        {TextMarkdown, "TextMarkdown"},
                                        {TextCode, "TextCode"},
                                        {TextLatex, "TextLatex"}};
    static constexpr Value fallback = TextPlain;
};
