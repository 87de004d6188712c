#include "TextMessagePreview.h"

#include "Markdown2Html.h"
#include "StringUtil.h"
#include "TextMessage.h"
#include "TextMessageUtil.h"

namespace {

constexpr qsizetype MaxLength = 256;
// A crafted table grows to gigabytes of HTML, and all this runs on the main thread.
constexpr qsizetype MaxMarkdownLength = 2048;
constexpr qsizetype MaxHtmlLength = 65'536;

// Up to this length, but without a number that would be split: a mention would name somebody else.
QString beginningOf(const QString& text, qsizetype maxLength) {
    const auto isDigit = [&text](qsizetype index) { return text[index] >= u'0' && text[index] <= u'9'; };
    qsizetype length = std::min(text.size(), maxLength);
    while (length > 0 && length < text.size() && isDigit(length) && isDigit(length - 1))
        --length;
    return text.first(length);
}

QString htmlToPlainText(const QString& html) {
    if (html.size() <= MaxHtmlLength)
        return StringUtil::htmlToPlainText(html);
    const QString beginning = beginningOf(html, MaxHtmlLength);
    const qsizetype unfinishedTag = beginning.indexOf(u'<', beginning.lastIndexOf(u'>') + 1);
    return StringUtil::htmlToPlainText(beginning.left(unfinishedTag)); // all of it when there is none
}

QString toPlainText(const TextMessage& textMessage) {
    switch (textMessage.textMarkupType().value()) {
    case TextMarkupType::TextHtml:
        return htmlToPlainText(textMessage.text());
    case TextMarkupType::TextMarkdown:
        return htmlToPlainText(Markdown2Html::convert(beginningOf(textMessage.text(), MaxMarkdownLength)));
    default:
        return textMessage.text();
    }
}

} // namespace

namespace push_notification_sender_impl {

QString TextMessagePreview::of(const TextMessage& textMessage, Engine* engine) {
    const QString plainText = toPlainText(textMessage);
    const QString& text = plainText.trimmed().isEmpty() ? textMessage.text() : plainText;
    const QString beginning = beginningOf(text, MaxLength);
    return TextMessageUtil(engine).convertUserTagsToUserNames(beginning, nullptr, nullptr) +
           text.mid(beginning.size(), MaxLength - beginning.size());
}

} // namespace push_notification_sender_impl
