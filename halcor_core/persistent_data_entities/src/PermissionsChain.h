#pragma once

#include "PermissionStateChain.h"

// Resolves whole permission records, the most general first, each permission on its own.
template <class Permissions>
class PermissionsChain {
public:
    void append(const Permissions& permissions, bool isRestricting = false) {
        m_levels.append({permissions, isRestricting});
    }

    Permissions derivative() const {
        Permissions result;
        for (int number = 1; number <= Permissions::count; ++number) {
            const auto permission = typename Permissions::Value(number);
            PermissionStateChain chain;
            for (const Level& level : m_levels)
                chain.append(level.permissions.state(permission), level.isRestricting);
            result.setState(permission, chain.derivativeState());
        }
        return result;
    }

private:
    struct Level {
        Permissions permissions;
        bool isRestricting;
    };

    QVarLengthArray<Level, 4> m_levels;
};
