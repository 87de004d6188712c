#pragma once

#include <QString>

class Markdown2Html {
public:
    // In GitHub's dialect. HTML inside the text is passed through.
    static QString convert(const QString& markdown);
};
