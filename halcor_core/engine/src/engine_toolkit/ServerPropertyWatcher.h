/*
 * Declares a filter that saves its users from examining every engine event themselves.
 */
#pragma once

#include "ServerPropertyEngineEvents.h"

#include <QObject>

class Engine;

// Tells of the changes of one server-wide setting.
class ServerPropertyWatcher : public QObject {
    Q_OBJECT
public:
    ServerPropertyWatcher(const ServerPropertyType& serverPropertyType, Engine* engine, QObject* parent);

Q_SIGNALS:
    void serverPropertyChanged(const ServerPropertyChangedEngineEvent& event);

private:
    void onEngineEvent(const EngineEvent& event);

    // Fixed at construction; following another property takes another watcher.
    const ServerPropertyType m_serverPropertyType;
};
