#include "GrownServer.h"

#include "Bystander.h"
#include "GrownOrganisation.h"
#include "ProtocolClient.h"
#include "Report.h"
#include "ReturningClients.h"
#include "ServerProcess.h"
#include "room/ClearChatHistoryRequest.h"
#include "room/DeleteRoomRequest.h"

#include <memory>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// One of its members writes there until they hear that it is done.
void clearHalfOfRoom(const ServerProcess& server, const QString& memberName, qint64 roomId) {
    const auto member = server.logIn(memberName);
    member->takeMessages();
    server.logIn(u"admin"_s)
        ->askSuccessfully<ClearChatHistoryResponse>(ClearChatHistoryRequest(
            Request::nextRequestId(), roomId, GrownOrganisation::Age.count() / 2, TimeRange()));
    do {
        QThread::msleep(10);
        member->createTextMessage(roomId, u"The meeting has been moved to three o'clock."_s);
    } while (!member->takeMessageNames().contains(u"DataSyncRequiredEvent"_s));
}

} // namespace

void measureGrownServer(const QString& serverProgram) {
    ServerProcess server(serverProgram);
    server.startWithAdministrator();
    server.stop();
    const GrownOrganisation organisation(server.databasePath());
    server.start();

    Bystander bystander(server.hostPort());
    const auto measure = [&bystander](const QString& job, const QString& aim, const auto& run) {
        bystander.takeLongestWaitInMillis();
        run();
        print(job, u"%1 ms"_s.arg(bystander.takeLongestWaitInMillis()), aim);
    };
    std::unique_ptr<ReturningClients> clients;
    measure(u"after years, %1 clients come back: longest ping"_s.arg(organisation.userNames.size()),
            u"600 ms"_s, [&] {
                clients = std::make_unique<ReturningClients>(server.hostPort(), organisation);
                clients->synchronise();
            });
    measure(u"    a room of theirs is deleted"_s, u"300 ms"_s, [&] {
        server.logIn(u"admin"_s)
            ->askSuccessfully<DeleteRoomResponse>(
                DeleteRoomRequest(Request::nextRequestId(), organisation.emptyRoomId));
        clients->synchronise();
    });
    measure(u"    another is cleared while people write there"_s, u"300 ms"_s, [&] {
        clearHalfOfRoom(server, organisation.userNames.constFirst(), organisation.largeRoomId);
        clients->synchronise();
    });
}
