#pragma once

#include "common/file/TipiXML.h"
#include "common/preferenze/Definizioni.h"
#include "database/Tabella.h"

#include <QHash>
#include <QList>

#include <memory>
#include <optional>

class ResolverGenerico;
class Transazioni;

/// Base of every record of the account's database. Its id is a decimal text, "0" while it has no row. A save writes the
/// row and its loaded child lists as a whole; when it fails, the record is as it was and can be saved again.
class DBObject : public std::enable_shared_from_this<DBObject>
{
public:
    CHIAVE_COME(XML_ID, "id");
    CHIAVE_COME(XML_TS, "ts");

    DBObject() = default;
    DBObject(const DBObject &altro);
    DBObject &operator=(const DBObject &altro);
    virtual ~DBObject();

    static bool isIdValido(QStringView id) { return !id.isEmpty() && id != u"0"; }
    /// A number that a new row may take: whole decimal digits above 0, without leading zeros.
    static bool isIdProponibile(QStringView id);

    virtual void salva();
    virtual void elimina();
    bool isSalvato() const { return isIdValido(m_id); }
    /// False skips the row of a stored record; its child lists are saved all the same.
    virtual bool isModificato() const { return true; }
    virtual bool isEliminabile() const { return true; }
    /// True when nothing but its row belongs to a record: such rows can be deleted without being read, and in a child
    /// list a stored row stays when a new record equals it.
    virtual bool isFoglia() const { return false; }
    virtual void controllaSalvataggio() { }

    QString getId() const { return m_id.isEmpty() ? QStringLiteral("0") : m_id; }
    void setId(const QString &id) { m_id = id; }
    double getTs() const { return m_ts; }
    void setTs(double ts) { m_ts = ts; }
    void setTsObbligato(double ts) { m_tsObbligato = ts; }
    QString getIdProposto() const { return m_idProposto.isEmpty() ? QStringLiteral("0") : m_idProposto; }
    /// Zeros in front are dropped, as the columns that refer to the record drop them.
    void setIdProposto(const QString &id);
    void setModificato(bool modificato) { m_modificato = modificato; }
    bool isSegnatoModificato() const { return m_modificato; }
    bool isApertoGUI() const { return m_apertoGUI; }
    void setApertoGUI(bool aperto) { m_apertoGUI = aperto; }

    virtual int getTipoBean() const;
    /// The stored form; none for values that are read but never stored.
    virtual const Tabella *getTabellaRecord() const { return nullptr; }

    virtual void getFromRS(const Riga &riga);
    virtual void getFromXML(const ElementoXML &xml);
    virtual bool equals(const DBObject *altro) const;

protected:
    virtual void salvaSottoliste() { }
    virtual void eliminaSottoliste() { }
    /// True for records that an update without a row must bring back under their id.
    virtual bool isReinseribile() const { return false; }
    /// For a new row that brings none.
    virtual QString getNuovoId() const;

    double getNuovoTimestamp() const;
    template<class T>
    void controllaModifica(const T &vecchio, const T &nuovo)
    {
        if (!(vecchio == nuovo))
            m_modificato = true;
    }

    /// The child lists that wait for a save, one bit each. A rollback brings back those whose save it undid.
    uint m_sottolisteAttese = 0;

private:
    friend class Transazioni;
    void inserisci(const Tabella &tabella);
    void aggiorna(const Tabella &tabella);

    QString m_id = QStringLiteral("0");
    QString m_idProposto;
    bool m_modificato = false;
    bool m_apertoGUI = false;
    double m_ts = 0;
    double m_tsObbligato = 0;
    int m_voce = -1; ///< this record's newest entry among what a rollback restores
    Transazioni *m_transazioni = nullptr;
};

using DBObjectPtr = std::shared_ptr<DBObject>;
template<class T>
using ListaDi = QList<std::shared_ptr<T>>;
/// A child list that may not be loaded: none leaves the stored rows alone, any list replaces them.
template<class T>
using SottolistaDi = std::optional<ListaDi<T>>;

/// A record that is a child row of another one.
class OggettoFiglio
{
public:
    virtual ~OggettoFiglio() = default;
    virtual void setGenitore(const DBObject &genitore) = 0;
    virtual const char *getCampoGenitore() const = 0;
};

/// An item that the user can tick for sending.
class IOggettoInviabile
{
public:
    virtual ~IOggettoInviabile() = default;
    virtual QString getTipoOggettoInviabile() const = 0;
    virtual QString getDescrizioneOggettoInviabile() const = 0;
    bool getIsSelezionatoInvio() const { return m_isSelezionatoInvio; }
    void setIsSelezionatoInvio(bool selezionato) { m_isSelezionatoInvio = selezionato; }

private:
    bool m_isSelezionatoInvio = false;
};

/// Gives fresh children the ids of the stored ones that they replace, so that a save updates those rows: of those who
/// have the same name, by the first naming that finds one. "" is no name, and each stored child serves once.
template<class T>
ListaDi<T> aggiornaSottolista(ListaDi<T> salvati, const ListaDi<T> &nuovi,
                              std::initializer_list<std::function<QString(const T &)>> nomi)
{
    for (const auto &getNome : nomi) {
        QHash<QString, ListaDi<T>> perNome;
        for (const std::shared_ptr<T> &nuovo : nuovi) {
            if (nuovo->isSalvato())
                continue;
            if (perNome.isEmpty()) {
                for (const std::shared_ptr<T> &salvato : std::as_const(salvati))
                    perNome[getNome(*salvato)].append(salvato);
                perNome[{}].clear();
            }
            if (ListaDi<T> &suoi = perNome[getNome(*nuovo)]; !suoi.isEmpty()) {
                nuovo->setId(suoi.first()->getId());
                salvati.removeOne(suoi.takeFirst());
            }
        }
    }
    return nuovi;
}
