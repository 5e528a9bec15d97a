// The least that a window with our controls costs: misura_avvio_home measures our start beside it.
#include <QGuiApplication>
#include <QQmlApplicationEngine>
#include <QQuickWindow>

#include <cstdio>

int main(int argc, char **argv)
{
    const QGuiApplication applicazione(argc, argv);
    QQmlApplicationEngine motore;
    motore.loadData("import QtQuick\n"
                    "import QtQuick.Controls.Basic\n"
                    "ApplicationWindow { width: Math.min(Screen.width, 1280); height: 800; visible: true }");
    const auto *finestra = qobject_cast<QQuickWindow *>(motore.rootObjects().value(0));
    if (!finestra)
        return 1;
    QObject::connect(
        finestra, &QQuickWindow::frameSwapped, qApp,
        [] {
            std::puts("0");
            std::fflush(stdout);
        },
        Qt::DirectConnection);
    return QGuiApplication::exec();
}
