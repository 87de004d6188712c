#include "UserStatus.h"

bool UserStatus::isTransitionAllowed(Value newValue) const {
    switch (newValue) {
    case Active:
        return value() == Suspended;
    case Suspended:
        return value() != Suspended;
    case DeletionInProgress:
        return value() != DeletionInProgress;
    }
    qCritical() << "Unexpected newValue:" << int(newValue);
    return false;
}
