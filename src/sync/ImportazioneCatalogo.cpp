#include "sync/ImportazioneCatalogo.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "control/immagini/GestoreImmaginiAsincrone.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "control/scarico/Percorso.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ImpronteArticoli.h"
#include "objects/clienti/Agente.h"
#include "sync/HelperSync.h"
#include "sync/Testi.h"

using namespace Qt::StringLiterals;

namespace {
/// As it is stored.
QString getCodiceArticolo(const ElementoXML &xml)
{
    return Testo<50>(HelperXML::getString(xml, Articolo::XML_CODICE));
}

/// The oldest first.
QStringList getArticoliConCodice(const QString &codice)
{
    return ResolverGenerico::getInstance().getValoriCampoQuery(
        u"SELECT id FROM articoli WHERE codice = ? AND codice <> '' ORDER BY rowid"_s, {codice});
}

/// The whole catalogue holds the stock, too: what it lacks has none. One that isn't counted (-1) stays so.
void azzeraScorta(const QString &idArticolo)
{
    QStringList colonne{u"disponibilita"_s};
    if (const uint campo = PreferenzeStatiche::disponibilitaSedeCampo; campo == 1 || campo == 2)
        colonne += u"numerico%1"_s.arg(campo);
    for (const QString &colonna : std::as_const(colonne)) {
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"UPDATE articoli SET %1 = 0 WHERE id = ? AND %1 > 0"_s.arg(colonna), {idArticolo});
    }
}
} // namespace

void ImportazioneCatalogo::importa(const FileXMLPtr &file, const ProgressListenerPtr &listener)
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    Testi::annuncia(*listener, M::m(MCatalogo::SYNC_ELABORAZIONE_PRODOTTI));
    if (HelperSync::isVerbose()) {
        listener->info(u"Ottimizzazione lista articoli"_s);
        listener->info("Articoli preesistenti: "_L1 + QString::number(resolver.getNumeroOggetti(u"articoli"_s)));
    }
    controllaAgente(*file, *listener);

    QList<ElementoXML> elementi = file->perNome.value(Articolo::XML_ROOT);
    if (elementi.isEmpty()) {
        elementi = file->perNome.value(Articolo::XML_LEGACY_ROOT);
        if (!elementi.isEmpty())
            listener->info(u"Trovati articoli esportati con la vecchia versione dell'esportatore"_s);
    }
    const auto articoli = file->articoli ? file->articoli : std::make_shared<ArticoliInFila>(elementi);
    m_elementi = articoli->size();
    m_arrivati.reserve(m_elementi);
    m_omonimi.prevedi(m_elementi);
    const auto questa = shared_from_this();
    const auto conta = [questa](const ElementoXML &xml) {
        const QString codice = getCodiceArticolo(xml);
        questa->m_omonimi.conta(codice);
        questa->m_isRiconoscibile = questa->m_isRiconoscibile || !codice.isEmpty()
                                    || !HelperXML::getString(xml, Articolo::XML_DESCRIZIONE).isEmpty();
    };
    const auto controlla = [questa] {
        if (!questa->m_isRiconoscibile)
            throw Errore(u"Nessun articolo trovato"_s);
    };
    Percorso(Percorso::Scrittura::Indivisa)
        .poi(&ImpronteArticoli::prepara)
        .prepara(articoli, conta)
        .poi(controlla)
        .perOgni(articoli,
                 [questa, file, listener](const ElementoXML &xml) { questa->importaArticolo(xml, *listener); })
        .poi([questa, listener] { questa->m_nonNumeri.annota(*listener); })
        .poi([file] { HelperSync::notaScorta(file->scritto); })
        .avvia(listener);
}

void ImportazioneCatalogo::controllaAgente(const FileXML &file, ProgressListener &listener)
{
    using D = Definizioni;
    if (!Modalita::isModalitaAgente() || !Preferenze::getPreferenzaBoolean(D::AGENTE_IMPORTA_DATI))
        return;
    const QList<ElementoXML> agenti = file.perNome.value("xag");
    if (agenti.isEmpty())
        return listener.info(u"Nessun codice agente ricevuto"_s);

    const Preferenze::Gruppo gruppo;
    const auto rifiutaSeControllato = [](Chiave motivo) {
        if (!Preferenze::getPreferenzaBoolean(D::AGENTE_CONTROLLA_CODICE))
            return;
        Preferenze::setPreferenzaBoolean(D::AGENTE_VERIFICATO, false);
        Modalita::setModalita(Modalita::MODALITA_PUBBLICO);
        throw EccezioneUtente(M::m(motivo));
    };
    if (Preferenze::getPreferenzaString(D::CODICE_AGENTE_DANEA).isEmpty())
        rifiutaSeControllato(MCatalogo::AGENTE_NON_INSERITO);
    const QString chiave = HelperSync::getChiaveAgente();
    for (const ElementoXML &xml : agenti) {
        Agente agente;
        agente.getFromXML(xml);
        if (agente.getCodice() != chiave)
            continue;
        Preferenze::setPreferenzaNumber(D::AGENTE_PROVVIGIONE, agente.getProvvigione());
        Preferenze::setPreferenzaString(D::NOME_AGENTE, agente.getDescrizione());
        Preferenze::setPreferenzaBoolean(D::AGENTE_VERIFICATO, true);
        return;
    }
    rifiutaSeControllato(MCatalogo::AGENTE_NON_AUTORIZZATO);
}

void ImportazioneCatalogo::importaArticolo(const ElementoXML &xml, ProgressListener &listener)
{
    constexpr qsizetype NUMERO_ELEMENTI_INFO = 30;
    const QString id = importaArticolo(xml);
    m_arrivati.insert(id.toLongLong());
    if (PreferenzeStatiche::isDownloadImmagini && HelperSync::isImmaginiWorker()) {
        tenta([&] {
            GestoreImmaginiAsincrone::getInstance().aggiungiImmagini(Articolo::getImmagini(xml, id),
                                                                     HelperSync::sovrascriviImmagini);
        });
    }
    if (++m_elaborati % NUMERO_ELEMENTI_INFO == 0) {
        listener.info("<art_aggiunti>"_L1 + Testi::aggiuntiModificati(m_creati, m_elaborati));
        listener.info("<art_rimanenti>"_L1 + Testi::con(MCatalogo::SYNC_ARTICOLI_RIMANENTI, m_elementi - m_elaborati));
    }
}

QString ImportazioneCatalogo::importaArticolo(const ElementoXML &xml)
{
    const QString codice = getCodiceArticolo(xml);
    if (codice.isEmpty() || m_omonimi.isRipetuto(codice))
        return salvaArticolo(xml, m_omonimi.prendi(codice, [&] { return getArticoliConCodice(codice); }));

    const qint64 impronta = ImpronteArticoli::getImpronta(xml);
    const ImpronteArticoli::Salvato salvato = ImpronteArticoli::cerca(codice, impronta);
    if (salvato.isInvariato)
        return salvato.id;
    return salvaArticolo(xml, salvato.id, impronta);
}

QString ImportazioneCatalogo::salvaArticolo(const ElementoXML &xml, const QString &id, std::optional<qint64> impronta)
{
    std::shared_ptr<Articolo> articolo = ResolverGenerico::getInstance().getOggetto<Articolo>(id);
    if (!articolo) {
        articolo = std::make_shared<Articolo>();
        ++m_creati;
    }
    const bool isPulito = m_nonNumeri.controlla([&] { articolo->getFromXML(xml); });
    articolo->salva();
    if (impronta && isPulito)
        ImpronteArticoli::registra(articolo->getId(), *impronta);
    return articolo->getId();
}

bool ImportazioneCatalogo::isCodiceArrivato(const QString &codice) const
{
    const QStringList omonimi = getArticoliConCodice(codice);
    return std::ranges::any_of(omonimi, [this](const QString &id) { return m_arrivati.contains(id.toLongLong()); });
}

void ImportazioneCatalogo::eliminaNonSincronizzati(const ProgressListenerPtr &listener)
{
    struct Rimasto
    {
        QString id;
        QString codice;
        bool isNascosto;
    };
    const auto rimasti = std::make_shared<QList<Rimasto>>();
    const auto raccogli = [questa = shared_from_this(), rimasti](const Riga &riga) {
        if (!questa->m_arrivati.contains(riga.getIntero(0)) && !questa->isCodiceArrivato(riga.getTesto(1)))
            rimasti->append({riga.getTesto(0), riga.getTesto(1), riga.getLogico(2)});
    };
    const auto annuncia = [rimasti, listener] {
        if (!rimasti->isEmpty())
            listener->info(Testi::con(MCatalogo::GESTORESYNC2_ARTICOLI_DA_ELIMINARE, rimasti->size()));
    };
    const auto elimina = [listener](const Rimasto &articolo) {
        using SeNominato = ManutenzioneDB::SeNominato;
        const bool isEliminato = ManutenzioneDB::eliminaArticolo(
            articolo.id, articolo.isNascosto ? SeNominato::Resta : SeNominato::Nascosto);
        if (!isEliminato)
            azzeraScorta(articolo.id);
        if (isEliminato || !articolo.isNascosto) {
            listener->info(M::m(MCatalogo::GESTORESYNC_ELIMINAZIONE_ARTICOLO) + (isEliminato ? " "_L1 : "* "_L1)
                           + articolo.codice);
        }
    };
    Percorso()
        .perRighe(u"articoli"_s, u"id, codice, nascosto"_s, u"1"_s, raccogli)
        .poi(annuncia)
        .perOgni(rimasti, elimina)
        .avvia(listener);
}
