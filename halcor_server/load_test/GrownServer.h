#pragma once

#include <QString>

// Measures how long everybody waits for each other in an organisation of many years.
void measureGrownServer(const QString& serverProgram);
