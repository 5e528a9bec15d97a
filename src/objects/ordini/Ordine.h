#pragma once

#include "control/prezzi/TotaliOrdine.h"
#include "objects/Record.h"
#include "objects/ordini/OriginiOrdine.h"

#include <QDate>

class QImage;
class QJsonObject;
class RigaOrdine;
class Soggetto;
class Visita;

/// A sales document of the agent: an order, a quote or any other document type. Its lines, totals, visit and number are
/// found when first asked for, also through a constant order.
class Ordine : public Record<Ordine>, public IOggettoInviabile
{
public:
    static constexpr int TIPO = Definizioni::ORDINE;
    static const Tabella &tabella();
    /// All that an order reads but the signatures, for the SELECT of a list. An order read so fetches them when they
    /// are needed.
    static QString getColonneSenzaFirme();

    static constexpr const char *XML_ROOT = "xor";

    /// A draft of this moment.
    Ordine();
    void getFromRS(const Riga &riga) override;
    /// An order without lines whose totals are the sums of these; it never recalculates.
    static std::shared_ptr<Ordine> sommaOrdini(const ListaDi<Ordine> &ordini);
    static std::shared_ptr<Ordine> sommaVisite(const ListaDi<Visita> &visite);

    // Who and when
    const QString &getIdCliente() const { return m_cliente; } ///< "0" for none
    void setIdCliente(const QString &id) { m_cliente = getRiferimento(id); }
    void setCliente(const DBObject *cliente) { m_cliente = cliente ? cliente->getId() : getRiferimento({}); }
    std::shared_ptr<Soggetto> getCliente() const; ///< read at each call; none when it is gone
    const QString &getIdSede() const { return m_sede; } ///< the customer's branch, "0" for none
    void setIdSede(const QString &id) { m_sede = getRiferimento(id); }
    std::shared_ptr<Soggetto> getSede() const;
    QString getAgente() const; ///< this device's when none is recorded
    void setAgente(const QString &codice) { m_agente = codice.left(50); }
    const QString &getAzienda() const { return m_azienda; }
    void setAzienda(const QString &codice);
    qint64 getData() const { return m_data; }
    void setData(qint64 data) { m_data = data; }
    qint64 getDataPrevista() const { return m_dataPrevista; }
    qint64 getDataPrevistaOppureOrdine() const { return m_dataPrevista != 0 ? m_dataPrevista : m_data; }
    void setDataPrevista(qint64 data) { m_dataPrevista = data; }
    /// As the user chose it: prices may depend on it.
    void setDataPrevistaGui(qint64 data);
    qint64 getDataFine() const { return m_dataFine; }
    void setDataFine(qint64 data) { m_dataFine = data; }

    // The document
    QString getTipoDocumento() const; ///< "OR" when there is none
    /// Another type gives an unsaved document a new number and the settings of that type, unless the flag is off.
    void setTipoDocumento(const QString &tipo, bool conEffetti = true);
    qint64 getNumeroOrdine() const; ///< draws one when it has none
    qint64 getNumeroAssegnato() const { return m_numeroOrdine; } ///< draws none: 0 until then
    void setNumeroOrdine(qint64 numero) { m_numeroOrdine = numero; }
    QString getSezionaleForzato() const;
    void setSezionaleForzato(const QString &sezionale) { m_sezionale = sezionale; }
    const QString &getStato() const { return m_stato; }
    void setStato(const QString &stato) { m_stato = stato; }
    bool isModificabile() const;
    bool isCompletatoSalvato() const; ///< stored, and no draft any more
    int getStato2() const { return m_stato2; }
    void setStato2(int stato) { m_stato2 = stato; }
    const QString &getStato3() const { return m_stato3; } ///< the remote state, a JSON object
    QString getStato3(const QString &chiave) const;
    QJsonObject getStato3Object() const;
    void setStato3(const QString &stato) { m_stato3 = stato; }
    QString aggiungiStato3(const QString &chiave, const QString &valore); ///< answers the whole new text
    int getCloud() const { return m_cloud; }
    void setCloud(int cloud) { m_cloud = cloud; }
    bool isReinvia() const { return m_isReinvia; }
    void setReinvia(bool reinvia) { m_isReinvia = reinvia; }
    bool isInviaMailCliente() const { return m_isInviaMailCliente; }
    void setInviaMailCliente(bool invia) { m_isInviaMailCliente = invia; }
    const QString &getNota() const { return m_nota; }
    void setNota(const QString &nota); ///< cut to the length that the settings allow
    void setNotaDelCliente(const QString &nota); ///< the same, as what came along with him
    bool isNotaDelCliente() const { return getOrigini().isNotaDelCliente; }
    const QString &getCampo1() const { return m_campo1; }
    void setCampo1(const QString &testo) { m_campo1 = testo; }
    const QString &getCampo2() const { return m_campo2; }
    void setCampo2(const QString &testo) { m_campo2 = testo; }
    const QString &getCampo3() const { return m_campo3; }
    void setCampo3(const QString &testo) { m_campo3 = testo; }
    const QString &getCampo4() const { return m_campo4; }
    void setCampo4(const QString &testo) { m_campo4 = testo; }
    /// "1" or "campo1" to "4" or "campo4", and "[numb]" for the number; none for an unknown name.
    std::optional<QString> getCampo(const QString &nome) const;
    /// The linked visit or a new one. Once asked for, it is saved with the order.
    std::shared_ptr<Visita> getVisita() const;
    /// What that visit collected. Asking gives the order no visit to save.
    double getAcconto() const;
    QString getRisposta(const QString &domanda) const; ///< what its customer has answered there, likewise
    bool isAllegatoCambiato() const; ///< a photo or document that waits for the next save

    // Signatures: PNG pictures in Base64
    const QString &getFirma1() const;
    void setFirma1(const QString &firma);
    const QString &getFirma2() const;
    void setFirma2(const QString &firma);
    void setFirmaBD(const QImage &firma, uint indice);
    /// The listener gets a QImage, or no value when the order can have no first signature.
    void getFirmaBDAsincrono(uint indice, const ProgressListenerPtr &listener) const;
    bool isFirmato() const;

    // Delivery and payment
    const QString &getLuogoConsegna() const { return m_luogoConsegna; }
    void setLuogoConsegna(const QString &luogo) { m_luogoConsegna = luogo; }
    const QString &getSpedizione() const { return m_spedizione; }
    void setSpedizione(const QString &codice) { m_spedizione = codice.left(50); }
    /// Another method: the former one takes its cost along, and a new cost comes unless the user has typed one.
    void cambiaSpedizione(const QString &codice, bool isScelta, std::optional<double> costo = {});
    bool isSpedizioneScelta() const { return getOrigini().isSpedizioneScelta; } ///< from the list, not typed
    std::optional<double> getCostoDelMetodo() const; ///< as the method brought it, whether or not another one holds
    double getSpeseSpedizione() const { return m_speseSpedizione; }
    // A customer who orders for himself can't lower his total by a cost: there one below 0 counts as 0.
    /// A cost that the user typed changes only by force, which ends its being typed.
    void setSpeseSpedizione(double importo, bool forza = false);
    /// No rule changes the cost: the user has typed it, or it is a promotion's.
    bool isSpeseSpedizioneManuali() const { return m_isSpeseSpedizioneManuali; }
    void setSpeseSpedizioneManuali(bool manuali);
    /// In place of any other cost, until there is none: then the former one holds again.
    void setSpesePromozione(std::optional<double> importo);
    const QString &getTipoPagamento() const { return m_tipoPagamento; }
    void setTipoPagamento(const QString &codice) { m_tipoPagamento = codice.left(50); }
    /// It came along with the customer or the company, and goes with them.
    bool isPagamentoProposto() const { return getOrigini().isPagamentoProposto; }
    void setPagamentoProposto(bool proposto);
    double getSpesePagamento() const { return m_spesePagamento; }
    void setSpesePagamento(double importo);

    // Prices and discounts. Whoever changes one recalculates.
    QString getListino() const; ///< its own, else its customer's; "" while price lists are off
    bool isConListino() const { return !m_listino.isEmpty(); } ///< of its own
    void setListino(const QString &codice);
    /// The same, as what came along with the customer. The catalogue's prices are the caller's to renew.
    void setListinoDelCliente(const QString &codice);
    bool isListinoDelCliente() const { return getOrigini().isListinoDelCliente; }
    double getScontoImporto() const { return m_scontoImporto; }
    void setScontoImporto(double importo);
    double getScontoPercentuale() const { return m_scontoPercentuale; }
    void setScontoPercentuale(double percentuale);
    void setScontoDelPagamento(double percentuale); ///< the same, as that of the payment
    bool isScontoDelPagamento() const { return getOrigini().isScontoDelPagamento; }
    const QString &getSconti() const { return m_sconti; }
    void setSconti(const QString &sconti) { m_sconti = sconti.left(50); }
    const QString &getScontiPredefinitiRighe() const { return m_scontiPredefinitiRighe; }
    void setScontiPredefinitiRighe(const QString &sconti) { m_scontiPredefinitiRighe = sconti.left(50); }
    bool isIgnoraSconti() const { return m_isIgnoraSconti; }
    void setIgnoraSconti(bool ignora) { m_isIgnoraSconti = ignora; }

    // Lines. The lists are constant copies, numbered from 1: the operations below change what the order holds.
    /// The lines with an article: getRighe(false) are the order's own, each flag gives a view of EspansioneRighe.
    const ListaDi<RigaOrdine> getRighe(bool legacyOmaggi = true, bool legacyNote = false, bool legacyNotaOrdine = false,
                                       bool scontiPadre = false) const;
    const ListaDi<RigaOrdine> getRigheFuoriMagazzino() const;
    const ListaDi<RigaOrdine> getRigheTutte(bool legacyOmaggi = true) const;
    void setRighe(const ListaDi<RigaOrdine> &righe);
    void setRigheFuoriMagazzino(const ListaDi<RigaOrdine> &righe);
    /// Puts a line in place of those that it was merged from, and recalculates in full.
    void rimpiazzaRiga(const std::shared_ptr<RigaOrdine> &riga, bool cache = true) { rimpiazzaRighe({riga}, cache); }
    /// The same for many, with one recalculation.
    void rimpiazzaRighe(const ListaDi<RigaOrdine> &righe, bool cache = true);
    void rimuoviRighe(const ListaDi<RigaOrdine> &righe, bool cache = true);
    // These two recalculate nothing.
    void aggiungiRiga(const std::shared_ptr<RigaOrdine> &riga);
    void rimuoviRiga(const std::shared_ptr<RigaOrdine> &riga);
    bool isUltimaRiga(const RigaOrdine &riga) const;
    qint64 getTsRighe() const { return m_tsRighe != 0 ? m_tsRighe : m_tsRigheCaricamento; } ///< their last change
    void setTsRighe(qint64 momento) { m_tsRighe = momento; }

    // What the order holds of an article, by its code or, when the settings say so, its id
    void aggiornaCacheArticoli();
    void aggiornaCacheArticolo(const RigaOrdine &riga, bool sostituisci = false);
    double getQuantitaOrdinataCodice(const QString &chiave) const; ///< free goods included
    double getPrezzoOrdinatoCodice(const QString &chiave) const;

    // Totals
    /// An optional run leaves the order-wide line discount alone, and the settings may skip it altogether.
    void ricalcola(bool ricalcoloOpzionale = true, bool necessariaCache = true);
    /// Adds up and asks the shipping rule for its cost, which else a completed order keeps. The prices stay.
    void ricalcolaSpedizione();
    // These recalculate when the lines were replaced since.
    double getTotaleListino() const { return getTotali().listino; }
    double getTotaleScontato() const { return getTotali().scontato; }
    double getTotaleImponibile() const { return getTotali().imponibile; }
    double getTotaleImponibileOmaggi() const { return getTotali().imponibileOmaggi; }
    double getTotaleIva() const { return getTotali().iva; }
    double getTotaleIvato() const { return getTotali().ivato; }
    double getScontoMedioRighe() const;
    double getTotalePezzi(bool forza = false) const; ///< recalculates in full when forced, or at 0
    // These are of the last run.
    const TotaliOrdine &getUltimiTotali() const { return m_totali; }
    double getTotaleOmaggi() const;
    double getTotaleImportoOmaggi() const { return m_totali.importoOmaggi; }
    const MappaOrdinata<QString, double> &getMappaPezziOmaggi() const { return m_totali.pezziOmaggi; }
    const MappaOrdinata<QString, double> &getMappaImportoOmaggiTipo() const { return m_totali.costoOmaggi; }
    QList<double> getAliquote() const;
    QList<double> getImponibiliTotali() const; ///< one for each of the rates
    double getPallet() const { return m_totali.pallet; }
    double getRapportoPalletEsatto() const { return m_totali.rapportoPalletEsatto; }
    double getRapportoPalletArrotondato() const { return m_totali.rapportoPalletArrotondato; }
    double getTotaleFatturabile() const { return m_totali.fatturabile; }
    void setTotaleFatturabile(double totale) { m_totali.fatturabile = totale; }
    double getTotaleFatturabileIvato() const { return m_totali.fatturabileIvato; }
    void setTotaleFatturabileIvato(double totale) { m_totali.fatturabileIvato = totale; }
    // These load no line while the row has them; the flag stores what had to be computed.
    double getCacheTotaleListino(bool aggiorna = false) const;
    double getCacheTotaleScontato(bool aggiorna = false) const;
    double getCacheTotaleIvato(bool aggiorna = false) const;
    const QString &getCacheTotali() const { return m_cacheTotali; } ///< a JSON object
    void setCacheTotali(const QString &totali) { m_cacheTotali = totali; }

    // Saving
    /// "" when the order may be completed, else what to tell the user. A taken number is replaced, and some warnings
    /// come only once.
    QString isOrdineSalvabile(bool isPerAnteprima = false);
    /// Warnings that come only once, and have come.
    struct Avvisi
    {
        bool isSede = false;
        bool isCodici = false;
    };
    const Avvisi &getAvvisi() const { return m_avvisi; }
    void setAvvisi(const Avvisi &avvisi) { m_avvisi = avvisi; }
    bool isSegnalatoSedi() const { return m_avvisi.isSede; }
    void setSegnalatoSedi(bool segnalato) { m_avvisi.isSede = segnalato; }
    /// Automatic saving has stored it, and no form has taken it since: those in spite of which the last one did.
    const std::optional<Avvisi> &getSalvatoDaSolo() const { return m_salvatoDaSolo; }
    void setSalvatoDaSolo(const std::optional<Avvisi> &accettati) { m_salvatoDaSolo = accettati; }
    /// With its lines and its visit, whole or not at all. Afterwards the lines are read anew.
    void salvaInterno(bool aggiornaCache);
    void salva() override { salvaInterno(true); }
    void controllaSalvataggio() override;
    void elimina() override;

    // XML: each writer appends the element to a parent and answers it.
    ElementoXML toXML(ElementoXML genitore) const; ///< the header alone
    ElementoXML toXMLCompleto(ElementoXML genitore) const; ///< with customer, branch and lines, as the server takes it
    /// For a copy that comes back to this device: also what the server's form leaves out.
    ElementoXML toXMLCopia(ElementoXML genitore) const;
    QString getTestoCopia() const; ///< the same as a text that can always be parsed
    void getFromXML(const ElementoXML &xml) override;
    /// The open order that a copy was made of: a completed one keeps its total, and a promotion's refusal.
    void ripristina(const ElementoXML &xml);
    /// A document from the history: this one keeps its id, the lines are new, the prices stay those that came.
    void getFromXMLnoID(const ElementoXML &xml);
    /// A copy that a save stores as a new document.
    void getNuovoFromXML(const ElementoXML &xml);

    // Sending
    QString getOggettoEmail() const;
    QString getTipoOggettoInviabile() const override;
    QString getDescrizioneOggettoInviabile() const override;

protected:
    bool isReinseribile() const override { return true; }
    void salvaSottoliste() override;
    void eliminaSottoliste() override;

private:
    friend class ControlliOrdine;
    friend class OrdineXML;

    /// How far a run may price the order anew.
    enum class Ricalcolo {
        SoloSomme,
        Opzionale, ///< also the shipping rule, but for a completed order
        Spedizione, ///< also the shipping rule
        Completo, ///< also the order-wide line discount
    };
    /// What an order has until its user says otherwise.
    struct Proposta
    {
        QDate giorno;
        qint64 data = 0;
        qint64 consegna = 0;
    };

    ListaDi<RigaOrdine> &getRigheVive() const;
    ListaDi<RigaOrdine> &getRigheViveFuoriMagazzino() const;
    const ListaDi<RigaOrdine> &numera(const ListaDi<RigaOrdine> &righe) const;
    void segnaRigheCambiate();
    void leggiCopia(const ElementoXML &xml);
    void caricaFirme() const;
    void cominciaOggi();
    std::shared_ptr<Visita> leggiVisita() const; ///< the same as getVisita, but it isn't kept to be saved
    void salvaVisita();
    void dopoSalvataggio(bool aggiornaCache) const;
    OriginiOrdine getOrigini() const;
    void setOrigini(const OriginiOrdine &origini);
    void setOrigine(bool OriginiOrdine::*segno, bool valore);
    void setSpese(const OriginiOrdine &origini, double imposte);
    void setSpeseRegola(std::optional<double> importo);
    const TotaliOrdine &getTotali() const;
    void calcola(Ricalcolo ricalcolo, bool necessariaCache);
    double getCacheValore(QStringView chiave, double (Ordine::*totale)() const, bool aggiorna) const;

    qint64 m_data = 0;
    QString m_cliente = QStringLiteral("0");
    QString m_stato;
    qint64 m_dataPrevista = 0;
    QString m_luogoConsegna;
    mutable qint64 m_numeroOrdine = 0;
    QString m_nota;
    QString m_tipoPagamento;
    QString m_spedizione;
    double m_speseSpedizione = 0;
    double m_spesePagamento = 0;
    QString m_tipoDocumento;
    double m_scontoImporto = 0;
    double m_scontoPercentuale = 0;
    qint64 m_tsRighe = 0;
    qint64 m_dataFine = 0;
    bool m_isInviaMailCliente;
    QString m_sede = QStringLiteral("0");
    bool m_isReinvia = false;
    QString m_azienda;
    QString m_agente;
    int m_cloud = 0;
    QString m_sconti;
    QString m_scontiPredefinitiRighe;
    QString m_listino;
    mutable QString m_firma1;
    mutable QString m_firma2;
    int m_stato2 = 0;
    bool m_isIgnoraSconti = false;
    bool m_isSpeseSpedizioneManuali = false;
    QString m_sezionale;
    QString m_stato3;
    QString m_cacheTotali;
    QString m_campo1;
    QString m_campo2;
    QString m_campo3;
    QString m_campo4;

    // Read when first asked for
    mutable SottolistaDi<RigaOrdine> m_righe;
    mutable SottolistaDi<RigaOrdine> m_righeFuoriMagazzino;
    mutable qint64 m_tsRigheCaricamento = 0;
    mutable std::shared_ptr<Visita> m_visita;
    mutable QString m_rigaDelleFirme; ///< the id of the row whose signatures are not read yet

    // Of the last recalculation
    TotaliOrdine m_totali;
    std::optional<QHash<QString, double>> m_ordinati; ///< pieces of each article
    QString m_erroreGestoreScontoRiga;
    bool m_isCalcolato = false;
    bool m_isRicalcoloInCorso = false;
    bool m_isSomma = false;
    Avvisi m_avvisi;
    std::optional<Avvisi> m_salvatoDaSolo;
    Proposta m_proposta;
};
