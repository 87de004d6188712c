/*
 * Forwards what the session pool and the engine report to the UDP datagram processor, which gets
 * plain values such as ids, hashes and keys instead of the UserSession itself. Changes of a
 * session are passed on one by one as their signals come. Changes of memberships merely start a
 * timer, at whose timeout the complete set is read from the engine and handed over. The
 * constructor makes all the connections and sends the first set itself.
 */
#include "UdpDatagramProcessorHandler.h"

#include "Engine.h"
#include "HalcorServer.h"
#include "RoomEngineEvents.h"
#include "UdpDatagramProcessor.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "UserToRoomRelationEngine.h"
#include "UserToRoomRelationEngineEvents.h"
#include "UserToRoomRelationSet.h"

namespace halcor_server_core_impl {

UdpDatagramProcessorHandler::UdpDatagramProcessorHandler(UdpDatagramProcessor* udpDatagramProcessor,
                                                         HalcorServer* server)
    : QObject(server), m_udpDatagramProcessor(udpDatagramProcessor), m_server(server) {
    // No interval is set, so the timeout comes as soon as control is back in the event loop.
    // Starting a timer that is already running just restarts it: ten memberships created in one
    // turn lead to one timeout, not ten.
    m_relationsTimer.setSingleShot(true);
    connect(&m_relationsTimer, &QTimer::timeout, this, &UdpDatagramProcessorHandler::sendUserToRoomRelations);
    // Memberships that exist already cause no event, so the first set goes out directly, without
    // the timer.
    sendUserToRoomRelations();

    const UserSessionPool* pool = server->userSessionPool();
    connect(pool, &UserSessionPool::userSessionCreated, this,
            &UdpDatagramProcessorHandler::onUserSessionCreated);
    connect(pool, &UserSessionPool::userSessionIsAboutToBeDestroyed, this,
            &UdpDatagramProcessorHandler::onUserSessionIsAboutToBeDestroyed);
    connect(pool, &UserSessionPool::userSessionUserIntercomSummaryChanged, this,
            &UdpDatagramProcessorHandler::onUserSessionUserIntercomSummaryChanged);
    connect(pool, &UserSessionPool::userSessionDiagnosticSettingsChanged, this,
            &UdpDatagramProcessorHandler::onUserSessionDiagnosticSettingsChanged);
    connect(pool, &UserSessionPool::userSessionUdpCryptKeyChanged, this,
            &UdpDatagramProcessorHandler::onUserSessionUdpCryptKeyChanged);
    connect(server->engine(), &Engine::engineEvent, this, &UdpDatagramProcessorHandler::onEngineEvent);
    // The whole set is read anew at the timeout, so it doesn't matter which changes were lost. The
    // overload without an interval has to be named, as start() has several.
    connect(server->engine(), &Engine::announcedChangesLost, &m_relationsTimer, qOverload<>(&QTimer::start));
}

void UdpDatagramProcessorHandler::onUserSessionCreated(UserSession* userSession) {
    m_udpDatagramProcessor->onUserSessionCreated(userSession->userId(), userSession->userSessionId(),
                                                 userSession->userSessionIdHash());
}

void UdpDatagramProcessorHandler::onUserSessionIsAboutToBeDestroyed(UserSession* userSession) {
    m_udpDatagramProcessor->onUserSessionIsAboutToBeDestroyed(userSession->userSessionId());
}

void UdpDatagramProcessorHandler::onUserSessionUserIntercomSummaryChanged(UserSession* userSession) {
    m_udpDatagramProcessor->onUserSessionUserIntercomSummaryChanged(userSession->userSessionId(),
                                                                    userSession->userIntercomSummary());
}

void UdpDatagramProcessorHandler::onUserSessionDiagnosticSettingsChanged(UserSession* userSession) {
    m_udpDatagramProcessor->onUserSessionIsVoiceEchoEnabledChanged(
        userSession->userSessionId(), userSession->userSessionDiagnosticSettings().isVoiceEchoEnabled());
}

void UdpDatagramProcessorHandler::onUserSessionUdpCryptKeyChanged(UserSession* userSession) {
    m_udpDatagramProcessor->onUserSessionUdpCryptKeyChanged(userSession->userSessionId(),
                                                            userSession->udpCryptKey());
}

// A new room's members come without events of their own. An update of a membership changes nobody's.
void UdpDatagramProcessorHandler::onEngineEvent(const EngineEvent& event) {
    // Which room or user the event is about is not looked at, because everything is sent again
    // anyway.
    if (event.as<RoomCreatedEngineEvent>() || event.as<UserToRoomRelationCreatedEngineEvent>() ||
        event.as<UserToRoomRelationDeletedEngineEvent>())
        m_relationsTimer.start();
}

// Reads the engine when the timer fires, not when the event came, so that changes made in between
// are included.
void UdpDatagramProcessorHandler::sendUserToRoomRelations() {
    m_udpDatagramProcessor->onUserToRoomRelationsChanged(
        m_server->engine()->userToRoomRelationEngine()->allUserToRoomRelations());
}

} // namespace halcor_server_core_impl
