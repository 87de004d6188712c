#pragma once

#include <QStringView>

class Attachment;
class TextMessage;

namespace client_server_protocol {

// How many bytes a record, or a text of a list, takes in a message. Encoding it to find out would cost as
// much as sending it.
struct RecordSize {
    static qsizetype of(const TextMessage& textMessage);
    static qsizetype of(const Attachment& attachment);
    static qsizetype of(QStringView text);
};

} // namespace client_server_protocol
