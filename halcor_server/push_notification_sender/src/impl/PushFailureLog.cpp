/*
 * Passes a text on only when it is new within the current minute, whichever of the two levels it
 * came by.
 */
#include "PushFailureLog.h"

#include <QDebug>

namespace {

constexpr qint64 SilenceInMillis = 60'000;

} // namespace

namespace push_notification_sender_impl {

void PushFailureLog::critical(const QString& text) {
    if (isNews(text))
        qCritical().noquote() << text;
}

void PushFailureLog::warning(const QString& text) {
    if (isNews(text))
        qWarning().noquote() << text;
}

bool PushFailureLog::isNews(const QString& text) {
    // The minute runs from its first text and is not extended: a repetition at 50 seconds stays
    // silent, one at 61 is logged again.
    if (!m_sinceFirstText.isValid() || m_sinceFirstText.hasExpired(SilenceInMillis)) {
        m_sinceFirstText.start();
        m_texts.clear();
    }
    const qsizetype previousCount = m_texts.size();
    m_texts.insert(text);
    return m_texts.size() > previousCount;
}

} // namespace push_notification_sender_impl
