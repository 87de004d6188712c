/*
 * Takes a program for a client when its application object is a QGuiApplication or derives from
 * it.
 */
#include "Engine.h"

#include <QCoreApplication>

bool Engine::isClientSide() {
    const QCoreApplication* application = QCoreApplication::instance();
    // Asking by class name needs no link to Qt Gui. Without an application object the answer is
    // false, which counts as the server side.
    return application && application->inherits("QGuiApplication");
}
