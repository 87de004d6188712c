#pragma once

#include <QHash>
#include <QObject>

class Engine;
class EngineEvent;

// The names of rooms as their viewers see them: a private room bears the other
// member's name. Names are kept once asked for, and kept right.
class RoomsDisplayNamesWatcher : public QObject {
    Q_OBJECT
public:
    // The engine's one watcher.
    static RoomsDisplayNamesWatcher* instance(Engine* engine);

    QString roomDisplayName(qint64 roomId, qint64 userId);

    static QString composeRoomDisplayName(qint64 roomId, qint64 userId, Engine* engine);

Q_SIGNALS:
    void roomDisplayNameChanged(qint64 roomId, qint64 userId);

private:
    explicit RoomsDisplayNamesWatcher(Engine* engine);

    void onEngineEvent(const EngineEvent& event);
    void checkRoomDisplayNameChanged(qint64 roomId);

    Engine* m_engine;
    QHash<qint64, QHash<qint64, QString>> m_namesByRoomAndUserId;
};
