/*
 * Creates users and changes their name, password, role, status, permissions and profile.
 * UserChangeHandler holds the common path: it loads the user, lets change() alter that local copy
 * and stores it only if no error comes back. Creating a user and forcing a new password have
 * handlers of their own, since the one has no user to load and the other must return the password
 * it made. Wrong input is answered with an error text, and an empty text means success throughout.
 */
#include "DirectoryServerOptions.h"
#include "Engine.h"
#include "EngineError.h"
#include "HalcorUserNameInputValidator.h"
#include "PasswordInputValidator.h"
#include "RandomUtil.h"
#include "RequestHandlerFactory.h"
#include "ServerPropertyEngine.h"
#include "UserEngine.h"
#include "WrongPasswords.h"
#include "permissions/SetPersonalGlobalPermissionsRequest.h"
#include "user/create/CreateUserRequest.h"
#include "user/create/CreateUserResponse.h"
#include "user/update/ForceUserToChangeItsPasswordRequest.h"
#include "user/update/ForceUserToChangeItsPasswordResponse.h"
#include "user/update/SetUserAdminRoleRequest.h"
#include "user/update/SetUserNameRequest.h"
#include "user/update/SetUserNameResponse.h"
#include "user/update/SetUserPasswordRequest.h"
#include "user/update/SetUserPasswordResponse.h"
#include "user/update/SetUserProfileFieldsRequest.h"
#include "user/update/SetUserStatusRequest.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

// These give what is wrong with the input, or nothing.
QString findUserNameError(const QString& userName, Engine* engine) {
    // The validator's message goes to the client as it is. A valid name must give the empty
    // string, because callers take any other text for a failure.
    const InputValidationResult result = HalcorUserNameInputValidator(engine, nullptr).validate(userName);
    return result.isValid() ? QString() : result.message();
}
QString findPasswordError(const QString& password) {
    const InputValidationResult result =
        PasswordInputValidator(PasswordInputValidator::Full, nullptr).validate(password);
    return result.isValid() ? QString() : result.message();
}

// A temporary password lets its user in only to choose another one.
void setPassword(const QString& password, bool isTemporary, User* user) {
    // properties is a copy, so the flag takes effect only once it is set back. The flag is written
    // in both cases: an ordinary change with isTemporary false also lifts a demand made earlier.
    UserProperties properties = user->properties();
    properties.setUserForcedToChangeItsPassword(isTemporary);
    user->setProperties(properties);
    user->setPasswordHash(User::passwordHash(password));
}

// The name is checked before the password, so when both are wrong only the error about the name is
// told. A new user starts active and without the admin role; the request has no say in either.
class CreateUserRequestHandler : public Handler<CreateUserRequest, CreateUserResponse> {
    Response handle() override {
        const QString& userName = m_request.userName();
        if (const QString error = findUserNameError(userName, engine()); !error.isEmpty())
            return failure(error);
        if (const QString error = findPasswordError(m_request.password()); !error.isEmpty())
            return failure(error);

        const User user =
            engine()->userEngine()->createUser(userName, User::passwordHash(m_request.password()),
                                               UserStatus::Active, false, m_request.userProperties());
        return user.isNull() ? failure(u"Cannot create user"_s) : answer(user);
    }
};

// Subclasses supply only change(). It gets a copy of the user and may set a value first and check
// it afterwards, because handle() drops the copy when an error is returned. handle() is final, so
// no subclass can store a user past that check.
template <class RequestType, class ResponseType>
class UserChangeHandler : public Handler<RequestType, ResponseType> {
    ResponseType handle() final {
        UserEngine* userEngine = this->engine()->userEngine();
        const qint64 changedUserId = this->m_request.userId();
        User user = userEngine->findUserByUserId(changedUserId);
        if (user.isNull()) {
            qCritical() << EngineError::msgUserNotFoundByUserId(changedUserId);
            return respond(ResponseError(EngineError::msgUserNotFoundByUserId(changedUserId)));
        }
        if (const QString error = change(&user); !error.isEmpty())
            return respond(ResponseError(error));
        // Set here for all subclasses, and only after change() has agreed. It moves even if the
        // new value equals the old one.
        user.setLastModifiedUtcMillis(QDateTime::currentMSecsSinceEpoch());
        userEngine->updateUser(user);
        return respond(ResponseError());
    }

    // Some responses repeat the user's id, whatever the outcome.
    ResponseType respond(const ResponseError& error) const {
        // The constructors of the response type decide at compile time: one that takes an int, an
        // error and an id is given both error and id, any other just the error. Success comes
        // through here too, as an empty ResponseError.
        if constexpr (std::is_constructible_v<ResponseType, int, ResponseError, qint64>)
            return this->answer(error, this->m_request.userId());
        else
            return this->answer(error);
    }

    // Gives the reason when the user must stay as it is.
    virtual QString change(User* user) const = 0;
};

class SetUserNameRequestHandler : public UserChangeHandler<SetUserNameRequest, SetUserNameResponse> {
    QString change(User* user) const override {
        // The name is set before it is validated. That works only because a returned error keeps
        // handle() from storing the user.
        user->setUserName(m_request.userName());
        return findUserNameError(m_request.userName(), engine());
    }
};

// An administrator may set a password without knowing the current one. Anybody else must give the
// current password of the user to be changed, who is named by the request and need not be the
// requester.
class SetUserPasswordRequestHandler
    : public UserChangeHandler<SetUserPasswordRequest, SetUserPasswordResponse> {
    QString change(User* user) const override {
        // The requester is looked up anew, so the admin flag is the one the engine holds now and
        // not one sent by the client.
        const User requester = engine()->userEngine()->findUserByUserId(userId());
        if (requester.isNull())
            return EngineError::msgUserNotFoundByUserId(userId());
        if (!requester.isAdmin()) {
            if (const QString error = findCurrentPasswordError(*user); !error.isEmpty())
                return error;
        }
        // The user has chosen this password or got it from an administrator through this request,
        // so it is not marked as temporary.
        setPassword(m_request.newPassword(), false, user);
        return findPasswordError(m_request.newPassword());
    }

    // Whoever finds a client unattended has its session, and not the password.
    QString findCurrentPasswordError(const User& user) const {
        const QHostAddress address = requesterAddress();
        // This must come before the comparison. While there are too many wrong tries even the
        // right password is refused; otherwise guessing could simply go on until it hits.
        if (origin().wrongPasswords->areTooMany(user, address))
            return u"Too many wrong passwords were tried. Please try again later."_s;
        if (User::passwordHash(m_request.currentPassword()) == user.passwordHash())
            return QString();
        // Only failed tries are recorded, for this user and this address. The right password
        // returns above and adds nothing.
        origin().wrongPasswords->add(user, address, m_request.currentPassword());
        return u"Provided current password and real current password do not match."_s;
    }
};

class SetUserAdminRoleRequestHandler
    : public UserChangeHandler<SetUserAdminRoleRequest, SetUserAdminRoleResponse> {
    QString change(User* user) const override {
        // Nothing can be refused here, so the empty string lets handle() store the user right
        // away.
        user->setAdmin(m_request.isAdmin());
        return QString();
    }
};

class SetUserStatusRequestHandler : public UserChangeHandler<SetUserStatusRequest, SetUserStatusResponse> {
    QString change(User* user) const override {
        user->setStatus(m_request.userStatus());
        return QString();
    }
};

class SetPersonalGlobalPermissionsRequestHandler
    : public UserChangeHandler<SetPersonalGlobalPermissionsRequest, SetPersonalGlobalPermissionsResponse> {
    QString change(User* user) const override {
        // Starting from the stored properties keeps all the others. The permissions themselves are
        // replaced as a whole, not merged with the old ones.
        UserProperties properties = user->properties();
        properties.setPersonalGlobalPermissions(m_request.personalGlobalPermissions());
        user->setProperties(properties);
        return QString();
    }
};

// Users edit their profiles themselves, so only these fields are taken over.
class SetUserProfileFieldsRequestHandler
    : public UserChangeHandler<SetUserProfileFieldsRequest, SetUserProfileFieldsResponse> {
    // The fields are copied one by one into the stored properties. Anything else in the request,
    // such as personal permissions or the flag that forces a new password, is ignored and keeps
    // its stored value. A field added to the profile has to be added here too, or edits of it are
    // lost.
    QString change(User* user) const override {
        const UserProperties& profile = m_request.userProfileFields();
        UserProperties properties = user->properties();
        properties.setTitle(profile.title());
        properties.setFirstName(profile.firstName());
        properties.setMiddleName(profile.middleName());
        properties.setLastName(profile.lastName());
        properties.setNickname(profile.nickname());
        properties.setDateOfBirth(profile.dateOfBirth());
        properties.setJobTitle(profile.jobTitle());
        properties.setJobDepartment(profile.jobDepartment());
        properties.setJobDescription(profile.jobDescription());
        properties.setPhoneNumbers(profile.phoneNumbers());
        properties.setEmailAddress(profile.emailAddress());
        properties.setSocialProfileUrls(profile.socialProfileUrls());
        properties.setPostalAddresses(profile.postalAddresses());
        user->setProperties(properties);
        // Measures all properties as they would be after the change, including those that the
        // request cannot set. The local copy is already altered by then, but the error keeps it
        // from being stored.
        return properties.toByteArray().size() > MessageLimits::MaxProfileSize ? u"The profile is too long."_s
                                                                               : QString();
    }
};

// The administrator hands the temporary password on: it is told here and never again.
class ForceUserToChangeItsPasswordRequestHandler
    : public Handler<ForceUserToChangeItsPasswordRequest, ForceUserToChangeItsPasswordResponse> {
    Response handle() override {
        // Comes first, so with a directory server enabled no user is looked up and no password is
        // changed.
        if (engine()->serverPropertyEngine()->directoryServerOptions().isDirectoryServerEnabled())
            return refuse(u"User password reset is not available when using Directory Server"_s);
        UserEngine* userEngine = engine()->userEngine();
        User user = userEngine->findUserByUserId(m_request.userId());
        if (user.isNull())
            return refuse(EngineError::msgUserNotFoundByUserId(m_request.userId()));

        // 16 random bytes give 32 hex digits in upper case. The user keeps just the hash, so the
        // plain text has to go out with the answer below.
        const QString password = QString::fromLatin1(RandomUtil::randomByteArray(16).toHex().toUpper());
        setPassword(password, true, &user);
        user.setLastModifiedUtcMillis(QDateTime::currentMSecsSinceEpoch());
        // Stored before the answer is made, so the password told to the administrator is already
        // the valid one.
        userEngine->updateUser(user);
        return answer(m_request.userId(), password);
    }

    // A refusal has the same shape as a success: it repeats the user's id and leaves the password
    // empty.
    Response refuse(const QString& errorText) const {
        return answer(ResponseError(errorText), m_request.userId(), QString());
    }
};

} // namespace

// Lists the concrete handlers only; the UserChangeHandler template enters the table through its
// subclasses.
HandlerTable userHandlers() {
    return handlerTable<CreateUserRequestHandler, ForceUserToChangeItsPasswordRequestHandler,
                        SetPersonalGlobalPermissionsRequestHandler, SetUserAdminRoleRequestHandler,
                        SetUserNameRequestHandler, SetUserPasswordRequestHandler,
                        SetUserProfileFieldsRequestHandler, SetUserStatusRequestHandler>();
}

} // namespace network_message_processor_impl
