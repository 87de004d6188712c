#include "RoomSet.h"

QString RoomSet::toString() const {
    return describe(Q_FUNC_INFO, std::mem_fn(&Room::toString));
}
