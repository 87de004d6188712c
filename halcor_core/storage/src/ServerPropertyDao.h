#pragma once

class ServerProperty;
class ServerPropertyType;

// The server's settings, one for each type.
class ServerPropertyDao {
public:
    virtual ~ServerPropertyDao() = default;

    virtual void insertOrReplaceServerProperty(const ServerProperty& property) = 0;
    virtual ServerProperty findServerPropertyByServerPropertyType(const ServerPropertyType& type) = 0;
};
