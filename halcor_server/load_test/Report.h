#pragma once

#include <QString>

// One line of the table in which the load test tells what it has measured.
void print(const QString& job, const QString& measured, const QString& aim);
