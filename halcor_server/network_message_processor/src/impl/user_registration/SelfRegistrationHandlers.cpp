#include "EmailAddressVerificationDataPool.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "HalcorUserNameInputValidator.h"
#include "MailingHandler.h"
#include "PasswordInputValidator.h"
#include "RequestHandlerFactory.h"
#include "ServerPropertyEngine.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSelfRegistrationOptions.h"
#include "user_registration/IsUserNameAvailableRequest.h"
#include "user_registration/IsUserNameAvailableResponse.h"
#include "user_registration/UserSelfRegistrationRequirementsRequest.h"
#include "user_registration/UserSelfRegistrationRequirementsResponse.h"
#include "user_registration/check_email_address_verification_code/CheckEmailAddressVerificationCodeRequest.h"
#include "user_registration/check_email_address_verification_code/CheckEmailAddressVerificationCodeResponse.h"
#include "user_registration/send_email_address_verification_code/SendEmailAddressVerificationCodeRequest.h"
#include "user_registration/send_email_address_verification_code/SendEmailAddressVerificationCodeResponse.h"
#include "user_registration/user_self_registration/UserSelfRegistrationRequest.h"
#include "user_registration/user_self_registration/UserSelfRegistrationResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

// People without an account make one for themselves, where administrators allow it.
namespace network_message_processor_impl {

namespace {

class UserSelfRegistrationRequirementsRequestHandler
    : public Handler<UserSelfRegistrationRequirementsRequest, UserSelfRegistrationRequirementsResponse> {
    Response handle() override {
        const UserSelfRegistrationOptions options =
            engine()->serverPropertyEngine()->userSelfRegistrationOptions();
        return answer(options.isUserSelfRegistrationEnabled(), options.isEmailVerificationRequired());
    }
};

class IsUserNameAvailableRequestHandler
    : public Handler<IsUserNameAvailableRequest, IsUserNameAvailableResponse> {
    Response handle() override {
        return answer(
            HalcorUserNameInputValidator(engine(), nullptr).validate(m_request.userName()).isValid());
    }
};

class SendEmailAddressVerificationCodeRequestHandler
    : public MailingHandler<SendEmailAddressVerificationCodeRequest,
                            SendEmailAddressVerificationCodeResponse> {
    using Error = SendEmailAddressVerificationCodeError;

public:
    void startAndDeleteLater() override {
        if (const Error error = refusal(); error != Error::NoError)
            return finalize(answer(error, QString()));
        // Strangers could write any text into the organisation's mail.
        const InputValidationResult userName = UserNameInputValidator(nullptr).validate(m_request.userName());
        if (!userName.isValid())
            return finalize(answer(Error(Error::EmailSendingError), userName.message()));

        // They could also have any number of connections opened.
        constexpr int MaxMailsUnderWay = 20;
        constexpr int MaxAddressSize = 254;
        auto* pool = origin().verificationDataPool;
        if (pool->findChildren<RequestHandler*>(Qt::FindDirectChildrenOnly).size() >= MaxMailsUnderWay ||
            m_request.emailAddress().size() > MaxAddressSize)
            return finalize(answer(Error(Error::EmailSendingError), QString()));
        setParent(pool);
        sendCode(pool->insert(m_request.userName(), m_request.emailAddress()));
    }

private:
    Error refusal() const {
        const UserSelfRegistrationOptions options =
            engine()->serverPropertyEngine()->userSelfRegistrationOptions();
        if (!options.isUserSelfRegistrationEnabled())
            return Error::UserSelfRegistrationDisabled;
        if (!options.isEmailVerificationRequired())
            return Error::EmailAddressVerificationDisabled;
        if (!engine()->userEngine()->findUserByUserName(m_request.userName()).isNull())
            return Error::UsernameIsAlreadyInUse;
        if (!engine()->userEngine()->findUserByEmailAddress(m_request.emailAddress()).isNull())
            return Error::EmailAddressIsAlreadyInUse;
        if (engine()->serverPropertyEngine()->smtpServerOptions().isNull())
            return Error::InvalidSmtpServerOptions;
        return Error::NoError;
    }

    void sendCode(const QString& code) {
        const SmtpServerOptions options = engine()->serverPropertyEngine()->smtpServerOptions();
        const QString& senderName = options.senderDisplayName();
        sendMail(options,
                 {.from = {options.senderEmail(), senderName.isEmpty() ? u"Halcor Server"_s : senderName},
                  .recipients = {{m_request.emailAddress(), m_request.userName()}},
                  .subject = u"Email Address Verification Code"_s,
                  .body = "Your verification code is: "_L1 + code});
    }

    Response answerTo(const SmtpClientError& error) const override {
        if (error == SmtpClientError::NoError)
            return answer(Error(Error::NoError), QString());
        return answer(Error(Error::EmailSendingError),
                      "SmtpClient::ErrorCode: "_L1 + QString::number(error.value()));
    }
    Response answerToTimeout() const override { return answer(Error(Error::TimedOut), QString()); }
};

class CheckEmailAddressVerificationCodeRequestHandler
    : public Handler<CheckEmailAddressVerificationCodeRequest, CheckEmailAddressVerificationCodeResponse> {
    Response handle() override {
        return answer(origin().verificationDataPool->isCodeValid(
            m_request.userName(), m_request.emailAddress(), m_request.verificationCode()));
    }
};

class UserSelfRegistrationRequestHandler
    : public Handler<UserSelfRegistrationRequest, UserSelfRegistrationResponse> {
    using Error = UserSelfRegistrationError;

    Response handle() override { return answer(Error(registerUser())); }

    Error::Value registerUser() {
        const UserSelfRegistrationOptions options =
            engine()->serverPropertyEngine()->userSelfRegistrationOptions();
        if (!options.isUserSelfRegistrationEnabled())
            return Error::UserSelfRegistrationDisabled;
        if (!HalcorUserNameInputValidator(engine(), nullptr).validate(m_request.userName()).isValid())
            return Error::InvalidUserName;
        if (!PasswordInputValidator(PasswordInputValidator::Full, nullptr)
                 .validate(m_request.password())
                 .isValid())
            return Error::InvalidPassword;

        UserProperties properties;
        if (options.isEmailVerificationRequired()) {
            if (!origin().verificationDataPool->isCodeValid(m_request.userName(), m_request.emailAddress(),
                                                            m_request.verificationCode()))
                return Error::EmailAddressVerificationFailed;
            properties.setEmailAddress(m_request.emailAddress());
        }
        const User user =
            engine()->userEngine()->createUser(m_request.userName(), User::passwordHash(m_request.password()),
                                               UserStatus::Active, false, properties);
        return user.isNull() ? Error::CannotCreateUserInDatabase : Error::NoError;
    }
};

} // namespace

HandlerTable selfRegistrationHandlers() {
    return handlerTable<UserSelfRegistrationRequirementsRequestHandler, IsUserNameAvailableRequestHandler,
                        SendEmailAddressVerificationCodeRequestHandler,
                        CheckEmailAddressVerificationCodeRequestHandler,
                        UserSelfRegistrationRequestHandler>();
}

} // namespace network_message_processor_impl
