#pragma once

#include "common/preferenze/PreferenzeStatiche.h"
#include "views/Lavoro.h"
#include "views/common/CatalogoView.h"
#include "views/prodotto/CondizioniArticolo.h"
#include "views/prodotto/Digitazione.h"
#include "views/prodotto/RigheUnita.h"
#include "views/prodotto/SceltaVariante.h"

/// Orders one article: the quantities of its units and the terms of their lines. Every way out writes them into the
/// open order. OrdinaArticoloPage.qml shows it.
class OrdinaArticoloView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(RigheUnita *righe READ getRighe CONSTANT)
    Q_PROPERTY(CondizioniArticolo *condizioni READ getCondizioni CONSTANT)
    Q_PROPERTY(SceltaVariante *varianti READ getVarianti CONSTANT)
    Q_PROPERTY(QString immagine MEMBER m_immagine CONSTANT)
    Q_PROPERTY(QString codice MEMBER m_codice CONSTANT)
    Q_PROPERTY(QString descrizione MEMBER m_descrizione CONSTANT)
    Q_PROPERTY(bool conDettagli MEMBER m_conDettagli CONSTANT)
    Q_PROPERTY(QString dettagli MEMBER m_dettagli CONSTANT)
    Q_PROPERTY(int altezzaDettagli READ getAltezzaDettagli CONSTANT)
    Q_PROPERTY(bool conDisponibilita MEMBER m_conDisponibilita CONSTANT)
    Q_PROPERTY(QString disponibilita MEMBER m_disponibilita NOTIFY disponibilitaChanged)
    Q_PROPERTY(bool conVerifica MEMBER m_conVerifica CONSTANT) ///< the company can be asked for its stock
    Q_PROPERTY(Lavoro *verifica READ getVerifica CONSTANT)
    Q_PROPERTY(bool conScheda MEMBER m_conScheda CONSTANT)
    Q_PROPERTY(Lavoro *invio READ getInvio CONSTANT)
    Q_PROPERTY(bool conDoublePlus MEMBER m_conDoublePlus CONSTANT)
    Q_PROPERTY(bool conOmaggio MEMBER m_conOmaggio CONSTANT)

public:
    OrdinaArticoloView();

    void inizializza() override;
    void goBack() override { salva(); }

    RigheUnita *getRighe() { return &m_righe; }
    CondizioniArticolo *getCondizioni() { return &m_condizioni; }
    SceltaVariante *getVarianti() { return &m_varianti; }
    Lavoro *getVerifica() { return &m_verifica; }
    Lavoro *getInvio() { return &m_invio; }
    int getAltezzaDettagli() const { return int(PreferenzeStatiche::altezzaDettaglioOrdinaArticolo); }

    /// The user has finished typing.
    Q_INVOKABLE void applicaDigitato() { m_digitazione.applica(); }
    /// By Enter, which leads from a row to the next size's quantity: never to free goods, a discount or the
    /// price. After the last one, and where a text is refused, it stays. Row -1 lies before the first.
    Q_INVOKABLE void prosegui(int riga);
    Q_INVOKABLE void omaggio();
    Q_INVOKABLE void aggiornaDisponibilita();
    /// Mails the article's sheet to the order's customer.
    Q_INVOKABLE void inviaScheda();
    /// Checks the packs, writes the lines and leaves.
    Q_INVOKABLE void salva();

Q_SIGNALS:
    void disponibilitaChanged();
    /// A new row has come, after the others.
    void rigaAggiunta();
    /// The quantity of a row is to be typed now.
    void raggiunta(int riga);

private:
    void descriviArticolo();
    /// Shows what order entry adds, which answers the unit when it is a new one.
    void aggiungiUnita(const std::function<std::shared_ptr<ArticoloOrdinabile>()> &aggiunta);
    void inserisciRighe(bool isArrotonda);

    std::shared_ptr<ImageDescriptor> m_imgDesc;
    Digitazione m_digitazione;
    RigheUnita m_righe{m_digitazione};
    CondizioniArticolo m_condizioni{m_digitazione};
    SceltaVariante m_varianti;
    Lavoro m_verifica;
    Lavoro m_invio;
    QString m_immagine;
    QString m_codice;
    QString m_descrizione;
    QString m_dettagli;
    QString m_disponibilita;
    bool m_conDettagli = false;
    bool m_conDisponibilita = false;
    bool m_conVerifica = false;
    bool m_conScheda = false;
    bool m_conDoublePlus = false;
    bool m_conOmaggio = false;
    bool m_isUscita = false;
};
