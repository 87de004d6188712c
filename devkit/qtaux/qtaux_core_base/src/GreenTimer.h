#pragma once

#include <QObject>

namespace green_timer_impl {
class GreenTimerContext;
}

// A timer that costs next to nothing: all of a thread share one Qt timer of 50 ms, which is also their
// precision. It belongs to the thread that starts it and must be stopped and destroyed there.
class GreenTimer : public QObject {
    Q_OBJECT

public:
    explicit GreenTimer(QObject* parent = nullptr);
    ~GreenTimer() override;

    // Both count from the next start or timeout on.
    void setInterval(qint64 millis) { m_interval = millis; }
    void setSingleShot(bool isSingleShot) { m_isSingleShot = isSingleShot; }

    void start();
    void start(qint64 millis);
    void stop();
    bool isActive() const;

    // Calls the function once, unless the receiver is destroyed before.
    template <class Receiver, class Owner>
    static void singleShot(int millis, Receiver* receiver, void (Owner::*function)()) {
        auto* timer = new GreenTimer(receiver);
        connect(timer, &GreenTimer::timeout, timer, &QObject::deleteLater); // also when the function throws
        connect(timer, &GreenTimer::timeout, receiver, function);
        timer->setSingleShot(true);
        timer->start(millis);
    }

Q_SIGNALS:
    void timeout();

private:
    friend class green_timer_impl::GreenTimerContext;
    void onKickByMasterTimer();

    qint64 m_interval = 0;
    bool m_isSingleShot = false;
};
