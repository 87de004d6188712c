#pragma once

#include <QHash>
#include <QObject>
#include <QQueue>
#include <QThreadPool>

#include <functional>

namespace engine_impl {

// Keeps the thumbnails that were asked for once. They are made on another thread, one after the
// other: a picture can take a hundred megabytes while it is decoded.
class UserThumbnails : public QObject {
public:
    using Receive = std::function<void(const QByteArray& thumbnail)>;

    // The function reads a user's picture, or nothing when there is none.
    explicit UserThumbnails(std::function<QByteArray(qint64 userId)> readPicture)
        : m_readPicture(std::move(readPicture)) {}

    // What is known comes at once. The others come in the order of the questions: nobody gets an older
    // thumbnail after a newer one.
    void find(qint64 userId, const Receive& receive);
    // To be called when the picture changes. Who has asked before may still get the old thumbnail.
    void forget(qint64 userId);

private:
    struct Order {
        qint64 userId;
        Receive receive;
    };

    void serveOrders();
    bool serveIfKnown(const Order& order) const;
    void make(const Order& order);
    void onMade(const Order& order, const QByteArray& thumbnail);

    std::function<QByteArray(qint64 userId)> m_readPicture;
    QHash<qint64, QByteArray> m_thumbnailsByUserId; // an empty one for no picture, or none that can be read
    QQueue<Order> m_orders;
    bool m_isMaking = false;
    qint64 m_userIdToKeepFor = -1; // of the thumbnail in the making, until its picture changes
    QThreadPool m_threadPool;      // waits for its work before the rest of this goes
};

} // namespace engine_impl
