#include <QGuiApplication>
#include <QQmlApplicationEngine>

int main(int argc, char *argv[])
{
    QGuiApplication applicazione(argc, argv);
    QGuiApplication::setApplicationName(QStringLiteral("ZelvoCatalog"));
    QGuiApplication::setApplicationVersion(QStringLiteral(ZELVO_VERSIONE));

    QQmlApplicationEngine motore;
    motore.load(QUrl(QStringLiteral("qrc:/ZelvoCatalog/Finestra.qml")));
    return motore.rootObjects().isEmpty() ? 1 : QGuiApplication::exec();
}
