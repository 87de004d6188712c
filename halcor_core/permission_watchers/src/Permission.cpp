/*
 * Turns a decision into one sentence, with the reason of a denial if there is one.
 */
#include "Permission.h"

using namespace Qt::StringLiterals;

QString Permission::displayText() const {
    if (m_isGranted)
        return u"Permission granted."_s;
    if (m_denialReason.isEmpty())
        return u"Permission denied."_s;
    const QString text = "Permission denied: "_L1 + m_denialReason;
    // A reason may come with or without its full stop; the text ends with one.
    return text.endsWith('.'_L1) ? text : text + '.'_L1;
}
