#include "TextMessageSet.h"

QString TextMessageSet::toString() const {
    return describe(Q_FUNC_INFO, std::mem_fn(&TextMessage::toString));
}
