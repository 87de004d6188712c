#include "Version.h"

#include <QDebug>
#include <QStringList>

#include <array>

using namespace Qt::StringLiterals;

namespace {

bool readNumbers(const QStringList& texts, std::array<int, 4>* numbers) {
    if (texts.size() > qsizetype(numbers->size()))
        return false;
    for (qsizetype i = 0; i < texts.size(); ++i) {
        bool isNumber = false;
        (*numbers)[i] = texts[i].trimmed().toInt(&isNumber);
        if (!isNumber)
            return false;
    }
    return true;
}

} // namespace

Version::Version(int major, int minor, int patch, int build)
    : m_major(major), m_minor(minor), m_patch(patch), m_build(build) {}

Version Version::fromString(const QString& text) {
    std::array<int, 4> numbers{};
    if (readNumbers(text.split(u'.'), &numbers))
        return Version(numbers[0], numbers[1], numbers[2], numbers[3]);

    qCritical() << "Invalid version format:" << text;
    Version version(0, 0, 0, 0);
    version.m_isNull = true;
    return version;
}

QString Version::toMajorMinorPatchString() const {
    return u"%1.%2.%3"_s.arg(m_major).arg(m_minor).arg(m_patch);
}

QString Version::toMajorMinorPatchBuildString() const {
    return QString(toMajorMinorPatchString() + u'.' + QString::number(m_build));
}
