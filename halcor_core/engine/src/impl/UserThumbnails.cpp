/*
 * Answers requests for thumbnails from a hash, or else queues them and makes one at a time. The
 * picture is read on the caller's thread and turned into a thumbnail on the pool. The result
 * returns by a queued call to this object's thread, where the hash, the queue and the flag are
 * used without a lock.
 */
#include "UserThumbnails.h"

#include "ExecutionMonitor.h"
#include "Thumbnail.h"

namespace engine_impl {

void UserThumbnails::find(qint64 userId, const Receive& receive) {
    const Order order{userId, receive};
    if (serveIfKnown(order))
        return;
    m_orders.enqueue(order);
    serveOrders();
}

void UserThumbnails::forget(qint64 userId) {
    m_thumbnailsByUserId.remove(userId);
    // A thumbnail in the making still reaches its asker, but onMade() then finds another id and
    // doesn't keep it.
    if (m_userIdToKeepFor == userId)
        m_userIdToKeepFor = -1;
}

void UserThumbnails::serveOrders() {
    while (!m_isMaking && !m_orders.isEmpty()) {
        const Order order = m_orders.dequeue();
        // Looked up again, as an earlier order may have filled the hash: two quick requests for
        // user 5 make one thumbnail.
        if (!serveIfKnown(order))
            make(order);
    }
}

bool UserThumbnails::serveIfKnown(const Order& order) const {
    const auto thumbnail = m_thumbnailsByUserId.constFind(order.userId);
    if (thumbnail == m_thumbnailsByUserId.cend())
        return false;
    order.receive(QByteArray(*thumbnail)); // the receiver may make it forgotten
    return true;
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
                // Cleared before the receiver runs, so that a find() from there can start the next
                // order.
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
