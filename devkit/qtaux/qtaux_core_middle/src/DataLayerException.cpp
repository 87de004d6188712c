/*
 * Keeps the message as UTF-8 in std::runtime_error, so toString() must decode what() as UTF-8
 * again.
 */
#include "DataLayerException.h"

using namespace Qt::StringLiterals;

DataLayerException::DataLayerException(const QString& location, const QString& message)
    : std::runtime_error(message.toStdString()), m_location(location) {}

QString DataLayerException::toString() const {
    return "DataLayerException at "_L1 + m_location + " - "_L1 + QString::fromUtf8(what());
}
