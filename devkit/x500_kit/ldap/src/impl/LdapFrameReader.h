#pragma once

#include <QByteArray>

#include <optional>

namespace ldap_impl {

// Takes the envelopes of received messages apart.
class LdapFrameReader {
public:
    void append(const QByteArray& received) { m_buffer += received; }
    void clear();

    // The content of the first envelope. Nothing while the last one is still arriving.
    std::optional<QByteArray> takeFrame();
    // True when no further message can be found.
    bool isBroken() const { return m_isBroken; }

private:
    void dropGarbage();

    QByteArray m_buffer;
    qsizetype m_measuredSize = 0; // so many bytes are whole envelopes
    bool m_isBroken = false;
};

} // namespace ldap_impl
