#include "HalcorServerIdleDetector.h"

#include "TcpConnectionPool.h"

#include <QCoreApplication>
#include <QDebug>

HalcorServerIdleDetector::HalcorServerIdleDetector(int idleTimeoutInSec, TcpConnectionPool* pool,
                                                   QObject* parent)
    : QObject(parent), m_pool(pool), m_idleTimeoutInSec(idleTimeoutInSec) {
    connect(pool, &TcpConnectionPool::connectionCreated, this, &HalcorServerIdleDetector::checkConnections);
    connect(pool, &TcpConnectionPool::connectionDestroyed, this, &HalcorServerIdleDetector::checkConnections);
    m_timer.setSingleShot(true);
    m_timer.setInterval(qint64(idleTimeoutInSec) * 1000);
    connect(&m_timer, &GreenTimer::timeout, this, &HalcorServerIdleDetector::onIdleTimeout);
    checkConnections();
}

void HalcorServerIdleDetector::checkConnections() {
    const bool isIdle = m_pool->connectionCount() == 0;
    if (isIdle == m_timer.isActive())
        return;
    if (isIdle) {
        m_timer.start();
        qDebug() << "Idle timeout is set to" << m_idleTimeoutInSec << "seconds.";
    } else {
        m_timer.stop();
        qDebug() << "Idle timeout canceled by incoming connection.";
    }
}

void HalcorServerIdleDetector::onIdleTimeout() {
    qInfo() << "Quit by idle timeout";
    QCoreApplication::quit();
}
