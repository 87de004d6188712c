#pragma once

#include "Permission.h"
#include "Requester.h"

class EngineEvent;

// Knows whether a user may do one thing, and says when that changes. The answer is there
// as soon as a watcher is built. A single question is cheaper asked of the rule itself.
class PermissionWatcher : public QObject {
    Q_OBJECT

public:
    PermissionWatcher(qint64 userId, Engine* engine, QObject* parent);

    const Permission& permission() const { return m_permission; }
    void refresh();

    virtual PermissionWatcher* clone(QObject* parent) const = 0;
    virtual Permission determinePermission() const;
    virtual void onEngineEvent(const EngineEvent& event);

Q_SIGNALS:
    void changed();

protected:
    const Requester m_requester;

private:
    Permission m_permission = Permission::denied();
};
