/*
 * Copies users from a directory server at intervals, and at once when its options change. sync()
 * clears away the last run, opens a session with the admin account and sets the timer for the next
 * run. Once the session is bound, search() asks for the users, and onSearchEnded() hands what came
 * to a DirectoryServerUserCopier. A failure on the way ends only the current run, because the next
 * one is already scheduled.
 */
#include "DirectoryServerSynchronizer.h"

#include "DirectoryServerSession.h"
#include "DirectoryServerUserCopier.h"
#include "DirectoryServerUserSynchronizerUtil.h"
#include "Engine.h"
#include "ServerPropertyEngine.h"
#include "ServerPropertyEngineEvents.h"

#include <QDateTime>

#include <limits>

namespace halcor_server_core_impl {

namespace {

constexpr qint64 MinIntervalInMillis = 30'000;
// The time of the next run must not overflow.
constexpr qint64 MaxIntervalInMillis = std::numeric_limits<qint32>::max();

// With these codes a directory server may still have sent a part of the entries, so they are no
// plain failures.
bool isCutShort(const LdapResultCode& code) {
    return code == LdapResultCode::TimeLimitExceeded || code == LdapResultCode::SizeLimitExceeded ||
           code == LdapResultCode::AdminLimitExceeded;
}

} // namespace

DirectoryServerSynchronizer::DirectoryServerSynchronizer(Engine* engine, QObject* parent)
    : QObject(parent), m_engine(engine) {
    connect(engine, &Engine::engineEvent, this, &DirectoryServerSynchronizer::onEngineEvent);
    m_timer.setSingleShot(true);
    connect(&m_timer, &GreenTimer::timeout, this, &DirectoryServerSynchronizer::sync);
    // The first run waits for the event loop, so the constructor returns before anything is sent.
    GreenTimer::singleShot(0, this, &DirectoryServerSynchronizer::sync);
}

void DirectoryServerSynchronizer::onEngineEvent(const EngineEvent& event) {
    const auto* changed = event.as<ServerPropertyChangedEngineEvent>();
    if (changed && changed->serverProperty.type() == ServerPropertyType::DirectoryServerOptions)
        sync();
}

void DirectoryServerSynchronizer::sync() {
    // If synchronization is switched off, the method returns below with the timer stopped, and
    // only a change of the options starts it again.
    m_timer.stop();
    dropAdminSession();
    // A copier from the last run must not go on with old entries beside the new run.
    delete m_userCopier;
    const DirectoryServerOptions options = m_engine->serverPropertyEngine()->directoryServerOptions();
    if (!options.isDirectoryServerEnabled() || !options.isUserSyncEnabled())
        return;
    m_adminSession = new DirectoryServerSession(options, options.adminDn(), options.adminPassword(), this);
    connect(m_adminSession, &DirectoryServerSession::bound, this, &DirectoryServerSynchronizer::search);
    for (const auto failure : {&DirectoryServerSession::refused, &DirectoryServerSession::lost})
        connect(m_adminSession, failure, this, &DirectoryServerSynchronizer::dropAdminSession);
    // Counted from the start of the run, whatever becomes of it. An interval of 10,000 ms is
    // raised to 30,000, and the upper bound is about 24.8 days.
    m_timer.start(std::clamp(options.userSyncIntervalInMillis(), MinIntervalInMillis, MaxIntervalInMillis));
}

void DirectoryServerSynchronizer::dropAdminSession() {
    // There may be no session: this is called at the start of every run as well as after a failure
    // or a search.
    if (m_adminSession)
        m_adminSession->drop();
    m_adminSession = nullptr;
}

void DirectoryServerSynchronizer::search() {
    const DirectoryServerOptions options = m_engine->serverPropertyEngine()->directoryServerOptions();
    const LdapSearchResults* results = m_adminSession->client()->search(
        {.baseDn = options.baseDnForUserAuth(),
         .timeLimit = 30,
         .filter = LdapSearchFilter::present(options.attrNameForUserAuth()),
         .attributeNames =
             DirectoryServerUserSynchronizerUtil::directoryAttributeNamesToSynchronize(options)});
    // Taken when the search is sent and not when it ends, since the entries may show the directory
    // as it was then.
    const qint64 startUtcMillis = QDateTime::currentMSecsSinceEpoch();
    connect(results, &LdapSearchResults::stateChanged, this,
            [this, results, startUtcMillis] { onSearchEnded(*results, startUtcMillis); });
}

void DirectoryServerSynchronizer::onSearchEnded(const LdapSearchResults& results,
                                                qint64 searchStartUtcMillis) {
    // The session is needed for one search only. The results are still read below, so they must
    // outlive this call.
    dropAdminSession();
    // Any change of state arrives here, and one that is not Done ends the run without touching a
    // user.
    if (results.state() != LdapSearchResults::Done) {
        qDebug() << "Directory Server search failure";
        return;
    }
    const LdapResultCode code = results.result().code;
    if (isCutShort(code))
        qWarning().noquote() << "Directory Server search is incomplete, nobody who is missing is suspended:"
                             << code.displayName()
                             << "- let the account that this server uses read everybody at once";
    else if (!(code == LdapResultCode::Success)) {
        qWarning().noquote() << "Directory Server search failed:" << code.displayName();
        return;
    }

    // The flag tells the copier whether the list is complete. If the directory stops at 1000 of
    // 1500 users, those 1000 are still handed over, but the flag is false and the other 500 are
    // not taken for removed.
    m_userCopier = new DirectoryServerUserCopier(m_engine, results.entries(), code == LdapResultCode::Success,
                                                 searchStartUtcMillis, this);
}

} // namespace halcor_server_core_impl
