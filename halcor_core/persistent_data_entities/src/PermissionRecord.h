#pragma once

#include "ArgMap.h"
#include "PermissionState.h"
#include "ReadErrorLog.h"

#include <QMetaEnum>

#include <array>

// One state for each permission of an enumeration class, whose numbers run from 1 without
// gaps, are the keys of the byte form, and never change.
template <class Derived, class Permission>
class PermissionRecord {
public:
    using Value = typename Permission::Value;
    static constexpr int count = Permission::count;

    PermissionState state(Value permission) const { return m_states[permission - 1]; }
    void setState(Value permission, const PermissionState& state) { m_states[permission - 1] = state; }
    bool isGranted(Value permission) const { return state(permission) == PermissionState::Granted; }

    QByteArray toByteArray() const {
        ArgMap map;
        for (int key = 1; key <= count; ++key)
            map.insertInt8(qint16(key), qint8(state(Value(key)).value()));
        return map.toByteArray();
    }

    // False, and no change of the output, when the bytes cannot be read.
    static bool fromByteArray(const QByteArray& bytes, Derived* permissions) {
        ArgMap map;
        if (!ArgMap::fromByteArray(bytes, &map)) {
            ReadErrorLog::critical<Derived>("ArgMap::fromByteArray failed");
            return false;
        }
        for (int key = 1; key <= count; ++key) {
            const qint8 number = map.getInt8(qint16(key), PermissionState::Inherited);
            permissions->setState(Value(key), PermissionState::fromInt(number));
        }
        return true;
    }

    static Derived fromByteArray(const QByteArray& bytes) {
        Derived permissions;
        Derived::fromByteArray(bytes, &permissions);
        return permissions;
    }

    static const Derived& allGranted() {
        static const Derived permissions = filledWith(PermissionState::Granted);
        return permissions;
    }

    static const Derived& allDenied() {
        static const Derived permissions = filledWith(PermissionState::Denied);
        return permissions;
    }

    bool operator==(const PermissionRecord&) const = default;

protected:
    static QString memberName(Value permission) {
        QString name = QString::fromLatin1(QMetaEnum::fromType<Value>().valueToKey(permission));
        name[0] = name[0].toLower();
        return QStringLiteral("m_") + name;
    }

private:
    static Derived filledWith(const PermissionState& state) {
        Derived permissions;
        permissions.m_states.fill(state);
        return permissions;
    }

    std::array<PermissionState, Permission::count> m_states; // all Inherited at first
};
