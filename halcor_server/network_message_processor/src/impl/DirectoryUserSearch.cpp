#include "DirectoryUserSearch.h"

#include "DirectoryServerSession.h"
#include "DirectoryServerUserSynchronizerUtil.h"
#include "Engine.h"
#include "ServerPropertyEngine.h"
#include "ServerPropertyEngineEvents.h"
#include "TurnQueue.h"

#include <chrono>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace network_message_processor_impl {

DirectoryUserSearch::DirectoryUserSearch(const QString& userName, Engine* engine, QObject* parent)
    : QObject(parent),
      m_userName(userName),
      m_options(engine->serverPropertyEngine()->directoryServerOptions()) {
    connect(engine, &Engine::engineEvent, this, &DirectoryUserSearch::onEngineEvent);
    connect(&m_timer, &QTimer::timeout, this,
            [this] { fail(LoginResponseStatus::DirectoryServerUnavailableError); });
    m_timer.start(60s);
}

void DirectoryUserSearch::startInTurn(TurnQueue* queue, NetworkId clientNetwork, qsizetype requestSize) {
    queue->add({.owner = this,
                .requestSize = requestSize,
                .start = [this] { start(); },
                .refuse = [this] { fail(LoginResponseStatus::DirectoryServerUnavailableError); }},
               clientNetwork);
}

void DirectoryUserSearch::start() {
    if (m_hasEnded)
        return;
    m_session = new DirectoryServerSession(m_options, m_options.adminDn(), m_options.adminPassword(), this);
    connect(m_session, &DirectoryServerSession::bound, this, &DirectoryUserSearch::search);
    connect(m_session, &DirectoryServerSession::refused, this,
            [this] { fail(LoginResponseStatus::DirectoryServerMisconfigurationError); });
    connect(m_session, &DirectoryServerSession::lost, this,
            [this] { fail(LoginResponseStatus::DirectoryServerUnavailableError); });
}

void DirectoryUserSearch::search() {
    const LdapSearchResults* results = m_session->client()->search(
        {.baseDn = m_options.baseDnForUserAuth(),
         .timeLimit = 8,
         .filter = LdapSearchFilter::equalityMatch(m_options.attrNameForUserAuth(), m_userName),
         .attributeNames =
             DirectoryServerUserSynchronizerUtil::directoryAttributeNamesToSynchronize(m_options)});
    connect(results, &LdapSearchResults::stateChanged, this, [this, results] { onSearchEnded(*results); });
}

void DirectoryUserSearch::onSearchEnded(const LdapSearchResults& results) {
    dropSession();
    const LdapResultCode code = results.result().code;
    const bool isAnswered = results.state() == LdapSearchResults::Done &&
                            (code == LdapResultCode::Success || code == LdapResultCode::NoSuchObject);
    const qsizetype count = results.entries().size();
    if (isAnswered && count == 1) {
        Q_EMIT found(results.entries().constFirst());
        return;
    }
    const char* outcome = !isAnswered ? "failure," : count == 0 ? "empty," : "found duplicates,";
    qDebug() << "Directory Server search" << outcome
             << "search query:" << u"%1=%2"_s.arg(m_options.attrNameForUserAuth(), m_userName);
    if (isAnswered && count == 0 && code == LdapResultCode::Success) {
        m_hasEnded = true;
        Q_EMIT nobodyFound();
        return;
    }
    fail(!isAnswered  ? LoginResponseStatus::DirectoryServerUserSearchError
         : count == 0 ? LoginResponseStatus::NoSuchUserError
                      : LoginResponseStatus::DirectoryServerDuplicateUsersError);
}

void DirectoryUserSearch::onEngineEvent(const EngineEvent& event) {
    const auto* changed = event.as<ServerPropertyChangedEngineEvent>();
    if (changed && changed->serverProperty.type() == ServerPropertyType::DirectoryServerOptions)
        fail(LoginResponseStatus::DirectoryServerUnavailableError);
}

void DirectoryUserSearch::dropSession() {
    if (m_session)
        m_session->drop();
}

void DirectoryUserSearch::fail(const LoginResponseStatus& status) {
    if (std::exchange(m_hasEnded, true))
        return;
    dropSession();
    Q_EMIT failed(status);
}

} // namespace network_message_processor_impl
