#pragma once

#include "views/Lavoro.h"
#include "views/common/CatalogoView.h"
#include "views/modulo/Modulo.h"

class Soggetto;

/// The record of one customer: an agent's customer, the own profile of a customer, or the form with which one
/// registers. ClientePage.qml shows it. Nothing is stored before it is saved.
class ClienteView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QString titolo READ getTitolo NOTIFY azioniChanged)
    Q_PROPERTY(Modulo *scheda READ getScheda CONSTANT)
    Q_PROPERTY(Modulo *visite READ getVisite CONSTANT) ///< none while the visit round is off
    Q_PROPERTY(QVariantList azioni MEMBER m_azioni NOTIFY azioniChanged) ///< AzioneCliente values
    Q_PROPERTY(Lavoro *registrazione READ getRegistrazione CONSTANT)
    Q_PROPERTY(Lavoro *lavoro READ getLavoro CONSTANT) ///< the sheet on its way, or an import

public:
    CHIAVE_COME(GO_ORDINE, "goOrdine");
    CHIAVE_COME(GO_ESTRATTI_CONTO, "goEstrattiConto");
    CHIAVE_COME(GO_STATISTICHE, "goStatistiche");
    CHIAVE_COME(GO_SEDI_AGGIUNTIVE, "goSediAggiuntive");
    CHIAVE_COME(GO_ALLEGATI, "goAllegati");

    void inizializza() override;
    void mostrata() override;
    void goBack() override;

    QString getTitolo() const;
    Modulo *getScheda() const { return m_scheda.get(); }
    Modulo *getVisite() const { return m_visite.get(); }
    Lavoro *getLavoro() { return &m_lavoro; }
    Lavoro *getRegistrazione() { return &m_registrazione; }

    Q_INVOKABLE void salva();
    /// A button of the record, by its name.
    Q_INVOKABLE void agisci(const QString &nome);

Q_SIGNALS:
    void azioniChanged();

private:
    std::shared_ptr<Soggetto> trovaCliente();
    std::shared_ptr<Soggetto> rileggiCliente() const;
    void creaScheda();
    void leggi();
    void avvisa() const;
    void scrivi(Soggetto &cliente) const;
    std::shared_ptr<Soggetto> getModificato() const;
    void conserva();
    void registra(const std::shared_ptr<Soggetto> &cliente);

    // What the buttons do, in ClienteViewAzioni.cpp
    void nuovoOrdine();
    void creaOrdine(const QString &tipoDocumento);
    void scegliRapporto();
    void importaWeb(const QString &identificativo);
    void inviaScheda(const QString &altroDestinatario);
    void apriSconti();
    /// Asks for a line of text. Who cancels is not heard.
    void chiedi(const QString &domanda, void (ClienteView::*seguito)(const QString &));

    std::shared_ptr<Soggetto> m_cliente;
    std::unique_ptr<Modulo> m_scheda;
    std::unique_ptr<Modulo> m_visite;
    QVariantList m_azioni;
    Lavoro m_lavoro;
    Lavoro m_registrazione;
    bool m_isMostrata = false;
};
