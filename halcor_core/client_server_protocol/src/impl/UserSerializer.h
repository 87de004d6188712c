#pragma once

#include "RecordSerializer.h"
#include "User.h"

namespace client_server_protocol {

// Whoever sends a user to others clears the password hash first.
class UserSerializer
    : public RecordSerializer<
          User, Field<Int64, &User::userId>, Field<String, &User::userName>,
          Field<String, static_cast<const QString& (User::*)() const>(&User::passwordHash)>,
          Field<Enum<UserStatus>, &User::status>, Field<Bool, &User::isAdmin>,
          Field<SelfEncoded<UserProperties>, &User::properties>, Field<Int64, &User::createdUtcMillis>,
          Field<Int64, &User::lastModifiedUtcMillis>> {};

} // namespace client_server_protocol
