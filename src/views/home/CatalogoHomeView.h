#pragma once

#include "views/home/HomeView.h"

#include <QVariantList>

/// The home of agents and owners: a grid of large tiles, one for each thing that the settings allow.
/// CatalogoHomePage.qml shows it.
class CatalogoHomeView : public HomeView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QVariantList riquadri MEMBER m_riquadri NOTIFY aggiornata)
    Q_PROPERTY(int stileRiquadri MEMBER m_stileRiquadri NOTIFY aggiornata)
    Q_PROPERTY(bool isDemoVisibile MEMBER m_isDemoVisibile NOTIFY aggiornata)
    Q_PROPERTY(bool isAnimata MEMBER m_isAnimata NOTIFY aggiornata) ///< the tiles come in one after the other

public:
    CHIAVE_COME(GO_CLIENTI, "goClienti");
    CHIAVE_COME(GO_DASHBOARD, "goDashboard");
    CHIAVE_COME(GO_RICHIEDI_DEMO, "goRichiediDemo");
    CHIAVE_COME(GO_PROVVIGIONI, "goProvvigioni");
    CHIAVE_COME(GO_TEMI, "goTemi");
    CHIAVE_COME(GO_RAPPORTI, "goRapporti");
    CHIAVE_COME(GO_MAPPA_SELEZIONA, "goMappaSeleziona");
    CHIAVE_COME(GO_MAPPA_CLIENTI, "goMappaClienti");
    CHIAVE_COME(GO_TENTATA_VENDITA, "goTentataVendita");
    CHIAVE_COME(GO_VISITE, "goVisite");
    CHIAVE_COME(GO_PICKING, "goPicking");

    /// The tiles still have to make their entrance, once a run.
    static inline bool showAnimation = true;

    void transizioneCompletata() override;

    Q_INVOKABLE void richiediDemo() { apri(GO_RICHIEDI_DEMO); }

Q_SIGNALS:
    void entrata(); ///< the tiles may come in

protected:
    void aggiorna() override;
    void porta(const QString &evento) override;

private:
    void apriDashboard();

    QVariantList m_riquadri;
    int m_stileRiquadri = 0;
    bool m_isDemoVisibile = false;
    bool m_isAnimata = false;
};
