#pragma once

#include "PermissionState.h"

#include <QVarLengthArray>

// Resolves one permission through levels of states, the most general first. A later
// level overrides the earlier ones, within limits: a restricting level cannot grant,
// and the level after it cannot grant what the levels above it deny.
class PermissionStateChain {
public:
    // A state that the level may not hold becomes Inherited; the first level may hold any.
    void append(const PermissionState& state, bool isRestricting);

    // The states that may be chosen for the last level.
    QList<PermissionState> validSelectedStates() const;
    PermissionState derivativeState() const;

private:
    struct Level {
        PermissionState state;
        bool isRestricting;
    };

    bool canLastLevelGrant() const;
    PermissionState derivativeState(qsizetype levelCount) const;

    QVarLengthArray<Level, 4> m_levels;
};
