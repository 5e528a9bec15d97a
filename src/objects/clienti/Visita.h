#pragma once

#include "objects/Record.h"

#include <QImage>
#include <QJsonObject>

class Ordine;
class Soggetto;

/// A visit of the agent to a customer. With an amount it is a collection: a payment taken there, which may name the
/// open items that it pays. One picture and one document can hang on it, as files beside the database.
class Visita : public Record<Visita>, public IOggettoInviabile
{
public:
    static constexpr int TIPO = Definizioni::VISITA;
    static const Tabella &tabella();

    // Blocks of export templates
    static constexpr const char *XML_ROOT = "xvi";
    static constexpr const char *XML_ROOT_MULTI = "xvis";
    // Members of the JSON object
    CHIAVE_COME(XML_DATAPREVISTA, "dap");
    CHIAVE_COME(XML_DATAEFFETTIVA, "dae");
    CHIAVE_COME(XML_ORDINE, "ord");
    CHIAVE_COME(XML_SOGGETTO, "sog");
    CHIAVE_COME(XML_SEDE, "sed");
    CHIAVE_COME(XML_ACCONTO, "acc");
    CHIAVE_COME(XML_GRUPPOVISITA, "grv");
    CHIAVE_COME(XML_RICORRENTE, "ric");
    CHIAVE_COME(XML_CAMPI, "cam");
    CHIAVE_COME(XML_STATO, "sta");
    CHIAVE_COME(XML_DETTAGLI, "det");
    CHIAVE_COME(XML_GIORNATA, "tvg");

    static constexpr const char *ESTENSIONE_IMMAGINE = "jpg";
    static constexpr const char *ESTENSIONE_PDF = "pdf";

    Visita() { setIsSelezionatoInvio(true); }

    /// The customer's collections; without those that are the down payment of an order when the flag is false.
    static ListaDi<Visita> getIncassi(const Soggetto *cliente, bool isOrdini = true);
    /// Those without an order that the customer's open items don't hold yet.
    static ListaDi<Visita> getIncassiNuovi(const Soggetto &cliente);
    static QString getCondizioneIncassiNuovi(); ///< the same of any customer, in SQL
    /// What the company didn't know yet when it wrote the customer's open items, in SQL.
    static QString getCondizioneIgnota();
    /// Of a customer, and of one branch when it is given. The newest first.
    static ListaDi<Visita> getVisite(const Soggetto *cliente, const Soggetto *sede = nullptr);
    static std::shared_ptr<Visita> getUltimaVisita(const Soggetto *cliente, const Soggetto *sede = nullptr);
    static ListaDi<Visita> getVisiteTutte();
    static QStringList getIdVisiteTutte(); ///< in the same order, for a list that reads only what it shows
    static ListaDi<Visita> getVisiteDaInviare();
    static bool isInviataCon(const Ordine &ordine); ///< whether the visits of such orders are sent, too
    /// Deletes the row alone: the attachments stay.
    static void eliminaVisita(const Visita &visita);
    /// When the customer's visit interval asks for the next one; 0 without an interval.
    static qint64 getProssimaVisita(const Soggetto &cliente);

    // Whom it belongs to: ids, "0" for none
    const QString &getIdOrdine() const { return m_ordine; }
    void setIdOrdine(const QString &id) { m_ordine = getRiferimento(id); }
    std::shared_ptr<Ordine> getOrdine() const;
    const QString &getIdSoggetto() const { return m_soggetto; }
    void setIdSoggetto(const QString &id) { m_soggetto = getRiferimento(id); }
    void cambiaSoggetto(const QString &id); ///< what another one has answered there goes with him
    std::shared_ptr<Soggetto> getSoggetto() const;
    const QString &getIdSede() const { return m_sede; } ///< the customer's branch
    void setIdSede(const QString &id) { m_sede = getRiferimento(id); }
    std::shared_ptr<Soggetto> getSede() const;

    // The visit
    qint64 getDataPrevista() const { return m_dataPrevista; }
    void setDataPrevista(qint64 data) { m_dataPrevista = data; }
    qint64 getDataEffettiva() const { return m_dataEffettiva; }
    void setDataEffettiva(qint64 data) { m_dataEffettiva = data; }
    /// The amount collected. Whoever orders for himself collects nothing: there it is 0.
    double getAcconto() const;
    void setAcconto(double importo) { m_acconto = importo; }
    bool isIncasso() const;
    bool isIncassoSalvabile() const;
    const QString &getGruppoVisita() const { return m_gruppoVisita; }
    void setGruppoVisita(const QString &gruppo) { m_gruppoVisita = gruppo; }
    bool getRicorrente() const { return m_isRicorrente; }
    void setRicorrente(bool ricorrente) { m_isRicorrente = ricorrente; }
    const QString &getStato() const { return m_stato; } ///< "I" once it is sent, "F" while only another photo waits
    void setStato(const QString &stato) { m_stato = stato; }
    /// The company may have it, whether its answer came or not: what has changed since goes again, also an amount of 0.
    bool isPartita() const { return m_inviata != 0; }
    /// Before its save with an order: the customer and the day are the order's. One that the company has, and that then
    /// differs from what it was told, waits again.
    void segui(const Ordine &ordine);
    const QString &getNote() const { return m_note; }
    void setNote(const QString &note) { m_note = note; }
    const QString &getGiornata() const { return m_giornata; } ///< the day of van sales that it was recorded in
    void setGiornata(const QString &giornata) { m_giornata = giornata; }

    // Further fields, a JSON object as text
    const QString &getCampi() const { return m_campi; }
    void setCampi(const QString &campi) { m_campi = campi; }
    QJsonObject getCampiOggetto() const;
    /// Sets one field; true when that changed its value.
    bool rimpiazzaCampo(const QString &chiave, const QJsonValue &valore);

    QJsonObject toObject() const;
    /// With the customer and the branch themselves in place of their ids.
    QJsonObject toObjectCompleto() const;
    QString getTipoOggettoInviabile() const override;
    QString getDescrizioneOggettoInviabile() const override;

    /// The row first, then the attachments: a file that can't be attached is an error of a visit that is stored.
    void salva() override;
    void elimina() override;

    // Attachments. The next save stores what is set here; none for the picture deletes the stored one.
    void setBitmapData(const QImage &immagine);
    void setAllegato(const QString &file) { m_allegato = file; }
    /// A picture, or else a document, in place of whatever there was.
    void sostituisciAllegati(const QImage &immagine, const QString &documento);
    void salvaAllegati();
    /// Where a file with that extension belongs, "" while its folder can't be.
    QString getFileAllegatoForzato(const QString &estensione) const;
    QString getFileAllegatoNull(const QString &estensione) const; ///< "" when there is no such file
    bool isFileAllegato(const QString &estensione) const { return !getFileAllegatoNull(estensione).isEmpty(); }
    bool isFileImmagineAllegato() const { return isFileAllegato(QString::fromLatin1(ESTENSIONE_IMMAGINE)); }
    QStringList getFileAllegati() const;
    /// Another one whenever a stored file comes, goes or gets another content.
    QString getImprontaAllegati() const;
    /// Whether the next save changes a stored file.
    bool isAllegatoCambiato() const;
    /// Those of all the visits of a company that lie in the application's own folder.
    static QStringList getAllegatiInterni(const QString &azienda);
    /// Also counts what waits for the next save.
    bool isAllegato() const;
    bool isImmagineAllegata() const; ///< the same, for pictures only
    /// The picture when it is in memory. Else a stored one comes to the listener, which hears nothing without one.
    QImage getBitmapDataSyncAsync(const ProgressListenerPtr &listener) const;
    /// The picture, or the lack of one, always through the listener.
    void getBitmapDataAsync(const ProgressListenerPtr &listener) const;
    /// Moves the photo taken for a collection to its place. It is none of the attachments above.
    void assegnaFile(const QString &file) const;
    QString getFotoIncasso() const; ///< that place

protected:
    QString getNuovoId() const override;

private:
    qint64 m_dataPrevista = 0;
    qint64 m_dataEffettiva = 0;
    QString m_ordine = QStringLiteral("0");
    QString m_soggetto = QStringLiteral("0");
    double m_acconto = 0;
    QString m_gruppoVisita = QStringLiteral("");
    bool m_isRicorrente = false;
    QString m_sede = QStringLiteral("0");
    QString m_campi = QStringLiteral("");
    QString m_stato = QStringLiteral("");
    QString m_note = QStringLiteral("");
    QString m_giornata = QStringLiteral("");
    qint64 m_inviata = 0; ///< when it last went to the company, 0 for never

    QImage m_bitmapData;
    QString m_daEliminare; ///< the extension of the stored file that goes with the next save
    QString m_allegato;
};
