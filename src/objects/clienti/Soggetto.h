#pragma once

#include "objects/Record.h"
#include "objects/clienti/TagSoggetto.h"

class QJsonObject;
class Sconto;
class Sospeso;

/// A customer, or a further branch of one, which is a row of the same table that names its customer. Its open items,
/// branches and discount rules are saved with it.
class Soggetto : public Record<Soggetto>, public OggettoFiglio, public TagSoggetto
{
public:
    static constexpr int TIPO = Definizioni::SOGGETTO;
    static const Tabella &tabella();
    static constexpr double ALIQUOTA_ASSENTE = -1;
    /// The rows that the customer list shows: no branches, nothing hidden. Its index holds the same condition, and
    /// serves only queries that have it word by word.
    static constexpr const char *IN_ELENCO =
        "COALESCE(sedeaggiuntiva, '') IN ('', '0', 0) AND COALESCE(nascosto, 0) = 0";
    /// Whom the agent has made, until the company gives him a code. It has its index too.
    static constexpr const char *SENZA_CODICE = "COALESCE(codice, '') = ''";

    Soggetto();

    // Texts are cut to the length that the database keeps.
    const QString &getCodice() const { return m_codice; } ///< in the company's software, "" when created here
    void setCodice(const QString &codice) { m_codice = codice; }
    /// For programs that need a code: "999999" stands for none.
    QString getCodiceNumerico() const { return isIdValido(getCodice()) ? getCodice() : QStringLiteral("999999"); }
    const QString &getDenominazione() const { return m_denominazione; }
    void setDenominazione(const QString &denominazione) { m_denominazione = denominazione; }
    const QString &getTipo() const { return m_tipo; }
    void setTipo(const QString &tipo) { m_tipo = tipo; }
    const QString &getGruppo() const { return m_gruppo; }
    void setGruppo(const QString &gruppo) { m_gruppo = gruppo; }
    const QString &getAgente() const { return m_agente; }
    void setAgente(const QString &agente) { m_agente = agente; }
    const QString &getNote() const { return m_note; }
    void setNote(const QString &note) { m_note = note; }
    const QString &getChiusura() const { return m_chiusura; } ///< closing day
    void setChiusura(const QString &chiusura) { m_chiusura = chiusura; }
    const QString &getCampo1() const { return m_campo1; }
    void setCampo1(const QString &campo) { m_campo1 = limitaCampo(campo); }
    const QString &getCampo2() const { return m_campo2; }
    void setCampo2(const QString &campo) { m_campo2 = limitaCampo(campo); }
    const QString &getCampo3() const { return m_campo3; }
    void setCampo3(const QString &campo) { m_campo3 = limitaCampo(campo); }
    QString getCampoNumero(int numero) const;

    // Address
    const QString &getIndirizzo() const { return m_indirizzo; }
    void setIndirizzo(const QString &indirizzo) { m_indirizzo = indirizzo; }
    const QString &getComune() const { return m_comune; }
    void setComune(const QString &comune) { m_comune = comune; }
    const QString &getCap() const { return m_cap; }
    void setCap(const QString &cap) { m_cap = cap; }
    const QString &getProvincia() const { return m_provincia; }
    void setProvincia(const QString &provincia) { m_provincia = provincia; }
    const QString &getNazione() const { return m_nazione; }
    void setNazione(const QString &nazione) { m_nazione = nazione; }
    QString getComuneCompleto() const; ///< 80040 Napoli (NA)
    QString getIndirizzoCompleto() const; ///< 80040 Via Roma 1, Napoli (NA)
    /// Latitude and longitude parted by a blank; "x" for a customer that no place was found for.
    const QString &getCoordinate() const { return m_coordinate; }
    /// An empty text changes nothing.
    void setCoordinate(const QString &coordinate);
    double getLatitudine() const { return getCoordinata(0); } ///< NaN without a position
    double getLongitudine() const { return getCoordinata(1); }

    // Contacts
    const QString &getTelefono() const { return m_telefono; }
    void setTelefono(const QString &telefono) { m_telefono = telefono; }
    const QString &getFax() const { return m_fax; }
    void setFax(const QString &fax) { m_fax = fax; }
    const QString &getCellulare() const { return m_cellulare; }
    void setCellulare(const QString &cellulare) { m_cellulare = cellulare; }
    const QString &getEmail() const { return m_email; }
    void setEmail(const QString &email) { m_email = email; }

    // Tax and payment
    const QString &getCodiceFiscale() const { return m_codiceFiscale; }
    void setCodiceFiscale(const QString &codiceFiscale) { m_codiceFiscale = codiceFiscale; }
    const QString &getPartitaIva() const { return m_partitaIva; }
    void setPartitaIva(const QString &partitaIva) { m_partitaIva = partitaIva; }
    const QString &getPec() const { return m_pec; } ///< certified e-mail address
    void setPec(const QString &pec) { m_pec = pec; }
    const QString &getCodiceFattura() const { return m_codiceFattura; } ///< recipient code of e-invoices
    void setCodiceFattura(const QString &codiceFattura) { m_codiceFattura = codiceFattura; }
    const QString &getPagamento() const { return m_pagamento; }
    void setPagamento(const QString &pagamento) { m_pagamento = pagamento; }
    const QString &getBanca() const { return m_banca; }
    void setBanca(const QString &banca) { m_banca = banca; }
    const QString &getIban() const { return m_iban; }
    void setIban(const QString &iban) { m_iban = iban; }
    const QString &getListino() const { return m_listino; } ///< price-list code, or several parted by a comma
    void setListino(const QString &listino) { m_listino = listino; }
    const QString &getSconti() const { return m_sconti; }
    void setSconti(const QString &sconti) { m_sconti = sconti; }
    double getAliquota() const { return m_aliquota; } ///< own VAT rate, ALIQUOTA_ASSENTE for none
    void setAliquota(double aliquota);
    double getFidomax() const { return m_fidomax; } ///< credit limit
    void setFidomax(double fidomax) { m_fidomax = fidomax; }
    double getScoperto() const { return m_scoperto; }
    void setScoperto(double scoperto) { m_scoperto = scoperto; }

    // Visits
    qint64 getDataVisita() const { return m_dataVisita; } ///< the next one, 0 for none
    void setDataVisita(qint64 data) { m_dataVisita = data; }
    int getIntervalloVisita() const { return m_intervalloVisita; } ///< days, 0 for none
    void setIntervalloVisita(int giorni) { m_intervalloVisita = giorni; }
    qint64 getDataNotifica() const { return m_dataNotifica; } ///< reminder set from the customer list, not stored
    void setDataNotifica(qint64 data) { m_dataNotifica = data; }
    int getIdNotifica() const { return m_idNotifica; }
    void setIdNotifica(int id) { m_idNotifica = id; }
    bool getIsNotifica() const { return m_isNotifica; }
    void setIsNotifica(bool notifica) { m_isNotifica = notifica; }

    // What the company says of the customer
    bool isNascosto() const { return m_isNascosto; } ///< left out of the lists, kept for the orders that name it
    void setNascosto(bool nascosto) { m_isNascosto = nascosto; }
    bool isBloccato() const { return m_isBloccato; }
    void setBloccato(bool bloccato) { m_isBloccato = bloccato; }
    QString getAvviso() const; ///< the free field that warns of this customer
    const QString &getStatisticheStringa() const { return m_statistiche; } ///< an xstat element as text
    void setStatisticheStringa(const QString &statistiche);

    // Open items
    double getSospeso() const; ///< what he owes, where settings ask for it in lists; else 0
    void setSospeso(double sospeso) { m_sospeso = sospeso; }
    bool isSospesiScaduti() const;
    ListaDi<Sospeso> getSospesi(bool isAcconti = true) const;
    /// The next save makes the stored open items equal to this list.
    void setSospesi(const ListaDi<Sospeso> &sospesi);
    /// When the company wrote the open items that the next save stores, those of the branches too.
    void setDataSospesi(qint64 data);

    // Branches
    const QString &getSedeAggiuntiva() const { return m_sedeAggiuntiva; } ///< the customer of a branch, else "0"
    void setSedeAggiuntiva(const QString &idCliente) { m_sedeAggiuntiva = idCliente; }
    bool isSede() const { return isIdValido(m_sedeAggiuntiva.valore()); }
    /// Every save makes the stored branches equal to this list; a branch that an order names is hidden, not deleted.
    void setSediAggiuntive(const ListaDi<Soggetto> &sedi) { m_sediAggiuntive = sedi; }
    void setGenitore(const DBObject &genitore) override { m_sedeAggiuntiva = genitore.getId(); }
    const char *getCampoGenitore() const override { return "sedeaggiuntiva"; }

    void salva() override;
    /// Whether an order, or a visit or collection that is not yet sent, names that customer or one of its branches.
    static bool isNominato(const QString &id);
    /// A customer who is named is hidden instead.
    void elimina() override;
    /// Takes the customer out of the lists and deletes its open items.
    void nascondi();
    void controllaSalvataggio() override;
    /// The next save comes from a download.
    void setSync(bool sync) { m_unaVolta.isSync = sync; }
    /// The next save runs no checks.
    void setIgnoraControlli(bool ignora) { m_unaVolta.isIgnoraControlli = ignora; }

    void getFromXML(const ElementoXML &xml) override;
    /// Appends the customer to an element, as xs or, for the branch of an order, as xsa.
    ElementoXML toXML(ElementoXML genitore) const { return scriviXML(genitore, XML_ROOT); }
    ElementoXML toXMLSede(ElementoXML genitore) const { return scriviXML(genitore, XML_SEDEAGGIUNTIVA); }
    QJsonObject toObject() const;

protected:
    bool isReinseribile() const override { return true; }
    void salvaSottoliste() override;
    void eliminaSottoliste() override;

private:
    /// What a save uses up. A rollback gives it back, so that the same save can be repeated.
    struct UnaVolta
    {
        SottolistaDi<Sospeso> sospesi;
        qint64 dataSospesi = 0;
        bool isSync = false;
        bool isIgnoraControlli = false;
    };

    static QString limitaCampo(const QString &campo);
    double getCoordinata(int posizione) const;
    void eliminaSospesi();
    SottolistaDi<Soggetto> getSediDaSalvare() const;
    SottolistaDi<Soggetto> leggiSedi(const ElementoXML &xml) const;
    ElementoXML scriviXML(ElementoXML genitore, const char *nome) const;
    void controllaCampo(const QString &valore, Chiave campo) const;
    void controllaPartitaIva() const;

    Testo<255> m_denominazione;
    Testo<255> m_indirizzo;
    Testo<255> m_comune;
    Testo<16> m_codiceFiscale;
    Testo<13> m_partitaIva;
    Testo<50> m_telefono;
    Testo<50> m_fax;
    Testo<50> m_cellulare;
    Testo<300> m_email;
    Testo<50> m_pec;
    Testo<50> m_pagamento;
    Testo<255> m_banca;
    Testo<50> m_iban;
    Testo<5> m_cap;
    Testo<50> m_provincia;
    Testo<50> m_chiusura;
    Testo<50> m_listino;
    double m_fidomax = 0;
    double m_scoperto = 0;
    Testo<50> m_agente;
    Testo<50> m_tipo = QStringLiteral("Cliente");
    Testo<255> m_nazione;
    Testo<2000> m_note;
    Testo<255> m_codice;
    QString m_campo1 = QStringLiteral("");
    QString m_campo2 = QStringLiteral("");
    QString m_campo3 = QStringLiteral("");
    Testo<255> m_coordinate;
    Testo<50> m_sedeAggiuntiva = QStringLiteral("0");
    Testo<50> m_gruppo;
    qint64 m_dataVisita = 0;
    int m_intervalloVisita = 0;
    Testo<50> m_sconti;
    bool m_isNascosto = false;
    Testo<50> m_codiceFattura;
    double m_aliquota = ALIQUOTA_ASSENTE;
    QString m_statistiche = QStringLiteral("");
    bool m_isBloccato = false;

    std::optional<double> m_sospeso; ///< none: as his statement says
    qint64 m_dataNotifica = 0;
    int m_idNotifica = 0;
    bool m_isNotifica = false;

    UnaVolta m_unaVolta;
    bool m_isSegnatoNascosto = false; ///< hidden here: no save of this object runs checks any more
    SottolistaDi<Soggetto> m_sediAggiuntive;
    SottolistaDi<Sconto> m_scontiCliente;
};
