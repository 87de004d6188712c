#pragma once

#include <QtGlobal>

// Sends so many bytes through a bare TLS connection on this machine, where nobody looks at them; gives the
// bytes a second.
double measureTlsCopy(qint64 size);
