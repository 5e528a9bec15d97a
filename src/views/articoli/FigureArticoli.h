#pragma once

#include "themes/PerPagine.h"

#include <QHash>
#include <QTimer>
#include <QUrl>

/// How pages get the company's pictures, and hear that more have come. ImmagineArticolo.qml shows one.
class FigureArticoli : public QObject, public PerPagine<FigureArticoli>
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(int arrivi MEMBER m_arrivi NOTIFY arrivate)

public:
    static FigureArticoli &getInstance();
    /// Lets the engine's pages read pictures on threads of their own.
    static void installa(QQmlEngine &motore);

    /// What an Image loads for an address of GestoreImmaginiArticoli. It changes when the file does, and after a
    /// remote picture has failed to come.
    Q_INVOKABLE QUrl getSorgente(const QString &indirizzo, bool isRiempi) const;
    /// Pages ask for their addresses again after that many milliseconds, or before. From any thread.
    void annunciaEntro(int attesa);
    /// A remote picture hasn't come. From any thread.
    void segnaMancata(const QString &indirizzo, bool isDaRichiedere);

Q_SIGNALS:
    /// Pictures were written: who shows some asks for their addresses again. Many in a row are told once.
    void arrivate();

private:
    FigureArticoli();

    QTimer m_raccolta;
    int m_arrivi = 0;
    /// How often each remote picture has failed. That is its version: pages remember a failure as they do a picture.
    QHash<QString, int> m_mancate;
};
