#include "SmtpClientError.h"

using namespace Qt::StringLiterals;

QString SmtpClientError::description() const {
    switch (m_value) {
    case NoError:
        return QString();
    case ConnectionError:
        return u"Connection to SMTP server failed"_s;
    case AuthError:
        return u"Authentication to SMTP server failed"_s;
    case SmtpServerError:
        return u"SMTP server internal error occurred"_s;
    case InconsistentStateError:
        return u"Inconsistent state error"_s;
    }
    return u"Unhandled case: %1"_s.arg(m_value);
}
