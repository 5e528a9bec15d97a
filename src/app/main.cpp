#include "views/Motore.h"

#include <QGuiApplication>

int main(int argc, char *argv[])
{
    QGuiApplication applicazione(argc, argv);
    QGuiApplication::setApplicationName(QStringLiteral("ZelvoCatalog"));
    QGuiApplication::setApplicationVersion(QStringLiteral(ZELVO_VERSIONE));

    Motore motore;
    motore.load(QUrl(QStringLiteral("qrc:/Zelvo/Finestra.qml")));
    return motore.rootObjects().isEmpty() ? 1 : QGuiApplication::exec();
}
