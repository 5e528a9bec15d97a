#include "control/articoli/QueryArticoli.h"

#include "common/HelperDate.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/GestoreSconti.h"
#include "control/prezzi/StoricoAcquisti.h"
#include "control/scarico/RegoleSync.h"
#include "database/ResolverGenerico.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
using D = Definizioni;
using P = PreferenzeStatiche;

/// From so many articles on, a walk through the list's index is quicker than fetching each and sorting them.
constexpr int CATEGORIA_GRANDE = 12'000;

int contaFinoAGrande(int livello, const QString &categoria)
{
    return int(ResolverGenerico::getInstance().eseguiQueryUpdate(
        u"SELECT COUNT(*) AS numero FROM (SELECT 1 FROM categorie WHERE livello = ? AND categoria = ? LIMIT ?)"_s,
        {livello, categoria, CATEGORIA_GRANDE}));
}

/// Whether all articles have the same position, or none, as with most companies that don't order their catalogue.
bool isPosizioneUnica()
{
    return ResolverGenerico::getInstance().eseguiQueryUpdate(
               u"SELECT (SELECT ordinamento FROM articoli ORDER BY ordinamento LIMIT 1) IS "
               "(SELECT ordinamento FROM articoli ORDER BY ordinamento DESC LIMIT 1) AS numero"_s)
           == 1;
}

QString contiene(const QString &testo)
{
    return u'%' + testo + u'%';
}

bool isAccesaPerDocumento(QStringView chiave)
{
    return Preferenze::getPreferenzaBoolean(chiave, false, false, Ordini::getTipoDocumentoCorrente());
}
} // namespace

QueryArticoli::QueryArticoli(const RichiestaArticoli &richiesta)
    : m_richiesta(richiesta), m_ordine(Ordini::getOrdine()), m_cliente(Ordini::getCliente())
{
    leggiSelezione();
    m_colonne = ColonneTessera(m_scelte);
    filtraCategorie();
    filtraSpeciale();
    filtraRichiesta();
    filtraImpostazioni();
    m_colonne.scriviElenco(m_sql, m_condizioni, scegliOrdinamento(), P::isRaggruppaImmagini);
}

ElencoArticoli::Tessere QueryArticoli::leggiElenco() const
{
    return m_precedenze.isEmpty() ? ColonneTessera::leggiElenco(m_sql) : Precedenza::leggiElenco(m_sql, m_precedenze);
}

QString QueryArticoli::getChiave() const
{
    const ElencoArticoli::Lettura lettura = getLettura();
    QString chiave = m_sql.getChiave() + TestoSql{lettura.sql, lettura.valori}.getChiave();
    for (const Precedenza &precedenza : m_precedenze)
        chiave += precedenza.getChiave();
    return chiave;
}

void QueryArticoli::leggiSelezione()
{
    QStringList &selezione = m_richiesta.selezione;
    if (P::isCategoriaDaArticolo)
        m_azienda = std::exchange(selezione, {}).value(0);
    if (P::isMultiazienda && m_ordine)
        m_azienda = m_ordine->getAzienda();

    static constexpr std::pair<Chiave, Speciale> SPECIALI[] = {
        {MCatalogo::CATEGORIA_PROMOZIONE, Speciale::Promozione}, {MCatalogo::CATEGORIA_SCONTI, Speciale::Sconti},
        {MCatalogo::CATEGORIA_NOVITA, Speciale::Novita},         {MCatalogo::CATEGORIA_CANVASS, Speciale::Canvass},
        {MCatalogo::CATEGORIA_RECENTI, Speciale::Recenti},       {MCatalogo::CATEGORIA_INORDINE, Speciale::InOrdine},
    };
    for (const auto &[chiave, speciale] : SPECIALI) {
        const QString nome = M::m(chiave);
        if (!nome.isEmpty() && (m_azienda == nome || selezione.value(0) == nome)) {
            m_speciale = speciale;
            if (!selezione.isEmpty())
                selezione.first().clear();
            break;
        }
    }
    m_scelte = selezione.mid(0, P::categorieAbilitate);
}

bool QueryArticoli::isCategoriaScelta() const
{
    return std::ranges::any_of(m_scelte, [](const QString &scelta) { return !scelta.isEmpty(); });
}

void QueryArticoli::filtraCategorie()
{
    // The smallest category leads the search; a plus keeps the others from doing so.
    int guida = -1;
    int minimo = CATEGORIA_GRANDE;
    for (int indice = 0; indice < m_scelte.size(); ++indice) {
        const int articoli = m_scelte[indice].isEmpty() ? minimo : contaFinoAGrande(indice + 1, m_scelte[indice]);
        if (articoli < minimo) {
            minimo = articoli;
            guida = indice;
        }
    }
    for (int indice = 0; indice < m_scelte.size(); ++indice) {
        if (m_scelte[indice].isEmpty())
            continue;
        const QString righe = u"SELECT articolo FROM categorie WHERE livello = %1 AND categoria = %2"_s.arg(
            QString::number(indice + 1), m_sql.lega(m_scelte[indice]));
        m_condizioni.append(indice == guida ? u"articoli.id IN (%1)"_s.arg(righe)
                            : guida < 0     ? u"+articoli.id IN (%1)"_s.arg(righe)
                                            : u"EXISTS (%1 AND articolo = articoli.id)"_s.arg(righe));
    }

    for (int indice = int(P::categorieAbilitate); indice < m_richiesta.selezione.size(); ++indice) {
        const auto virtuale = GestoreCategorie::getCategoriaVirtuale(indice + 1);
        auto condizione = virtuale ? virtuale->getQuery(m_richiesta.selezione[indice]) : std::nullopt;
        if (!condizione)
            continue;
        if (!condizione->valori.isEmpty())
            condizione->sql.replace(u'?', m_sql.lega(condizione->valori.first()));
        m_condizioni.append(condizione->sql);
    }
}

void QueryArticoli::filtraSpeciale()
{
    switch (m_speciale) {
    case Speciale::Promozione:
        return m_condizioni.append(u"articoli.offerta = 1"_s);
    case Speciale::Novita:
        return m_condizioni.append(u"articoli.offerta = 2"_s);
    case Speciale::Canvass:
        return m_condizioni.append(u"articoli.offerta = 3"_s);
    case Speciale::Sconti:
        return m_condizioni.append(getScontati());
    case Speciale::Recenti:
        m_condizioni.append(getRecenti());
        break;
    case Speciale::InOrdine: {
        QStringList articoli;
        for (const std::shared_ptr<RigaOrdine> &riga : Ordini::getRigheAttuali())
            articoli.append(riga->getIdArticolo());
        return m_condizioni.append("articoli.id IN "_L1 + m_sql.legaLista(articoli));
    }
    case Speciale::Nessuna:
        break;
    }
    if (P::isNascondiPromozioneSempre && m_richiesta.testo.isEmpty() && m_richiesta.correlato.isEmpty())
        m_condizioni.append(u"articoli.offerta <> 1"_s);
}

QString QueryArticoli::getRecenti()
{
    if (!m_cliente)
        return u"0"_s;
    QString recenti = u"0"_s;
    if (!Preferenze::getPreferenzaBoolean(D::STORICO_ARTICOLO_IGNORA_INTERNO)) {
        QString ordini = "ordini.cliente = "_L1 + m_sql.lega(m_cliente->getId());
        if (const std::shared_ptr<Soggetto> sede = P::isStoricoAppSede ? Ordini::getSede() : nullptr)
            ordini += " AND ordini.sede = "_L1 + m_sql.lega(sede->getId());
        recenti = u"articoli.id IN (SELECT righe.articolo FROM righe JOIN ordini ON righe.ordine = ordini.id "
                  "WHERE %1 AND righe.articolo NOT IN (0, '') GROUP BY righe.articolo "
                  "ORDER BY MAX(ordini.data) DESC LIMIT %2)"_s.arg(
                      ordini, m_sql.lega(Preferenze::getPreferenzaUInt(D::CATEGORIA_RECENTI_NUMERO)));
    }
    if (P::isStoricoArticoloGestionale) {
        const QString storico = StoricoAcquisti::getStoricoArticoliCliente(m_cliente.get());
        recenti += " OR articoli.id IN "_L1 + m_sql.legaLista(storico.split(u',', Qt::SkipEmptyParts));
    }
    return recenti;
}

/// The articles with a special price or a discount that holds today, for all or for the order's customer.
QString QueryArticoli::getScontati()
{
    const qint64 adesso = RegoleSync::getMomentoOfferte();
    const QString fine = m_sql.lega(HelperDate::getDataMaxOrario(adesso));
    const QString inizio = m_sql.lega(HelperDate::getDataMinOrario(adesso));
    const QString cliente = m_sql.lega(m_cliente ? m_cliente->getId() : u"0"_s);
    return u"articoli.codice IN (SELECT articolo FROM sconti WHERE (prezzo > 0 OR (sconti <> '' AND sconti <> '0')) "
           "AND (datainizio = 0 OR datainizio <= %1) AND (datafine = 0 OR datafine >= %2) "
           "AND (soggetto IS NULL OR soggetto = 0 OR soggetto = %3) AND (%4))"_s.arg(
               fine, inizio, cliente, GestoreSconti::getCondizioneGruppo(m_sql, m_cliente.get()));
}

QString QueryArticoli::getScontiCliente()
{
    return "articoli.codice IN "_L1
           + m_sql.legaLista(GestoreSconti::getCodiciArticoloScontiCliente(m_cliente->getId()));
}

void QueryArticoli::filtraRichiesta()
{
    if (!m_richiesta.correlato.isEmpty())
        m_condizioni.append("articoli.correlato <> '' AND articoli.correlato = "_L1
                            + m_sql.lega(m_richiesta.correlato));
    if (!m_richiesta.idEscluso.isEmpty())
        m_condizioni.append("articoli.id <> "_L1 + m_sql.lega(m_richiesta.idEscluso));
    if (!m_richiesta.id.isEmpty())
        m_condizioni.append("articoli.id IN "_L1 + m_sql.legaLista(m_richiesta.id));
    if (!m_richiesta.testo.isEmpty())
        m_condizioni.append(getRicerca());
    // Elsewhere a special entry may stand in its place.
    const bool isAzienda = P::isMultiazienda || m_speciale == Speciale::Nessuna;
    if (isAzienda && !m_azienda.isEmpty())
        m_condizioni.append("articoli.categoria = "_L1 + m_sql.lega(m_azienda));
}

QString QueryArticoli::getRicerca()
{
    const QString &testo = m_richiesta.testo;
    const QString intero = m_sql.lega(testo);
    const auto simile = [this](QStringView colonna, const QString &modello) {
        return colonna.toString() + " LIKE "_L1 + m_sql.lega(modello);
    };

    QStringList casi;
    if (Preferenze::getPreferenzaBoolean(D::RICERCA_DESCRIZIONE)) {
        QStringList parole =
            Preferenze::getPreferenzaBoolean(D::RICERCA_PAROLE_SINGOLE) ? testo.split(u' ') : QStringList{testo};
        for (QString &parola : parole)
            parola = simile(u"articoli.descrizione", contiene(parola));
        const QString unione = Preferenze::getPreferenzaString(D::RICERCA_PAROLE_SINGOLE_ANDOR).trimmed();
        casi.append(u'(' + parole.join(TestoSql::frammento(unione.isEmpty() ? u"AND"_s : unione)) + u')');
    }

    // With several companies a code begins with that of its company and a hyphen, which may be left out.
    if (P::isMultiazienda && Preferenze::getPreferenzaBoolean(D::MULTIAZIENDA_RICERCA_PREFISSO)) {
        casi.append(simile(u"articoli.codice", u"%-"_s + (P::isCodiceLike ? contiene(testo) : testo)));
        if (testo.contains(u'-')) // from its start, for 11-20 has 1-20 in it, too
            casi.append(simile(u"articoli.codice", P::isCodiceLike ? testo + u'%' : testo));
    } else {
        casi.append(P::isCodiceLike ? simile(u"articoli.codice", contiene(testo)) : "articoli.codice = "_L1 + intero);
    }

    const bool isParte = P::isCodiceLike && P::isBarcodeLike;
    const QString barcode = isParte ? simile(u"barcode", contiene(testo)) : "barcode = "_L1 + intero;
    casi.append("articoli."_L1 + barcode);
    if (P::isBarcodeMultipli) {
        const QString articoli = u"(SELECT articolo FROM varianti WHERE barcode <> '' AND %1)"_s;
        const QString uguali = articoli.arg("barcode = "_L1 + intero);
        casi.append("articoli.id IN "_L1 + uguali);
        if (isParte) // a whole one is no part of another
            casi.append("NOT EXISTS "_L1 + uguali + " AND articoli.id IN "_L1 + articoli.arg(barcode));
    }
    if (P::isCercaDettagli)
        casi.append(simile(u"articoli.nota2", contiene(testo)));
    if (testo.size() > 8 && Preferenze::getPreferenzaBoolean(D::BARCODE_RIDOTTO_8)) {
        casi.append("articoli.barcode = "_L1 + m_sql.lega(testo.first(8)));
        casi.append(simile(u"articoli.barcode", u'_' + testo.first(7)));
    }
    return casi.join(" OR "_L1);
}

void QueryArticoli::filtraImpostazioni()
{
    const bool isInOrdine = m_speciale == Speciale::InOrdine;
    if (!P::isMostraNascostiSempre && !(isInOrdine && (P::isMostraNascostiModifica || P::isVincolaQuantita)))
        m_condizioni.append(u"articoli.nascosto = 0"_s);
    // What the open order holds need not be on offer, or no longer. Nobody could take it out unseen.
    if (isInOrdine)
        return;

    if (P::isNascondiPromozione && m_speciale != Speciale::Promozione && isCategoriaScelta()
        && m_richiesta.correlato.isEmpty())
        m_condizioni.append(u"articoli.offerta <> 1"_s);
    if (P::isNascondiIndisponibili) {
        const QString &campo = P::nascondiIndisponibiliCampo;
        const bool isNumerico = campo == "numerico1"_L1 || campo == "numerico2"_L1;
        m_condizioni.append(u"articoli.%1 <> 0"_s.arg(isNumerico ? campo : u"disponibilita"_s));
    }
    if (P::isArticoliNascondiPrezzoZero && m_speciale != Speciale::Canvass && m_ordine)
        filtraPrezzoZero();
    if (m_cliente && isAccesaPerDocumento(D::ARTICOLI_FILTRA_SCONTI_CLIENTE))
        m_condizioni.append(getScontiCliente());
    if (P::isFiltraInsegna)
        filtraInsegna();
    if (Preferenze::getPreferenzaBoolean(D::ARTICOLI_FILTRA_FOTO))
        m_condizioni.append(u"articoli.immagine <> ''"_s);
    const QString propria =
        Preferenze::getPreferenzaString(D::ARTICOLI_CONDIZIONE_CUSTOM, {}, false, Ordini::getTipoDocumentoCorrente());
    if (!propria.isEmpty())
        m_condizioni.append(TestoSql::frammento(propria));
}

void QueryArticoli::filtraPrezzoZero()
{
    QString regola = u"articoli.prezzo > 0"_s;
    if (!m_colonne.getListini().isEmpty()) {
        const QString prezzi = "SELECT articolo FROM listini WHERE quantita = 0 AND prezzo > 0 AND codice IN "_L1
                               + m_sql.legaLista(m_colonne.getListini());
        // For the whole catalogue one pass over the prices is quicker than a search for each article.
        const bool isTutto = m_speciale == Speciale::Nessuna && !isCategoriaScelta() && m_richiesta.testo.isEmpty()
                             && m_richiesta.correlato.isEmpty() && m_richiesta.id.isEmpty();
        regola = (isTutto ? u"+articoli.id IN (%1)"_s : u"EXISTS (%1 AND articolo = articoli.id)"_s).arg(prezzi);
    }
    if (m_cliente && P::isScontiAbilitati && Preferenze::getPreferenzaBoolean(D::ARTICOLI_NASCONDI_PREZZO_ZERO_SCONTI))
        regola += " OR "_L1 + getScontiCliente();
    m_condizioni.append(regola);
}

/// Articles that are meant for some groups of customers only.
void QueryArticoli::filtraInsegna()
{
    const QString insegna = Ordini::getInsegnaSoggetto();
    const QStringList gruppi = insegna.split(u',', Qt::SkipEmptyParts);
    if (insegna.isEmpty() ? !isAccesaPerDocumento(D::ARTICOLI_FILTRA_INSEGNA_SEMPRE) : gruppi.isEmpty())
        return;
    QString regola = u"IFNULL(articoli.gruppo, '') = ''"_s;
    for (const QString &gruppo : gruppi)
        regola += " OR articoli.gruppo LIKE "_L1 + m_sql.lega(contiene(gruppo));
    m_condizioni.append(regola);
}

/// Answers the ending of the statement, without the values that a pass over another table gives.
QString QueryArticoli::scegliOrdinamento()
{
    const bool isSpeciale = m_speciale != Speciale::Nessuna;
    if (!P::campoOrdinaCustom.isEmpty()
        && (!isSpeciale || Preferenze::getPreferenzaBoolean(D::ARTICOLI_ORDINA_CUSTOM_FORZA))) {
        const bool isDecrescente = P::campoOrdinaCustom == "prezzo DESC"_L1;
        if ((isDecrescente || P::campoOrdinaCustom == "prezzo ASC"_L1) && m_colonne.isListinoUnico()
            && !P::isRaggruppaImmagini) {
            m_precedenze.append(Precedenza::prezzo(m_colonne.getListini().first(), isDecrescente));
            return {};
        }
        // The price is the one on the tile, whichever list it comes from.
        static const QRegularExpression prezzo(u"(?<![.\\w'])prezzo\\b"_s, QRegularExpression::CaseInsensitiveOption);
        return " ORDER BY "_L1 + TestoSql::frammento(QString(P::campoOrdinaCustom).replace(prezzo, u"minimo"_s));
    }
    QStringList colonne;
    const bool isPerCategoria = P::isOrdinaCategoria && !isSpeciale;
    if (isPerCategoria) {
        colonne = m_colonne.getNomiCategorie().mid(0, P::maxOrdinaCategorie);
        if (!P::isRaggruppaImmagini && !P::isCategoriaDaArticolo) {
            for (int indice = 0; indice < colonne.size(); ++indice) {
                if (m_scelte.value(indice).isEmpty()) // else all are in the same
                    m_precedenze.append(Precedenza::categoria(indice + 1));
            }
            colonne.clear();
        }
    }
    if (!isPerCategoria && !P::isOrdinaIgnoraOrdinamento)
        colonne.append(P::isRaggruppaImmagini ? u"ordinamento"_s : u"articoli.ordinamento"_s);
    else if (colonne.isEmpty() && !P::isOrdinaCodice && !P::isRaggruppaImmagini && isPosizioneUnica())
        colonne.append(u"articoli.ordinamento"_s); // changes nothing, but the index begins with it
    if (!P::isOrdinaCodice)
        colonne.append(u"articoli.descrizione"_s);
    colonne.append(u"articoli.codice"_s);
    return " ORDER BY "_L1 + colonne.join(", "_L1);
}

TestoSql QueryArticoli::getRicercaEstesa(const ElencoArticoli &elenco, const QString &testo)
{
    TestoSql sql;
    const QString campo = TestoSql::frammento(Preferenze::getPreferenzaString(D::RICERCA_ESTENDI));
    QStringList casi = {u"0"_s};
    for (const QString &parola : testo.split(u' ', Qt::SkipEmptyParts))
        casi.append(campo + "LIKE "_L1 + sql.lega(contiene(parola)));
    QStringList trovati;
    for (const qint64 id : elenco.getTessere().getArticoli())
        trovati.append(QString::number(id));

    QStringList condizioni = {casi.join(" OR "_L1), "articoli.id NOT IN "_L1 + sql.legaLista(trovati),
                              u"articoli.nascosto = 0"_s};
    const std::shared_ptr<Ordine> ordine = P::isMultiazienda ? Ordini::getOrdine() : nullptr;
    if (ordine && !ordine->getAzienda().isEmpty())
        condizioni.append("articoli.categoria = "_L1 + sql.lega(ordine->getAzienda()));
    if (const QString propria = Preferenze::getPreferenzaString(D::RICERCA_ESTENDI_WHERE); !propria.isEmpty())
        condizioni.append(TestoSql::frammento(propria));
    const QString coda = Preferenze::getPreferenzaString(D::RICERCA_ESTENDI_ORDER);
    ColonneTessera().scriviElenco(sql, condizioni,
                                  coda.isEmpty() ? u" ORDER BY articoli.rowid"_s : TestoSql::frammento(coda), false);
    return sql;
}
