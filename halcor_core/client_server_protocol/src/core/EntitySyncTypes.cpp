#include "EntitySyncTypes.h"

#include <QtEndian>

namespace client_server_protocol {

void PackedIds::write(ArgList* args, const FlatSet<qint64>& ids) {
    QByteArray bytes(ids.size() * qsizetype(sizeof(qint64)), Qt::Uninitialized);
    if (!ids.isEmpty())
        qToLittleEndian<qint64>(ids.list().constData(), ids.size(), bytes.data());
    args->appendByteArray(bytes);
}

bool PackedIds::read(const ArgList& args, qint64 index, FlatSet<qint64>* ids) {
    QByteArray bytes;
    if (!args.getByteArray(index, &bytes))
        return false;
    QList<qint64> list(bytes.size() / qsizetype(sizeof(qint64)));
    if (!list.isEmpty())
        qFromLittleEndian<qint64>(bytes.constData(), list.size(), list.data());
    *ids = FlatSet<qint64>(list);
    return true;
}

} // namespace client_server_protocol
