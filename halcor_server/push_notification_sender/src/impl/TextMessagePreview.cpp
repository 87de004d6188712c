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

QString htmlToPlainText(const QString& html) {
    if (html.size() <= MaxHtmlLength)
        return StringUtil::htmlToPlainText(html);
    const QString beginning = html.first(MaxHtmlLength);
    const qsizetype unfinishedTag = beginning.indexOf(u'<', beginning.lastIndexOf(u'>') + 1);
    return StringUtil::htmlToPlainText(beginning.left(unfinishedTag)); // all of it when there is none
}

QString toPlainText(const TextMessage& textMessage) {
    switch (textMessage.textMarkupType().value()) {
    case TextMarkupType::TextHtml:
        return htmlToPlainText(textMessage.text());
    case TextMarkupType::TextMarkdown:
        return htmlToPlainText(Markdown2Html::convert(textMessage.text().left(MaxMarkdownLength)));
    default:
        return textMessage.text();
    }
}

} // namespace

namespace push_notification_sender_impl {

QString TextMessagePreview::of(const TextMessage& textMessage, Engine* engine) {
    const QString plainText = toPlainText(textMessage);
    const QString& text = plainText.trimmed().isEmpty() ? textMessage.text() : plainText;
    return TextMessageUtil(engine).convertUserTagsToUserNames(text.left(MaxLength), nullptr, nullptr);
}

} // namespace push_notification_sender_impl
