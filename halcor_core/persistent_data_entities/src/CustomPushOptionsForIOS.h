#pragma once

#include <QString>

// iOS devices need no credentials of the server's own yet; the record keeps their place in the stored form.
class CustomPushOptionsForIOS {
public:
    QByteArray toByteArray() const { return {}; }
    static CustomPushOptionsForIOS fromByteArray(const QByteArray&) { return {}; }

    QString toString() const;

    bool operator==(const CustomPushOptionsForIOS& other) const = default;
};
