#pragma once

#include "ServerProperty.h"

namespace engine_impl {

// The last decoded record beside the bytes it came from. Nearly every request needs the basic
// permissions, and decoding them would take longer than the rest of the decision.
template <class Record>
class DecodedProperty {
public:
    using Decode = Record (ServerProperty::*)() const;

    explicit DecodedProperty(Decode decode) : m_decode(decode), m_record((m_property.*decode)()) {}

    const Record& of(const ServerProperty& property) {
        if (!(property == m_property)) {
            m_record = (property.*m_decode)();
            m_property = property;
        }
        return m_record;
    }

private:
    Decode m_decode;
    ServerProperty m_property;
    Record m_record;
};

} // namespace engine_impl
