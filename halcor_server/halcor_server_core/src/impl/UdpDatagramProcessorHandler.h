#pragma once

#include <QObject>
#include <QTimer>

class EngineEvent;
class HalcorServer;
class UdpDatagramProcessor;
class UserSession;

namespace halcor_server_core_impl {

// Tells the voice relay what it has to know of sessions and memberships.
class UdpDatagramProcessorHandler : public QObject {
    Q_OBJECT

public:
    UdpDatagramProcessorHandler(UdpDatagramProcessor* udpDatagramProcessor, HalcorServer* server);

private:
    void onUserSessionCreated(UserSession* userSession);
    void onUserSessionIsAboutToBeDestroyed(UserSession* userSession);
    void onUserSessionUserIntercomSummaryChanged(UserSession* userSession);
    void onUserSessionDiagnosticSettingsChanged(UserSession* userSession);
    void onUserSessionUdpCryptKeyChanged(UserSession* userSession);
    void onEngineEvent(const EngineEvent& event);
    void sendUserToRoomRelations();

    UdpDatagramProcessor* const m_udpDatagramProcessor;
    HalcorServer* const m_server;
    // All memberships go at once, after the last change of a turn.
    QTimer m_relationsTimer;
};

} // namespace halcor_server_core_impl
