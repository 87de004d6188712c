/*
 * Holds one answer and keeps it current: by default each engine event decides it anew, and
 * changed() goes out only when it differs.
 */
#include "PermissionWatcher.h"

PermissionWatcher::PermissionWatcher(qint64 userId, Engine* engine, QObject* parent)
    : QObject(parent), m_requester(userId, engine) {
    connect(engine, &Engine::engineEvent, this, &PermissionWatcher::onEngineEvent);
}

void PermissionWatcher::refresh() {
    const Permission permission = determinePermission();
    if (permission == m_permission)
        return;
    // Stored first, so that slots reading permission() get the new answer.
    m_permission = permission;
    Q_EMIT changed();
}

Permission PermissionWatcher::determinePermission() const {
    qCritical() << "Implement me in subclass";
    return Permission::denied();
}

void PermissionWatcher::onEngineEvent(const EngineEvent&) {
    refresh();
}
