#pragma once

#include "views/common/CatalogoView.h"
#include "views/ponte/PonteGUISchermi.h"

/// What both homes share: the buttons of the header, the way into the catalogue, the checks of the first home of a run
/// and the login that an account may demand.
class HomeView : public common::CatalogoView, public PonteGUISchermi::ApreOrdine
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QString titolo MEMBER m_titolo NOTIFY aggiornata)
    Q_PROPERTY(bool isInfoVisibile MEMBER m_isInfoVisibile NOTIFY aggiornata)
    Q_PROPERTY(bool isProduttoreVisibile MEMBER m_isProduttoreVisibile NOTIFY aggiornata)
    Q_PROPERTY(QUrl figuraProduttore MEMBER m_figuraProduttore NOTIFY aggiornata) ///< the company's own, or empty

public:
    CHIAVE_COME(GO_INFO, "goInfo");
    CHIAVE_COME(GO_INFO_CLIENTE, "goInfoCliente");
    CHIAVE_COME(GO_CLIENTE, "goCliente"); ///< the user's own profile
    CHIAVE_COME(GO_ZELVO, "goZelvo");
    CHIAVE_COME(GO_ARTICOLI, "goArticoli");
    CHIAVE_COME(GO_CATEGORIE_GRAFICHE, "goCategorieGrafiche");
    CHIAVE_COME(GO_SELEZIONE_AZIENDA, "goSelezioneAzienda");
    CHIAVE_COME(GO_ORDINE, "goOrdine");
    CHIAVE_COME(GO_ORDINI, "goOrdini");
    CHIAVE_COME(GO_LOGIN, "goLogin");
    CHIAVE_COME(GO_INVIO, "goInvio");
    CHIAVE_COME(GO_INVIO2, "goInvio2");
    CHIAVE_COME(GO_SYNC, "goSync");
    CHIAVE_COME(GO_IMPOSTAZIONI, "goImpostazioni");

    void inizializza() override { aggiorna(); }
    /// What covered the home may have changed what it shows.
    void mostrata() override;
    void transizioneCompletata() override;
    /// The window shows the home for the first time.
    Q_INVOKABLE void disegnata();
    void apriOrdine() override { dispatchEvent(GO_ORDINE); }

    /// A tile was tapped. Whoever is quicker than the welcome gets it first: it may have something to ask him.
    Q_INVOKABLE void apri(const QString &evento);
    Q_INVOKABLE void apriInfo();
    Q_INVOKABLE void apriProduttore() { apri(GO_ZELVO); }

    /// The screen of sending that the settings choose.
    static QString getEventoInvio();

Q_SIGNALS:
    void aggiornata();

protected:
    /// Reads what the home shows.
    virtual void aggiorna();
    /// Leads to what a tile stands for.
    virtual void porta(const QString &evento);

private:
    /// The catalogue, by whatever comes first: a question about the last draft, the choice of the company, the picture
    /// categories.
    void apriCatalogo();
    /// What follows when the user sees the home: it reads the database and may ask him things.
    void accogli();

    bool m_isMostrata = false;
    bool m_isEntrata = false;
    bool m_isDisegnata = false;
    bool m_isAccolto = false;
    QString m_titolo;
    bool m_isInfoVisibile = true;
    bool m_isProduttoreVisibile = true;
    QUrl m_figuraProduttore;
};
