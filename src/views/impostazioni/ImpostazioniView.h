#pragma once

#include "views/common/CatalogoView.h"

#include <QSizeF>
#include <QVariantList>

/// The way into all settings: a large tile for each screen that the mode and the company allow. ImpostazioniPage.qml
/// shows it.
class ImpostazioniView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    /// Values with nome, testo, icona and isAttivo.
    Q_PROPERTY(QVariantList riquadri READ getRiquadri NOTIFY riquadriChanged)
    Q_PROPERTY(int stileRiquadri READ getStileRiquadri CONSTANT)

    // The page says how large it is and learns the measures of what lies on it.
    Q_PROPERTY(QSizeF area MEMBER m_area NOTIFY misureChanged)
    Q_PROPERTY(int colonne READ getColonne NOTIFY misureChanged)
    Q_PROPERTY(int spazio READ getSpazio NOTIFY misureChanged)
    Q_PROPERTY(int lato READ getLato NOTIFY misureChanged)

public:
    CHIAVE_COME(GO_GENERALI, "goImpostazioniGenerali");
    CHIAVE_COME(GO_SCHERMO, "goImpostazioniSchermo");
    CHIAVE_COME(GO_ARTICOLI, "goImpostazioniArticoli");
    CHIAVE_COME(GO_IMMAGINE, "goImpostazioniImmagine"); ///< it has no tile while no viewer reads those settings
    CHIAVE_COME(GO_AGENTE, "goImpostazioniAgente");
    CHIAVE_COME(GO_INVIO, "goImpostazioniInvio");
    CHIAVE_COME(GO_RIPRISTINO, "goImpostazioniRipristino");
    CHIAVE_COME(GO_NOTIFICHE, "goImpostazioniNotifiche");
    CHIAVE_COME(GO_BACKUP, "goImpostazioniBackup");
    CHIAVE_COME(GO_LINGUA, "goImpostazioniLingua");

    void inizializza() override { mostrata(); }
    /// The language may have changed meanwhile, and a restore may have brought other settings.
    void mostrata() override;

    QVariantList getRiquadri() const { return m_riquadri; }
    int getStileRiquadri() const;
    int getColonne() const;
    int getSpazio() const { return int(m_area.width()) / 100; }
    int getLato() const;

    /// The tile of that name was tapped.
    Q_INVOKABLE void apri(const QString &nome);

Q_SIGNALS:
    void riquadriChanged();
    void misureChanged();

private:
    QVariantList m_riquadri;
    QSizeF m_area{0, 0};
};
