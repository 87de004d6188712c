#include "UserThumbnails.h"

#include "ExecutionMonitor.h"
#include "Thumbnail.h"

namespace engine_impl {

void UserThumbnails::find(qint64 userId, const Receive& receive) {
    m_orders.enqueue({userId, receive});
    serveOrders();
}

void UserThumbnails::forget(qint64 userId) {
    m_thumbnailsByUserId.remove(userId);
    if (m_userIdToKeepFor == userId)
        m_userIdToKeepFor = -1;
}

void UserThumbnails::serveOrders() {
    while (!m_isMaking && !m_orders.isEmpty()) {
        const Order order = m_orders.dequeue();
        if (m_thumbnailsByUserId.contains(order.userId))
            order.receive(m_thumbnailsByUserId.value(order.userId));
        else
            make(order);
    }
}

void UserThumbnails::make(const Order& order) {
    QByteArray imageData;
    if (ExecutionMonitor::execute([&] { imageData = m_readPicture(order.userId); }) != 0) {
        order.receive(QByteArray()); // the next request tries again
        return;
    }
    m_userIdToKeepFor = order.userId;
    if (imageData.isEmpty()) {
        onMade(order, QByteArray());
        return;
    }
    m_isMaking = true;
    m_threadPool.start([this, order, imageData] {
        QByteArray thumbnail;
        ExecutionMonitor::execute([&] { thumbnail = makeThumbnail(imageData); });
        QMetaObject::invokeMethod(
            this,
            [this, order, thumbnail] {
                m_isMaking = false;
                onMade(order, thumbnail);
                serveOrders();
            },
            Qt::QueuedConnection);
    });
}

void UserThumbnails::onMade(const Order& order, const QByteArray& thumbnail) {
    if (m_userIdToKeepFor == order.userId)
        m_thumbnailsByUserId.insert(order.userId, thumbnail);
    order.receive(thumbnail);
}

} // namespace engine_impl
