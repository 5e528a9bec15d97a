#include "sync/FileIncrementale.h"

#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/immagini/GestoreImmaginiAsincrone.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "control/scarico/Riconoscimento.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "sync/HelperSync.h"
#include "sync/ImportazioneClienti.h"
#include "sync/Testi.h"

using namespace Qt::StringLiterals;

namespace {
constexpr qsizetype ELEMENTI_PER_RIGA = 50;

/// As it is stored.
QString leggiCodiceArticolo(const ElementoXML &xml, const char *campo)
{
    return Testo<50>(HelperXML::getString(xml, campo));
}

/// An empty code names nobody: it is what all customers have that the agent has made.
template<class Tipo>
std::shared_ptr<Tipo> getDaCodice(const QString &codice, bool isDoppiAmmessi = false)
{
    constexpr bool isArticolo = std::is_same_v<Tipo, Articolo>;
    if (codice.isEmpty())
        return nullptr;
    const ListaDi<Tipo> trovati = ResolverGenerico::getInstance().getLista<Tipo>(
        u"SELECT * FROM %1 WHERE codice = ? AND %2 ORDER BY rowid DESC LIMIT 2"_s.arg(
            Tipo::tabella().nome(), isArticolo ? "1"_L1 : ImportazioneClienti::NON_SEDE),
        {codice});
    if (trovati.size() > 1 && !isDoppiAmmessi)
        throw Errore(u"Codice duplicato in %1: %2"_s.arg(isArticolo ? u"Articoli"_s : u"Soggetti"_s, codice));
    return trovati.value(0);
}

QString getPartitaIva(const ElementoXML &xml)
{
    return Testo<13>(HelperXML::getString(xml, "pi")); // as it is stored
}

QString getNome(const ElementoXML &xml)
{
    return Riconoscimento::getNome(getPartitaIva(xml), HelperXML::getString(xml, "den"));
}

/// Whom the agent has made, and who now comes with the company's code: he is known by his VAT number, and where others
/// have it too, by his name. One whom he has deleted since would stay hidden.
std::shared_ptr<Soggetto> getNuovoDellAgente(const QString &partitaIva, const QString &nome, bool isSolo)
{
    if (ImportazioneClienti::isDiPrivato(partitaIva))
        return nullptr;
    ListaDi<Soggetto> trovati = ResolverGenerico::getInstance().getLista<Soggetto>(
        u"SELECT * FROM soggetti WHERE partitaiva = ? AND %1 AND %2 AND COALESCE(nascosto, 0) = 0"_s.arg(
            QLatin1StringView(Soggetto::SENZA_CODICE), ImportazioneClienti::NON_SEDE),
        {partitaIva});
    if (!isSolo || trovati.size() > 1) {
        trovati.removeIf([&](const std::shared_ptr<Soggetto> &cliente) {
            return Riconoscimento::getNome(partitaIva, cliente->getDenominazione()) != nome;
        });
    }
    return trovati.size() == 1 ? trovati.first() : nullptr; // of several nobody knows who is meant
}
} // namespace

bool FileIncrementale::isLeggibile(const FileXML &file, const QString &tipo)
{
    const QByteArray nome = tipo.toUtf8();
    const QList<ElementoXML> elementi = file.perNome.value(nome);
    if (elementi.isEmpty())
        return std::ranges::none_of(file.figli,
                                    [&nome](const ElementoXML &xml) { return !!xml.child(nome.constData()); });
    return std::ranges::any_of(elementi, [codice = tipo == DISPONIBILITA ? "art" : "cod"](const ElementoXML &xml) {
        return !HelperXML::getString(xml, codice).isEmpty();
    });
}

void FileIncrementale::svuota(const QString &tipo, Percorso &percorso)
{
    const auto vecchi = std::make_shared<QStringList>();
    const auto raccogli = [vecchi](const Riga &riga) { vecchi->append(riga.getTesto(0)); };
    if (tipo == ARTICOLI) {
        percorso.perRighe(u"articoli"_s, u"id"_s, u"1"_s, raccogli).perOgni(vecchi, [](const QString &id) {
            ManutenzioneDB::eliminaArticolo(id, ManutenzioneDB::SeNominato::Resta);
        });
        // Those that are left stand in orders, which need their prices until they come again.
        percorso.aggiornaRighe(u"articoli"_s, u"nascosto = 1"_s).poi([] {
            ResolverGenerico::getInstance().eseguiQueryUpdate(u"DELETE FROM categorie"_s);
        });
    } else if (tipo == CLIENTI) {
        const QString condizione = "codice <> '' AND "_L1 + ImportazioneClienti::NON_SEDE; // branches go with them
        percorso.perRighe(u"soggetti"_s, u"id"_s, condizione, raccogli).perOgni(vecchi, [](const QString &id) {
            // Where the user's own deletions hide, no download would show him again.
            if (!PreferenzeStatiche::isClientiNascondiSeElimina || !Soggetto::isNominato(id))
                ManutenzioneDB::eliminaSoggetto(id);
        });
    } else {
        percorso.aggiornaRighe(u"articoli"_s, u"disponibilita = 0"_s);
    }
}

QSet<QString> FileIncrementale::getPartiteIvaAltrui()
{
    const QStringList altrui = ResolverGenerico::getInstance().getValoriCampoQuery(
        u"SELECT DISTINCT partitaiva FROM soggetti WHERE codice <> '' AND %1 AND partitaiva IN"
        " (SELECT partitaiva FROM soggetti WHERE partitaiva <> '' AND %2)"_s.arg(
            QLatin1StringView(Soggetto::IN_ELENCO), QLatin1StringView(Soggetto::SENZA_CODICE)));
    return {altrui.begin(), altrui.end()};
}

void FileIncrementale::applica(const FileXMLPtr &file, const QSet<QString> &partiteIvaAltrui, Percorso &percorso,
                               const ProgressListenerPtr &listener)
{
    const auto questo = std::make_shared<FileIncrementale>();
    questo->m_partiteIvaAltrui = partiteIvaAltrui;
    questo->m_file = file;
    questo->m_listener = listener;
    questo->m_isDoppiAmmessi = Preferenze::getPreferenzaBoolean(Definizioni::INCREMENTALE_POP_MAPPA);
    const auto codici = std::make_shared<QHash<QString, QString>>(); // by VAT number, and by name
    const auto confronta = [questo, codici](const ElementoXML &xml) {
        const QString codice = HelperXML::getString(xml, "cod"), nome = getNome(xml);
        const QString chi = codice.isEmpty() ? nome : codice;
        for (const QString &chiave : {getPartitaIva(xml), nome}) {
            if (codici->value(chiave, chi) != chi)
                questo->m_partiteIvaAltrui.insert(chiave);
            codici->insert(chiave, chi);
        }
    };
    percorso.prepara(file->perNome.value(CLIENTI.toUtf8()), confronta)
        .perOgni(file->figli, std::bind_front(&FileIncrementale::elaboraElementoSingolo, questo))
        .poi([questo] {
            questo->m_nonNumeri.annota(*questo->m_listener);
            if (questo->isConScorta())
                HelperSync::notaScorta(questo->m_file->scritto);
        });
}

void FileIncrementale::elaboraElementoSingolo(const ElementoXML &xml)
{
    const QLatin1StringView nome(xml.name());
    if (nome == ARTICOLI)
        elaboraArticolo(xml);
    else if (nome == CLIENTI)
        elaboraCliente(xml);
    else if (nome == DISPONIBILITA)
        elaboraDisponibilita(xml);
    else if (nome == "xel"_L1)
        eliminaOggetto(xml);
}

void FileIncrementale::elaboraArticolo(const ElementoXML &xml)
{
    auto articolo = getDaCodice<Articolo>(leggiCodiceArticolo(xml, "cod"), m_isDoppiAmmessi);
    conta(m_articoli, !articolo);
    if (!articolo)
        articolo = std::make_shared<Articolo>();
    m_nonNumeri.controlla([&] { articolo->getFromXML(xml, true); });
    articolo->salva();
    m_isScortaVarianti |= PreferenzeStatiche::isVariantiTabella && xml.child("xva");
    if (PreferenzeStatiche::isDownloadImmagini && HelperSync::isImmaginiWorker())
        GestoreImmaginiAsincrone::getInstance().aggiungiImmagini(*articolo, HelperSync::sovrascriviImmagini);
}

void FileIncrementale::elaboraCliente(const ElementoXML &xml)
{
    auto cliente = getDaCodice<Soggetto>(HelperXML::getString(xml, "cod"));
    if (const QString nome = getNome(xml); !cliente && !m_partiteIvaAltrui.contains(nome))
        cliente = getNuovoDellAgente(getPartitaIva(xml), nome, !m_partiteIvaAltrui.contains(getPartitaIva(xml)));
    conta(m_clienti, !cliente);
    if (!cliente)
        cliente = std::make_shared<Soggetto>();
    m_nonNumeri.controlla([&] { cliente->getFromXML(xml); });
    cliente->setDataSospesi(m_file->scritto);
    cliente->setSync(true);
    cliente->salva();
}

void FileIncrementale::elaboraDisponibilita(const ElementoXML &xml)
{
    conta(m_disponibilita, false);
    const QString codice = leggiCodiceArticolo(xml, "art");
    const double quantita = HelperXML::getNumber(xml, "qta");
    try {
        if (!std::isfinite(quantita))
            throw Errore(u"Quantità non valida per "_s + codice);
        if (ResolverGenerico::getInstance().eseguiQueryUpdate(
                u"UPDATE articoli SET disponibilita = ? WHERE codice = ?"_s, {std::max(quantita, 0.0), codice})
            == 0)
            m_listener->info(M::m(MCatalogo::FORNITORE_OGGETTI_INCREMENTALE_ERRORE_DISPONIBILITA) + codice);
        m_isScorta = true;
    } catch (const std::exception &errore) {
        m_listener->info(Errore::da(errore).messaggio());
    }
}

bool FileIncrementale::isConScorta() const
{
    return m_isScorta
           || (m_isScortaVarianti
               && ResolverGenerico::getInstance()
                      .getValoriCampoQuery(
                          u"SELECT 1 FROM sincronizzazioni WHERE codice GLOB 'catalog_xst_*' LIMIT 1"_s)
                      .isEmpty());
}

void FileIncrementale::eliminaOggetto(const ElementoXML &xml)
{
    if (++m_eliminazioni % ELEMENTI_PER_RIGA == 0)
        m_listener->info(u"<elim>Oggetti eliminati: %1"_s.arg(m_eliminazioni));
    const QString codice = HelperXML::getString(xml, "c");
    const QString tipo = HelperXML::getString(xml, "t");
    if (codice.isEmpty())
        return;
    if (tipo == ARTICOLI) {
        if (const auto articolo = getDaCodice<Articolo>(leggiCodiceArticolo(xml, "c"), m_isDoppiAmmessi))
            ManutenzioneDB::eliminaArticolo(articolo->getId(), ManutenzioneDB::SeNominato::Nascosto);
        else
            m_listener->info("<elim_err>Impossibile trovare articolo da eliminare: "_L1 + codice);
    } else if (tipo == CLIENTI) {
        const auto cliente = getDaCodice<Soggetto>(codice);
        if (!cliente)
            m_listener->info("<elim_err_sog>Impossibile trovare soggetto da eliminare: "_L1 + codice);
        else if (Soggetto::isNominato(cliente->getId()))
            m_listener->info("<elim_ref>Soggetto non eliminabile in quanto presente nei documenti: "_L1
                             + cliente->getDenominazione());
        else
            cliente->elimina();
    }
}

void FileIncrementale::conta(Contatore &contatore, bool isCreato)
{
    contatore.creati += isCreato;
    if (++contatore.elaborati % ELEMENTI_PER_RIGA != 0)
        return;
    m_listener->info(u'<' + contatore.tag + "_agg_mod>"_L1
                     + Testi::aggiuntiModificati(contatore.creati, contatore.elaborati));
    m_listener->info(u'<' + contatore.tag + "_res>"_L1
                     + Testi::con(MCatalogo::SYNC_ARTICOLI_RIMANENTI, m_file->figli.size() - contatore.elaborati));
}
