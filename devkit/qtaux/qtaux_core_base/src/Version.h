#pragma once

#include <QString>

class Version {
public:
    Version(int major, int minor, int patch, int build);

    // Reads one to four numbers between dots, the missing ones as 0. Logs any other text and gives null.
    static Version fromString(const QString& text);

    bool isNull() const { return m_isNull; }
    int majorVersion() const { return m_major; }

    QString toMajorMinorPatchString() const;
    QString toMajorMinorPatchBuildString() const;

private:
    bool m_isNull = false;
    int m_major;
    int m_minor;
    int m_patch;
    int m_build;
};
