#pragma once

#include <QByteArray>

// Which parts of the web interface the server offers.
class WebClientOptions {
public:
    WebClientOptions() = default;
    WebClientOptions(bool isWebApiEnabled, bool isWebClientEnabled);
    static const WebClientOptions& defaultValue();

    bool isNull() const { return m_isNull; }
    bool isWebApiEnabled() const { return m_isWebApiEnabled; }
    bool isWebClientEnabled() const { return m_isWebClientEnabled; }

    QByteArray toByteArray() const;
    static WebClientOptions fromByteArray(const QByteArray& bytes);

    QString toString() const;

private:
    bool m_isNull = true;
    bool m_isWebApiEnabled = false;
    bool m_isWebClientEnabled = false;
};
