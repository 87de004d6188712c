/*
 * Checks the texts of media messages and how they treat missing, empty and damaged elements.
 * Frames get the closest look: no bytes at all mean a null frame inside a good message, while
 * bytes that cannot be decoded refuse the whole message. LogCapture shows that each refusal leaves
 * its trace.
 */
#include "LogCapture.h"
#include "TestRegistry.h"
#include "screen_sharing_and_remote_control/RemoteControlEnabledEvent.h"
#include "screen_sharing_and_remote_control/RemoteUserInputEvent.h"
#include "screen_sharing_and_remote_control/ScreenVideoFrameEvent.h"
#include "screen_sharing_and_remote_control/SendScreenVideoFrameRequest.h"
#include "video/VideoFrameEvent.h"
#include "voip/OpusFrameEvent.h"
#include "voip/TransmitAudioFrameCommand.h"
#include "voip/TransmitOpusFrameCommand.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

// Screen sharing, remote control, camera video and voice.
class MediaMessagesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void texts() {
        QCOMPARE(ScreenVideoFrameEvent(7, 3, QByteArray(1200, 'x')).toString(),
                 u"ScreenVideoFrameEvent[m_roomId=7, m_screenPublisherUserId=3, "
                 "m_screenVideoFrameData.length()=1200]"_s);
        // The ids were given as 9, 4 and appear sorted. Frame and input data above and below
        // appear by size only.
        QCOMPARE(RemoteControlEnabledEvent(3, 7, {9, 4}).toString(),
                 u"RemoteControlEnabledEvent[m_allowerUserId=3, m_roomId=7, m_enabledUserIds=[4,9]]"_s);
        QCOMPARE(RemoteUserInputEvent(7, 4, 3, QByteArray(12, 'x')).toString(),
                 u"RemoteUserInputEvent[m_roomId=7, m_masterUserId=4, m_slaveUserId=3, "
                 "m_eventData=QByteArray[size=12]]"_s);
        // Just the beginning is compared, so the test does not depend on how a frame describes
        // itself.
        QVERIFY(OpusFrameEvent(3, 17, HalcorAudioFrame(QByteArray(80, 'x'), 1000, 48000))
                    .toString()
                    .startsWith(u"OpusFrameEvent[m_senderUserId=3, m_ssrc=17, m_audioFrame="_s));
    }

    void refusedRemoteControlTellsTheWrongElement() {
        ArgList args;
        args.appendInt64(3);
        args.appendInt64(7);
        LogCapture log;
        const RemoteControlEnabledEvent event = RemoteControlEnabledEvent::fromArgs(args);
        // The readable room 7 is dropped along with the rest, and the null event gives -1 as its
        // room. The log names index 2, where the list of users is missing.
        QVERIFY(event.isNull() && event.roomId() == -1);
        QCOMPARE(log.take(), QStringList(u"\"Cannot read QList<qint64> by index 2\""_s));
    }

    void framesMayBeEmptyButNotDamaged() {
        // An Int64 followed by bytes fits two messages: the 3 is the sender in VideoFrameEvent and
        // the room in TransmitOpusFrameCommand.
        const auto withBytes = [](const QByteArray& bytes) {
            ArgList args;
            args.appendInt64(3);
            args.appendByteArray(bytes);
            return args;
        };
        const VideoFrameEvent video = VideoFrameEvent::fromArgs(withBytes(QByteArray()));
        QVERIFY(!video.isNull() && video.videoFrame().isNull());
        // Writing the null frame gives back the same empty byte array, so passing the event on
        // does not change it.
        QCOMPARE(video.toArgs().data(), withBytes(QByteArray()).data());
        const TransmitOpusFrameCommand voice = TransmitOpusFrameCommand::fromArgs(withBytes(QByteArray()));
        QVERIFY(!voice.isNull() && voice.audioFrame().isNull());

        LogCapture log;
        QVERIFY(VideoFrameEvent::fromArgs(withBytes("no frame")).isNull());
        // The list said room 3, but a refused command falls back to -1.
        QCOMPARE(TransmitOpusFrameCommand::fromArgs(withBytes("no frame")).roomId(), -1);
        ArgList shortFrame;
        // Ten bytes are too few for an OldHalcorAudioFrame, so this command is refused as well.
        shortFrame.appendByteArray(QByteArray(10, '\1'));
        QVERIFY(TransmitAudioFrameCommand::fromArgs(shortFrame).isNull());
        const QStringList lines = log.take();
        // Three refusals must give exactly three lines, one for each message.
        QCOMPARE(lines.size(), 3);
        QVERIFY(std::ranges::all_of(lines,
                                    [](const QString& line) { return line.startsWith("Wrong args:"_L1); }));
    }
};

REGISTER_TEST(MediaMessagesTest)
#include "MediaMessagesTest.moc"
