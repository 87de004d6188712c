#include "Patience.h"
#include "ProtocolClient.h"
#include "ServerProcess.h"
#include "TestRegistry.h"
#include "user_intercom/SetUserIntercomSummaryRequest.h"
#include "video/SvcVideoFrameEvent.h"
#include "video/SvcVideoFrameEventConfirmationCommand.h"
#include "video/TransmitSvcVideoFrameRequest.h"
#include "video/TransmitSvcVideoFrameResponse.h"
#include "video/TransmitVideoFrameRequest.h"
#include "video/TransmitVideoFrameResponse.h"
#include "video/VideoFrameEvent.h"

#include <QThread>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

// Ann's camera through the real program. Bob and Cid watch it; Dan is in the room but looks elsewhere, and
// Eve would like to watch.
class CameraVideoTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() {
        m_server.startWithAdministrator();
        const auto administrator = m_server.logIn(u"admin"_s);
        m_annId = administrator->createUser(u"ann"_s);
        const qint64 roomId = administrator->createPublicRoom(
            u"Kitchen"_s, {m_annId, administrator->createUser(u"bob"_s), administrator->createUser(u"cid"_s),
                           administrator->createUser(u"dan"_s)});
        administrator->createUser(u"eve"_s);
        m_ann = logIn(u"ann"_s, {roomId}, {roomId});
        m_bob = logIn(u"bob"_s, {roomId});
        m_cid = logIn(u"cid"_s, {roomId});
        m_dan = logIn(u"dan"_s, {});
        m_eve = logIn(u"eve"_s, {roomId});
    }

    void reachesWhoWatches() {
        const HalcorVideoFrame frame(VideoCodingFormat(), "picture"_ba, 0, true, 1, 0, 0, QSize(1, 25), {});
        m_ann->ask<TransmitVideoFrameResponse>(TransmitVideoFrameRequest(Request::nextRequestId(), frame));
        for (const auto* watcher : {&m_bob, &m_cid}) {
            const auto events = (*watcher)->takeMessagesOfType<VideoFrameEvent>();
            QCOMPARE(events.size(), 1);
            QCOMPARE(events.first()->senderUserId(), m_annId);
            QCOMPARE(events.first()->videoFrame().encodedData(), "picture"_ba);
        }
        for (const auto* other : {&m_ann, &m_dan, &m_eve})
            QVERIFY((*other)->takeMessagesOfType<VideoFrameEvent>().isEmpty());
    }

    void losesALayerOnlyWhereTheNetworkIsSlow() {
        const QByteArrayList all{"small"_ba, "medium"_ba, "large"_ba};
        const QDeadlineTimer deadline(PatienceMillis);
        QByteArrayList cidsLayers = all;
        for (int frameNumber = 0; cidsLayers == all && !deadline.hasExpired(); ++frameNumber) {
            QThread::msleep(FrameIntervalMillis);
            transmitLayers(all);
            // By their own clocks, the frames reach Bob all at once and Cid a second apart.
            QCOMPARE(takeLayers(m_bob.get(), 0), all);
            cidsLayers = takeLayers(m_cid.get(), frameNumber * 1000);
        }
        QCOMPARE(cidsLayers, all.first(2));
        transmitLayers(all);
        QCOMPARE(takeLayers(m_bob.get(), 0), all);
    }

private:
    static constexpr int FrameIntervalMillis = 40;

    std::unique_ptr<ProtocolClient> logIn(const QString& userName, const FlatSet<qint64>& watchedRoomIds,
                                          const FlatSet<qint64>& roomIdsToStreamTo = {}) const {
        auto client = m_server.logIn(userName);
        client->ask<SetUserIntercomSummaryResponse>(SetUserIntercomSummaryRequest(
            Request::nextRequestId(), {}, {}, watchedRoomIds, roomIdsToStreamTo));
        return client;
    }

    void transmitLayers(const QByteArrayList& encodedLayers) const {
        QList<SvcVideoFrameLayer> layers;
        for (const QByteArray& encodedLayer : encodedLayers)
            layers.append(SvcVideoFrameLayer(QSize(64, 48), int(layers.size()), encodedLayer));
        m_ann->ask<TransmitSvcVideoFrameResponse>(TransmitSvcVideoFrameRequest(
            Request::nextRequestId(), SvcVideoFrame(1, true, layers, QSize(64, 48))));
    }

    // Of the frame that has just come, which the client confirms.
    static QByteArrayList takeLayers(ProtocolClient* client, qint64 clientUtcMillis) {
        QByteArrayList encodedLayers;
        for (const auto& event : client->takeMessagesOfType<SvcVideoFrameEvent>()) {
            for (const SvcVideoFrameLayer& layer : event->svcVideoFrame().layers())
                encodedLayers.append(layer.encodedData());
            client->send(
                SvcVideoFrameEventConfirmationCommand(event->svcVideoFrameEventId(), clientUtcMillis));
        }
        return encodedLayers;
    }

    ServerProcess m_server;
    qint64 m_annId = -1;
    std::unique_ptr<ProtocolClient> m_ann;
    std::unique_ptr<ProtocolClient> m_bob;
    std::unique_ptr<ProtocolClient> m_cid;
    std::unique_ptr<ProtocolClient> m_dan;
    std::unique_ptr<ProtocolClient> m_eve;
};

REGISTER_TEST(CameraVideoTest)
#include "CameraVideoTest.moc"
