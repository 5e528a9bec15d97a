#pragma once

#include "views/common/CatalogoView.h"
#include "views/home/HelperButtons.h"

#include <QVariantList>

/// The way into all settings: a large tile for each screen that the mode and the company allow. ImpostazioniPage.qml
/// shows it.
class ImpostazioniView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QVariantList riquadri MEMBER m_riquadri NOTIFY riquadriChanged) ///< RiquadroHome values
    Q_PROPERTY(int stileRiquadri READ getStileRiquadri NOTIFY riquadriChanged)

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
    /// The language or the tiles' shape may have changed meanwhile, and a restore may have brought other settings.
    void mostrata() override;

    static int getStileRiquadri() { return HelperButtons::getStile(); }
    /// The tile of that name was tapped.
    Q_INVOKABLE void apri(const QString &nome);

Q_SIGNALS:
    void riquadriChanged();

private:
    QVariantList m_riquadri;
};
