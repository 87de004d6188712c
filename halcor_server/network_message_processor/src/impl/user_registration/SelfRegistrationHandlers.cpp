/*
 * Lets people register themselves: tells what is required, checks names, mails verification codes
 * and at last creates the account. The code handler puts an entry into the verification pool, the
 * check handler only reads it, and the registration handler reads it again before it creates a
 * user. Mails and directory searches wait in queues shared through origin(), so those two handlers
 * answer later through finalize(). The server's options are read again at each step, because
 * administrators may change them between two requests.
 */
#include "DirectoryServerOptions.h"
#include "DirectoryUserSearch.h"
#include "EmailAddressVerificationDataPool.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "MailingHandler.h"
#include "PasswordInputValidator.h"
#include "RegistrationLimits.h"
#include "RequestHandlerFactory.h"
#include "ServerPropertyEngine.h"
#include "TurnQueue.h"
#include "User.h"
#include "UserEngine.h"
#include "UserNameInputValidator.h"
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

// The directory's people have their names in lower case here, and may type them in any other: nobody else
// gets one of those.
bool isTaken(const QString& userName, const Engine* engine) {
    // With "ann" in the database, "Ann" and "ANN" are taken too.
    const UserEngine* userEngine = engine->userEngine();
    return !userEngine->findUserByUserName(userName).isNull() ||
           !userEngine->findUserByUserName(userName.toLower()).isNull();
}

// The form is checked first, so a malformed name causes no lookup. Registration uses this same
// test, so both give one verdict on a name.
bool isAvailable(const QString& userName, const Engine* engine) {
    return UserNameInputValidator(nullptr).validate(userName).isValid() && !isTaken(userName, engine);
}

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
    // This reserves nothing: somebody else may take the name before the registration request
    // comes, which is why that request checks again.
    Response handle() override { return answer(isAvailable(m_request.userName(), engine())); }
};

// The request passes the checks in startMailing(), then the allowance, then waits in the queue
// until sendCode() has its turn. The result of the SMTP client becomes the answer in answerTo().
class SendEmailAddressVerificationCodeRequestHandler
    : public MailingHandler<SendEmailAddressVerificationCodeRequest,
                            SendEmailAddressVerificationCodeResponse> {
    using Error = SendEmailAddressVerificationCodeError;

    void startMailing() override {
        // The checks come before the allowance, so that a request refused here doesn't use up
        // mails of its network or mailbox.
        if (const Error error = refusal(); error != Error::NoError)
            return finalize(answer(error, QString()));
        // Strangers could write any text into the organisation's mail.
        const InputValidationResult userName = UserNameInputValidator(nullptr).validate(m_request.userName());
        // There is no error value of its own for a bad name, so the validator's message goes along
        // as the text.
        if (!userName.isValid())
            return finalize(answer(Error(Error::EmailSendingError), userName.message()));

        constexpr int MaxAddressSize = 254; // no mail server takes more
        // Answered as if the mail server had refused the address, but without asking it. An
        // address of exactly 254 characters still passes.
        if (m_request.emailAddress().size() > MaxAddressSize)
            return finalize(answerTo(SmtpClientError::SmtpServerError));
        if (!origin().registrationLimits->takeCodeMail(requesterNetwork(), m_request.emailAddress()))
            return refuseForNow();
        // People wait for the mail, not for the answer: it also goes out when their client has left.
        origin().codeMailQueue->add({.owner = this,
                                     .start = guarded([this] { sendCode(); }),
                                     .refuse = guarded([this] { refuseForNow(); })},
                                    requesterNetwork());
    }

    // Serves both limits: a used-up allowance and a queue that doesn't take or keep the job. The
    // client sees no difference.
    void refuseForNow() {
        finalize(answer(Error(Error::EmailSendingError),
                        u"Too many verification codes were requested. Please try again later."_s));
    }

    // The first reason found is the one the client sees, so the order counts: with registration
    // switched off, nobody learns here whether a name or an address is in use.
    Error refusal() const {
        const UserSelfRegistrationOptions options =
            engine()->serverPropertyEngine()->userSelfRegistrationOptions();
        if (!options.isUserSelfRegistrationEnabled())
            return Error::UserSelfRegistrationDisabled;
        if (!options.isEmailVerificationRequired())
            return Error::EmailAddressVerificationDisabled;
        if (isTaken(m_request.userName(), engine()))
            return Error::UsernameIsAlreadyInUse;
        if (!engine()->userEngine()->findUserByEmailAddress(m_request.emailAddress()).isNull())
            return Error::EmailAddressIsAlreadyInUse;
        if (engine()->serverPropertyEngine()->smtpServerOptions().isNull())
            return Error::InvalidSmtpServerOptions;
        return Error::NoError;
    }

    void sendCode() {
        // Otherwise a late turn would mail a code after the client got its answer, and insert()
        // would end a code that may still be in use.
        if (isFinalized())
            return; // it has waited for too long
        // The code is made only when the turn has come, so the time in the queue doesn't shorten
        // its five minutes.
        const QString code =
            origin().verificationDataPool->insert(m_request.userName(), m_request.emailAddress());
        const SmtpServerOptions options = engine()->serverPropertyEngine()->smtpServerOptions();
        const QString& senderName = options.senderDisplayName();
        sendMail(options,
                 {.from = {options.senderEmail(), senderName.isEmpty() ? u"Halcor Server"_s : senderName},
                  .recipients = {{m_request.emailAddress(), m_request.userName()}},
                  .subject = u"Email Address Verification Code"_s,
                  .body = "Your verification code is: "_L1 + code});
    }

    Response answerTo(const SmtpClientError& error) const override {
        // The text is empty on success. Other results share one error value, and only the number
        // in the text tells them apart.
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
        // Checking doesn't use up the code: the client sends the same one again with the
        // registration, and it must still be valid then.
        return answer(origin().verificationDataPool->isCodeValid(
            m_request.userName(), m_request.emailAddress(), m_request.verificationCode()));
    }
};

// Without a directory, start() goes straight to registerUser(). With one, the search comes first,
// and only its signal for nobody found leads there. Every way ends in finish(), which sends the
// single answer.
class UserSelfRegistrationRequestHandler
    : public AsynchronousHandler<UserSelfRegistrationRequest, UserSelfRegistrationResponse> {
    using Error = UserSelfRegistrationError;

    void start() override {
        const bool hasDirectory =
            engine()->serverPropertyEngine()->directoryServerOptions().isDirectoryServerEnabled();
        // A request that would fail anyway doesn't trouble the directory. It goes to
        // registerUser(), which meets the same refusal and reports it, so the error needs no
        // handling here.
        if (hasDirectory && refusal() == Error::NoError)
            askDirectory();
        else
            finish(registerUser());
    }

    void finish(const Error& error) { finalize(answer(error)); }

    // Whoever has the name there may not have come here yet.
    void askDirectory() {
        holdBackNextMessages();
        endWithConnection();
        auto* search = new DirectoryUserSearch(m_request.userName(), engine(), this);
        // A name that belongs to somebody in the directory gives the same error as one that is
        // taken here.
        connect(search, &DirectoryUserSearch::found, this,
                guarded([this] { finish(Error::InvalidUserName); }));
        connect(search, &DirectoryUserSearch::nobodyFound, this, guarded([this] { finish(registerUser()); }));
        connect(search, &DirectoryUserSearch::failed, this,
                guarded([this](const LoginResponseStatus& reason) {
                    // Duplicates mean that the directory has the name more than once, so it is
                    // taken. After any other failure nobody knows whether it is, and no account is
                    // made.
                    finish(reason == LoginResponseStatus::DirectoryServerDuplicateUsersError
                               ? Error::InvalidUserName
                               : Error::UnspecifiedError);
                }));
        // The search starts only after its signals are connected, so that no result can be missed.
        search->startInTurn(origin().directoryQueue, requesterNetwork(), m_request.receivedArgsSize());
    }

    // Much may have changed while the directory was asked.
    Error registerUser() {
        // For instance, another client may have registered the name during the search, or the code
        // may have expired.
        if (const Error error = refusal(); error != Error::NoError)
            return error;
        // Taken last before the creation, so that mistyped passwords or codes don't count against
        // the network.
        if (!origin().registrationLimits->takeAccount(requesterNetwork())) {
            // The client gets only an unspecified error, so the log is the place where the reason
            // can be found.
            qWarning("Too many users have registered themselves from one network");
            return Error::UnspecifiedError;
        }
        return createUser();
    }

    Error refusal() const {
        const UserSelfRegistrationOptions options = this->options();
        if (!options.isUserSelfRegistrationEnabled())
            return Error::UserSelfRegistrationDisabled;
        if (!isAvailable(m_request.userName(), engine()))
            return Error::InvalidUserName;
        if (!PasswordInputValidator(PasswordInputValidator::Full, nullptr)
                 .validate(m_request.password())
                 .isValid())
            return Error::InvalidPassword;
        // Without required verification the address and the code of the request aren't looked at.
        if (options.isEmailVerificationRequired() &&
            !origin().verificationDataPool->isCodeValid(m_request.userName(), m_request.emailAddress(),
                                                        m_request.verificationCode()))
            return Error::EmailAddressVerificationFailed;
        return Error::NoError;
    }

    UserSelfRegistrationOptions options() const {
        return engine()->serverPropertyEngine()->userSelfRegistrationOptions();
    }

    Error createUser() const {
        UserProperties properties;
        // The address is stored only when refusal() has just checked its code. Otherwise it is
        // dropped, and the account has no address that nobody verified.
        if (options().isEmailVerificationRequired())
            properties.setEmailAddress(m_request.emailAddress());
        const User user =
            engine()->userEngine()->createUser(m_request.userName(), User::passwordHash(m_request.password()),
                                               UserStatus::Active, false, properties);
        // A null user is the only sign that the creation failed.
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
