#include "UserToRoomRelationProperties.h"

#include "PropertyVisitors.h"

#include <cstring>

// Every client start writes the properties of all memberships. The byte form always has the
// same length, and each field is one byte of it, so writing copies a finished form and sets
// those bytes. Reading takes them out and, if they give the same form again, is done.
namespace {

constexpr qsizetype formSize = 303;
constexpr qsizetype entrySize = 10; // of a key with a one-byte value, which comes last
constexpr qsizetype permissionsOffset = 4 * entrySize + 13;

constexpr qsizetype flagOffset(int key) {
    return key * entrySize - 1;
}

constexpr qsizetype stateOffset(int permission) {
    return permissionsOffset + permission * entrySize - 1;
}

} // namespace

void UserToRoomRelationProperties::visitFields(auto& properties, auto&& visit) {
    visit(1, "m_isModerator", properties.m_isModerator);
    visit(2, "m_isArchived", properties.m_isArchived);
    visit(3, "m_isPinned", properties.m_isPinned);
    visit(4, "m_isNotificationsMuted", properties.m_isNotificationsMuted);
    visit(5, "m_personalRoomPermissions", properties.m_personalRoomPermissions);
}

void UserToRoomRelationProperties::write(char* bytes) const {
    static const QByteArray form = [] {
        const UserToRoomRelationProperties defaults;
        PropertyWriter writer;
        visitFields(defaults, writer);
        return writer.toByteArray();
    }();
    Q_ASSERT(form.size() == formSize);
    std::memcpy(bytes, form.constData(), formSize);
    bytes[flagOffset(1)] = m_isModerator;
    bytes[flagOffset(2)] = m_isArchived;
    bytes[flagOffset(3)] = m_isPinned;
    bytes[flagOffset(4)] = m_isNotificationsMuted;
    for (int permission = 1; permission <= RoomPermission::count; ++permission)
        bytes[stateOffset(permission)] =
            char(m_personalRoomPermissions.state(RoomPermission::Value(permission)).value());
}

bool UserToRoomRelationProperties::readUsualForm(const QByteArray& bytes) {
    if (bytes.size() != formSize)
        return false;
    m_isModerator = bytes[flagOffset(1)] != 0;
    m_isArchived = bytes[flagOffset(2)] != 0;
    m_isPinned = bytes[flagOffset(3)] != 0;
    m_isNotificationsMuted = bytes[flagOffset(4)] != 0;
    for (int permission = 1; permission <= RoomPermission::count; ++permission) {
        const char state = bytes[stateOffset(permission)];
        if (state < PermissionState::Denied || state > PermissionState::Inherited)
            return false;
        m_personalRoomPermissions.setState(RoomPermission::Value(permission), PermissionState::Value(state));
    }
    char sameFields[formSize];
    write(sameFields);
    return std::memcmp(sameFields, bytes.constData(), formSize) == 0;
}

QByteArray UserToRoomRelationProperties::toByteArray() const {
    QByteArray bytes(formSize, Qt::Uninitialized);
    write(bytes.data());
    return bytes;
}

UserToRoomRelationProperties UserToRoomRelationProperties::fromByteArray(const QByteArray& bytes) {
    if (UserToRoomRelationProperties properties; properties.readUsualForm(bytes))
        return properties;
    UserToRoomRelationProperties properties;
    if (const PropertyReader reader(bytes); reader.isValid())
        visitFields(properties, reader);
    return properties;
}

QString UserToRoomRelationProperties::toString() const {
    PropertyPrinter printer(Q_FUNC_INFO);
    visitFields(*this, printer);
    return printer.toString();
}
