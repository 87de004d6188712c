/*
 * Converts Markdown to HTML with md4c, which delivers its output in pieces that append() gathers;
 * a failed conversion gives a null string.
 */
#include "Markdown2Html.h"

#include <md4c-html.h>

namespace {

void append(const MD_CHAR* text, MD_SIZE size, void* html) {
    static_cast<QByteArray*>(html)->append(text, size);
}

} // namespace

QString Markdown2Html::convert(const QString& markdown) {
    const QByteArray utf8 = markdown.toUtf8();
    QByteArray html;
    if (md_html(utf8.constData(), MD_SIZE(utf8.size()), append, &html, MD_DIALECT_GITHUB, 0) != 0)
        return {};
    return QString::fromUtf8(html);
}
