#pragma once

#include <QString>

#include <stdexcept>

// The one exception of the system: what the database could not do, and where in the code that was noticed.
class DataLayerException : public std::runtime_error {
public:
    // The location is a function's signature, ":" and a number. That is a fixed mark, not the line: it stays
    // the same when the code moves.
    DataLayerException(const QString& location, const QString& message);

    QString toString() const;

private:
    QString m_location;
};
