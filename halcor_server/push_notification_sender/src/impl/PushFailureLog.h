#pragma once

#include <QElapsedTimer>
#include <QSet>

namespace push_notification_sender_impl {

// One message may fail on thousands of phones, all for the same reason: each is told once a minute.
class PushFailureLog {
public:
    void critical(const QString& text);
    void warning(const QString& text);

private:
    bool isNews(const QString& text);

    QSet<QString> m_texts;
    QElapsedTimer m_sinceFirstText;
};

} // namespace push_notification_sender_impl
