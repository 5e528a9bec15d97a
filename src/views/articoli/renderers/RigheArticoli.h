#pragma once

#include "control/articoli/ElencoArticoli.h"

#include <QQmlEngine>

/// The tiles of the catalogue's grid. A tile is read, and its captions made, when it comes into view.
class RigheArticoli : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of the catalogue's screen")
    Q_PROPERTY(int numero READ getNumero NOTIFY sostituite)
    /// Goes up whenever the tiles in sight have to ask again.
    Q_PROPERTY(int versione MEMBER m_versione NOTIFY cambiate)

public:
    RigheArticoli();

    void setElenco(ElencoArticoliPtr elenco);
    void aggiorna();

    int getNumero() const { return m_elenco->size(); }
    /// None outside the list.
    std::shared_ptr<ImageDescriptor> at(int riga) const { return m_elenco->at(riga); }
    /// All that a tile shows. One that is outside the list, or can't be read, comes blank like a separator.
    Q_INVOKABLE QVariantMap getTessera(int riga) const;
    /// The dot for a colour of the availability.
    static QString getIconaPallino(const QString &colore);

Q_SIGNALS:
    void sostituite();
    void cambiate();

private:
    ElencoArticoliPtr m_elenco = ElencoArticoli::getVuoto();
    int m_versione = 0;
};
