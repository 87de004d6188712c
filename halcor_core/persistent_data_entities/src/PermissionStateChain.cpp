#include "PermissionStateChain.h"

void PermissionStateChain::append(const PermissionState& state, bool isRestricting) {
    m_levels.append({state, isRestricting});
    if (m_levels.size() > 1 && state == PermissionState::Granted && !canLastLevelGrant())
        m_levels.last().state = PermissionState::Inherited;
}

QList<PermissionState> PermissionStateChain::validSelectedStates() const {
    if (m_levels.isEmpty())
        return {};
    QList<PermissionState> states{PermissionState::Denied};
    if (canLastLevelGrant())
        states.append(PermissionState::Granted);
    if (m_levels.size() > 1)
        states.append(PermissionState::Inherited);
    return states;
}

PermissionState PermissionStateChain::derivativeState() const {
    return derivativeState(m_levels.size());
}

bool PermissionStateChain::canLastLevelGrant() const {
    const qsizetype last = m_levels.size() - 1;
    if (m_levels[last].isRestricting)
        return false;
    if (last == 0 || !m_levels[last - 1].isRestricting)
        return true;
    // With nothing above the restricting level, that level itself decides.
    return derivativeState(qMax(last - 1, qsizetype(1))) != PermissionState::Denied;
}

PermissionState PermissionStateChain::derivativeState(qsizetype levelCount) const {
    PermissionState state = PermissionState::Inherited;
    for (qsizetype i = 0; i < levelCount; ++i)
        state = state.overriddenBy(m_levels[i].state);
    return state;
}
