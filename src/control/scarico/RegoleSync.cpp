#include "control/scarico/RegoleSync.h"

#include "common/HelperDate.h"
#include "common/dispositivo/Properties.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/processi/Sfondo.h"
#include "common/rete/Trasferimento.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaArticolo.h"
#include "control/articoli/Articoli.h"
#include "control/ciclo/FunzioniNative.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/clienti/ComparatoreClientiCodicePiva.h"
#include "control/clienti/ComparatoreClientiLegacy.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/Ordini.h"
#include "control/scarico/Percorso.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QCryptographicHash>
#include <QDateTime>
#include <QDir>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
/// When an order was sent. One that another device sent has no moment: its date has to do.
constexpr QLatin1StringView SPEDITO("IFNULL(inviato, IIF(stato = 'I', data, 0))");
/// When the last download ended, by the clock of its server.
constexpr Chiave ULTIMA_SYNC_ORA_SERVER = u"ULTIMA_SYNC_ORA_SERVER";

/// Those of its safety copy too, which may be recovered after the download.
QStringList getArticoliOrdineAperto()
{
    QStringList articoli = AntiCRASH::getNominati(u"art"_s);
    if (const std::shared_ptr<Ordine> ordine = Ordini::getOrdine()) {
        for (const std::shared_ptr<RigaOrdine> &riga : ordine->getRighe(false))
            articoli.append(riga->getIdArticolo());
        // Their quantities may be typed and not be lines yet.
        for (const std::shared_ptr<ArticoloOrdinabile> &unita : AggiuntaArticolo::getArticoliOrdinabiliCorrenti())
            articoli.append(unita->getId());
    }
    return articoli;
}

/// For another thread: a large catalogue has a hundred thousand files.
void togliPresenti(QStringList &nomi, const QDir &immagini, bool isVuotaAssente)
{
    const QStringList elenco = immagini.entryList(QDir::Files | QDir::Hidden, QDir::Unsorted);
    const QSet<QString> presenti(elenco.begin(), elenco.end());
    const auto isPresente = [&](const QString &nome) {
        const bool isFile =
            nome.contains(u'/') ? HelperFile::isNomeSicuro(nome) && immagini.exists(nome) : presenti.contains(nome);
        return isFile && (!isVuotaAssente || QFileInfo(immagini, nome).size() > 0);
    };
    // The picture worker keeps a picture without the folders of its name.
    nomi.removeIf([&](const QString &nome) { return isPresente(nome) || isPresente(nome.section(u'/', -1)); });
}
} // namespace

bool RegoleSync::isDaScaricare()
{
    auto *ciclo = OperazioniPianificateCatalogo::getInstance();
    const std::shared_ptr<FornitoreLogin> login = ciclo ? ciclo->getFornitoreLogin() : nullptr;
    return login && login->isLoginMemorizzato() && Preferenze::getPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA) == 0;
}

bool RegoleSync::isAppleTest()
{
    constexpr qint64 CINQUE_GIORNI = 432'000'000;
    bool isInRevisione = false;
    tenta([&] {
        const QStringList parti = Preferenze::getVersioneStringa().split(u'.');
        if (!Properties::getInstance()->isIos() || parti.size() != 3)
            return;
        const QString data = (parti[0].size() == 2 ? u"20"_s : QString()) + parti[0] + parti[1].rightJustified(2, u'0')
                             + parti[2].rightJustified(2, u'0');
        isInRevisione = QDateTime::currentMSecsSinceEpoch() - HelperDate::getFromYMD(data) <= CINQUE_GIORNI
                        && Preferenze::getPreferenzaBoolean(D::APPLE);
    });
    return isInRevisione;
}

bool RegoleSync::isDownloadImmaginiRuolo()
{
    if (Modalita::isModalitaAgente())
        return Preferenze::getPreferenzaBoolean(D::IMMAGINI_DOWNLOAD_AGENTI);
    if (Modalita::isModalitaCliente())
        return Preferenze::getPreferenzaBoolean(D::IMMAGINI_DOWNLOAD_CLIENTI);
    return Preferenze::getPreferenzaBoolean(D::IMMAGINI_DOWNLOAD_PUBBLICO);
}

bool RegoleSync::isDownloadImmagini()
{
    if (isDownloadImmaginiRuolo() || Preferenze::getPreferenzaBoolean(D::IMMAGINI_DOWNLOAD_FORZATO))
        return true;
    Preferenze::setPreferenzaBoolean(D::IMMAGINI_REMOTE, true);
    PreferenzeStatiche::isImmaginiRemote = true;
    return false;
}

void RegoleSync::getImmaginiMancanti(const ProgressListenerPtr &listener)
{
    const auto lette = std::make_shared<QStringList>();
    const auto leggi = [lette](const Riga &riga) { lette->append(riga.getTesto(0)); };
    const auto scegli = [lette, cartella = PreferenzeStaticheCommon::cartellaImmagini, isTutte = sovrascriviImmagini,
                         isVuotaAssente = PreferenzeStatiche::isControllaImmaginiZero] {
        QStringList nomi = std::exchange(*lette, {});
        nomi.removeDuplicates();
        if (!isTutte)
            togliPresenti(nomi, cartella, isVuotaAssente);
        nomi.sort();
        return nomi;
    };
    const auto rispondi = [listener](const QStringList &nomi) { listener->setDati(nomi); };
    const QString conNome = u"LENGTH(immagine) > 4"_s;
    Percorso(Percorso::Scrittura::Nessuna)
        .perRighe(u"articoli"_s, u"immagine"_s, "nascosto IS NOT 1 AND "_L1 + conNome, leggi)
        .perRighe(u"immaginiaggiuntive"_s, u"immagine"_s, conNome, leggi)
        .perRighe(u"varianti"_s, u"immagine"_s, conNome, leggi)
        .avvia(Esito().completato([=] { Sfondo::esegui(scegli, rispondi); }).inoltra(listener));
}

QStringList RegoleSync::getArticoliReferenziati()
{
    QStringList articoli = ResolverGenerico::getInstance().getValoriCampoQuery(
                               u"SELECT DISTINCT articolo FROM righe WHERE articolo IS NOT NULL"_s)
                           + getArticoliOrdineAperto();
    articoli.removeDuplicates();
    return articoli;
}

bool RegoleSync::isArticoloNominato(const QString &id)
{
    return ResolverGenerico::getInstance().eseguiQueryUpdate(
               u"SELECT EXISTS (SELECT 1 FROM righe WHERE articolo = ?) AS numero"_s, {id})
               > 0
           || getArticoliOrdineAperto().contains(id);
}

std::shared_ptr<ComparatoreClienti> RegoleSync::getComparatoreClienti()
{
    if (Preferenze::getPreferenzaBoolean(D::SYNC_COMPARATORE_CLIENTI_LEGACY))
        return std::make_shared<ComparatoreClientiLegacy>();
    return std::make_shared<ComparatoreClientiCodicePiva>();
}

QString RegoleSync::getChiaveAgente()
{
    const QString codice = Preferenze::getPreferenzaString(D::CODICE_AGENTE_DANEA);
    if (!Preferenze::getPreferenzaBoolean(D::AGENTE_CIFRA_CODICE))
        return codice;
    return QString::fromLatin1(QCryptographicHash::hash(codice.toUtf8(), QCryptographicHash::Md5).toHex());
}

void RegoleSync::disattivaRicercaVeloce()
{
    constexpr uint MASSIMO_RICERCA_AUTOMATICA = 400;
    constexpr uint MASSIMO_CORRELATI = 3000;
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    if (!resolver.isInizializzato())
        return;
    const uint articoli = resolver.getNumeroOggetti(D::TABELLAARTICOLI);
    if (articoli > MASSIMO_RICERCA_AUTOMATICA)
        Preferenze::setPreferenzaVuota(D::RICERCA_AUTOMATICA_SEARCH_INPUT, u"0"_s);
    if (articoli > MASSIMO_CORRELATI && Preferenze::getPreferenzaString(D::CORRELATI_ABILITATI).isEmpty()) {
        Preferenze::setPreferenzaBoolean(D::CORRELATI_ABILITATI, false);
        PreferenzeStatiche::isCorrelatiAbilitati = false;
    }
}

void RegoleSync::notaScorta(qint64 scritto)
{
    ResolverGenerico::getInstance().eseguiQueryUpdate(
        u"UPDATE ordini SET inviato = 0 WHERE id IN (SELECT id FROM ordini WHERE %1 > 0 AND %1 <= ?)"_s.arg(SPEDITO),
        {scritto});
    HelperDisponibilita::azzeraOrdinati();
}

void RegoleSync::notaRiuscita()
{
    const double adesso = double(QDateTime::currentMSecsSinceEpoch());
    const double precedente = Preferenze::getPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA);
    const double inizio = std::min(s_inizio, adesso);
    // What the stock lacks keeps the moment at which it was sent: the next stock may have been written since, also
    // before this download began. Those that were sent while the clock was ahead would count until that date has
    // passed, and those that the stock had by then would count again.
    ResolverGenerico::getInstance().eseguiQueryUpdate(
        u"UPDATE ordini SET inviato = IIF(inviato > 0 OR %1 > ?, MIN(%1, ?), 0)"
        " WHERE id IN (SELECT id FROM ordini WHERE %1 > ?)"_s.arg(SPEDITO),
        {precedente, adesso + 1, std::min(precedente, inizio)});
    Preferenze::setPreferenzaNumber(ULTIMA_SYNC_ORA_SERVER, adesso + double(Trasferimento::getAnticipoServer()));
    Preferenze::setPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA, inizio); // last: a process that is killed forgets no sale
}

qint64 RegoleSync::getMomentoOfferte()
{
    const qint64 adesso = QDateTime::currentMSecsSinceEpoch();
    if (!Modalita::isModalitaCliente())
        return adesso;
    const double ultima = Preferenze::getPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA);
    return std::max(adesso, qint64(Preferenze::getPreferenzaNumber(ULTIMA_SYNC_ORA_SERVER, ultima)));
}

void RegoleSync::svuotaCache()
{
    // Not by a reload of the settings, which would reach into what the user is doing.
    using S = PreferenzeStatiche;
    [](auto &...cache) {
        (cache.svuota(), ...);
    }(S::cacheAliquote, S::cacheCostoUltimo, S::cacheCodiciDaId, S::mappaCodiceCategoriaArticoli,
      S::mappaCodiceDescrizioneArticoli, S::mappaIdFatturatoCliente, S::mappaSospesiScaduti, S::mappaUltimiOrdini);
    HelperDisponibilita::azzeraOrdinati();
    Articoli::svuotaCache(true);
}

void RegoleSync::notificaInizioSync()
{
    s_inizio = double(QDateTime::currentMSecsSinceEpoch());
    if (Preferenze::getPreferenzaBoolean(D::SCHERMO_ACCESO_SYNC))
        FunzioniNative::mantieniAttivo(true);
}

void RegoleSync::notificaFineSyncCatalogo(bool isImmaginiWorker)
{
    if (!isImmaginiWorker || !Preferenze::getPreferenzaBoolean(D::SCHERMO_ACCESO_SYNC_IMMAGINI))
        rilasciaSchermo();
}

void RegoleSync::notificaFineSyncImmagini()
{
    if (!s_isSync)
        rilasciaSchermo();
}

void RegoleSync::rilasciaSchermo()
{
    if (Preferenze::getPreferenzaBoolean(D::SCHERMO_ACCESO_SYNC)
        && !Preferenze::getPreferenzaBoolean(D::SCHERMO_ACCESO_APP))
        FunzioniNative::mantieniAttivo(false);
}
