#pragma once

#include <QStringList>

#include <functional>

class QAbstractItemModel;
class QObject;
class QQuickItem;

/// While it lives, every warning of a page or of the QML engine is a failure.
class AvvisiProva
{
public:
    /// Without a function the test that is running fails.
    explicit AvvisiProva(std::function<void(const QString &avviso)> fallisci = {});
    ~AvvisiProva();
    Q_DISABLE_COPY_MOVE(AvvisiProva)
};

/// What must hold for everything that is shown.
class PagineProva
{
public:
    /// The visible item of that name that lies on top, or none.
    static QQuickItem *cerca(QQuickItem *radice, const QString &nome);
    /// The item and all that is visible in it.
    static QList<QQuickItem *> getVisibili(QQuickItem *radice);
    /// The buttons and fields for which a screen reader would find no name.
    static QStringList getSenzaNome(QQuickItem *radice);

    /// From now on a model that breaks the rules of models ends the program.
    static void sorveglia(QAbstractItemModel *modello);
    /// The same for every model that a screen or a popup has as a property.
    static void sorvegliaModelli(QObject *vista);

    /// Animations run so many times as fast.
    static void accelera(double volte);
    /// As good as not at all: what has to fade in stays unseen.
    static void ferma() { accelera(0.0001); }
    /// Whether anything moves in the window of this item, but for the rings that turn as long as somebody waits.
    static bool isInMovimento(const QQuickItem *radice);
};
