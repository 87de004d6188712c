/*
 * Opens a transaction before the first write of an event loop turn and commits it from a timer
 * once the turn is over. SQLite can roll back by itself, so m_isOpen may be out of date, and the
 * methods compare it with the database through noticeRollback before they rely on it.
 */
#include "TransactionAutomator.h"

#include "DataLayerException.h"
#include "SQLiteDatabase.h"

#include <QDebug>
#include <QScopedValueRollback>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace storage_impl {

TransactionAutomator::TransactionAutomator(SQLiteDatabase* database) : m_database(database) {
    m_commitTimer.setSingleShot(true);
    QObject::connect(&m_commitTimer, &QTimer::timeout, &m_commitTimer, [this] { commitTransaction(); });
}

TransactionAutomator::~TransactionAutomator() {
    // An exception must not leave a destructor, as that would end the program.
    try {
        commitTransaction();
    } catch (const DataLayerException& exception) {
        qCritical() << exception.toString();
    }
}

void TransactionAutomator::ensureTransaction() {
    noticeRollback();
    if (m_isOpen)
        return;
    // Somebody in between may have caught the failure.
    if (m_isStoringTogether)
        throw DataLayerException(u"void TransactionAutomator::ensureTransaction():1"_s,
                                 u"The first of these changes are lost"_s);
    m_database->exec(u"BEGIN TRANSACTION"_s);
    m_isOpen = true;
    // Fires as soon as control is back in the event loop.
    m_commitTimer.start(0ms);
}

void TransactionAutomator::forceCommitTransaction() {
    m_commitTimer.stop();
    commitTransaction();
}

int TransactionAutomator::lostTransactionCount() {
    noticeRollback();
    return m_lostTransactionCount;
}

bool TransactionAutomator::commitWhileInDoubt() {
    noticeRollback();
    if (m_isStoringTogether || !m_doubt || !m_doubt->earlyCommits.take())
        return false;
    forceCommitTransaction();
    return true;
}

void TransactionAutomator::storeTogether(const std::function<void()>& change) {
    // A nested call joins the outer group, which alone commits or takes back.
    if (m_isStoringTogether)
        return change();
    ensureTransaction();
    // Set only after ensureTransaction, which throws if this is set and no transaction is open.
    const QScopedValueRollback together(m_isStoringTogether, true);
    m_database->exec(u"SAVEPOINT TOGETHER"_s);
    try {
        change();
        ensureTransaction();      // throws when somebody within has caught a loss
        forceCommitTransaction(); // ends the savepoint, too
    } catch (...) {
        noticeRollback();
        if (m_isOpen) { // SQLite has taken back no more than the statement that failed.
            // Only the group is undone. Earlier writes of this turn stay in the transaction, which
            // the timer commits.
            m_database->exec(u"ROLLBACK TO TOGETHER; RELEASE TOGETHER"_s);
            onChangesLost();
        }
        throw;
    }
}

void TransactionAutomator::commitTransaction() {
    noticeRollback();
    if (!m_isOpen)
        return;
    try {
        m_database->exec(u"COMMIT"_s);
        m_isOpen = false;
        // Doubt ends with a successful commit, not by time alone.
        if (m_doubt && m_doubt->end.hasExpired())
            m_doubt.reset();
    } catch (const DataLayerException&) {
        m_doubt.emplace();
        noticeRollback();
        if (m_isOpen) // SQLite still has everything, so a later attempt may succeed.
            m_commitTimer.start(1s);
        throw;
    }
}

void TransactionAutomator::noticeRollback() {
    if (!m_isOpen || m_database->isInTransaction())
        return;
    m_isOpen = false;
    onChangesLost();
}

void TransactionAutomator::onChangesLost() {
    ++m_lostTransactionCount;
    m_doubt.emplace();
    qCritical() << "The database has rolled back the latest changes.";
}

} // namespace storage_impl
