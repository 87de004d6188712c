#include "RoomProperties.h"

#include "PropertyVisitors.h"

void RoomProperties::visitFields(auto& properties, auto&& visit) {
    visit(1, "m_specificRoomPermissions", properties.m_specificRoomPermissions);
    visit(2, "m_autoAddNewUsersToThisRoom", properties.m_autoAddNewUsersToThisRoom);
    visit(3, "m_canUserSelfAddToThisRoom", properties.m_canUserSelfAddToThisRoom);
    visit(4, "m_canUserSelfRemoveFromThisRoom", properties.m_canUserSelfRemoveFromThisRoom);
}

QByteArray RoomProperties::toByteArray() const {
    PropertyWriter writer;
    visitFields(*this, writer);
    return writer.toByteArray();
}

RoomProperties RoomProperties::fromByteArray(const QByteArray& bytes) {
    RoomProperties properties;
    if (const PropertyReader reader(bytes); reader.isValid())
        visitFields(properties, reader);
    return properties;
}

QString RoomProperties::toString() const {
    PropertyPrinter printer(Q_FUNC_INFO);
    visitFields(*this, printer);
    return printer.toString();
}
