#include "sync/ravik/ArticoliRavik.h"

#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "control/scarico/Percorso.h"
#include "database/ResolverGenerico.h"
#include "objects/articoli/Articolo.h"
#include "sync/HelperSync.h"
#include "sync/ravik/RigaRavik.h"

#include <QElapsedTimer>
#include <QThreadPool>

using namespace Qt::StringLiterals;

namespace {
struct CampoArticolo
{
    enum : int {
        CODICE,
        DESCRIZIONE,
        UNITA,
        NOTA = 6,
        DISPONIBILITA,
        IVA,
        PRIMA_FOTO,
        STEP = 14,
        PRIMA_DIMENSIONE,
        ORDINAMENTO = 20,
        BARCODE = 22,
        NUMERICO1 = 25,
        NUMERICO2,
        CORRELATO,
    };
    static constexpr int CATEGORIE[] = {3, 4, 5, 21, 23, 24}; ///< levels 1 to 6
    static constexpr uint FOTO = 5;
    static constexpr qsizetype LUNGHEZZA_CODICE = 50; ///< all that is stored of it
};

/// Tells how long the reading took before it completes.
ProgressListenerPtr cronometra(const QString &file, const ProgressListenerPtr &listener)
{
    QElapsedTimer durata;
    durata.start();
    return Esito().inoltra(listener).completato([=] {
        listener->info(
            u"Tempo elaborazione %1 %2 sec"_s.arg(file, HelperNumber::getTesto(double(durata.elapsed()) / 1000)));
        listener->completato();
    });
}
} // namespace

ArticoliRavik::ArticoliRavik(bool isImmagini, bool isSovrascriviImmagini)
    : m_numeroFoto(isImmagini
                       ? int(std::min(Preferenze::getPreferenzaUInt(Definizioni::FOTO_NUMERO_MAX), CampoArticolo::FOTO))
                       : 0),
      m_isOrdinamentoAlfabetico(Preferenze::getPreferenzaBoolean(Definizioni::RAVIK_ORDINAMENTO_ALFABETICO)),
      m_isCategoriaObbligatoria(Preferenze::getPreferenzaBoolean(Definizioni::RAVIK_CATEGORIA_OBBLIGATORIA))
{
    m_immagini.isSovrascrivi = isSovrascriviImmagini;
}

/// Giving back the memory of a large catalogue's prices takes longer than a frame.
ArticoliRavik::~ArticoliRavik()
{
    auto *mappe = new std::pair(std::move(m_prezzi), std::move(m_aggiuntivi));
    if (QThreadPool *pool = QThreadPool::globalInstance())
        pool->start([mappe] { delete mappe; });
    else
        delete mappe;
}

void ArticoliRavik::elaboraListini(const QStringList &linee, const ProgressListenerPtr &listener)
{
    const QString elenco = Preferenze::getPreferenzaString(Definizioni::LISTINI_AUTORIZZATI);
    QStringList autorizzati = elenco.isEmpty() ? QStringList() : elenco.split(u',');
    for (QString &codice : autorizzati)
        codice = codice.trimmed();
    if (autorizzati.size() == 1) {
        Preferenze::setPreferenzaString(Definizioni::LISTINO_DEFAULT, autorizzati.first());
        PreferenzeStatiche::listinoDefault = autorizzati.first();
    }

    listener->info(u"Lettura file listini"_s);
    m_prezzi.emplace();
    const auto leggi = [questi = shared_from_this(), autorizzati](const RigaRavik &riga) {
        questi->elaboraRigaListino(riga, autorizzati);
    };
    Percorso(Percorso::Scrittura::Nessuna)
        .perOgni(linee,
                 RigaRavik::contando({u"<Listini>Elaborati %1 listini su %2"_s, linee.size(), 1}, listener, leggi))
        .avvia(cronometra(u"listini"_s, listener));
}

void ArticoliRavik::elaboraRigaListino(const RigaRavik &riga, const QStringList &autorizzati)
{
    enum { ARTICOLO, LISTINO, PREZZO };
    if (riga.isVuoto(ARTICOLO) || riga.isVuoto(LISTINO) || riga.isVuoto(PREZZO))
        return;
    const QString listino = riga.getTesto(LISTINO);
    if (autorizzati.isEmpty() || autorizzati.contains(listino, Qt::CaseInsensitive))
        (*m_prezzi)[riga.getTesto(ARTICOLO)].append({listino, riga.getNumero(PREZZO)});
}

void ArticoliRavik::elaboraAggiuntivi(const QStringList &linee, const ProgressListenerPtr &listener)
{
    const RigaRavik::Conto conto{u"<Codici>Elaborati %1 codici aggiuntivi su %2"_s, linee.size(), 1};
    const auto leggi = std::bind_front(&ArticoliRavik::elaboraRigaAggiuntivo, shared_from_this());
    Percorso(Percorso::Scrittura::Nessuna)
        .perOgni(linee, RigaRavik::contando(conto, listener, leggi))
        .avvia(cronometra(u"codici aggiuntivi"_s, listener));
}

void ArticoliRavik::elaboraRigaAggiuntivo(const RigaRavik &riga)
{
    enum { ARTICOLO, BARCODE, VARIANTE1 = 4, VARIANTE2, DISPONIBILITA };
    if (riga.getNumeroCampi() <= BARCODE || riga.isVuoto(ARTICOLO))
        return;
    m_aggiuntivi[riga.getTesto(ARTICOLO)].append(
        {riga.getTesto(BARCODE), riga.getTesto(VARIANTE1), riga.getTesto(VARIANTE2), riga.getNumero(DISPONIBILITA)});
}

void ArticoliRavik::elaboraArticoli(const QStringList &linee, qint64 scritto, const ProgressListenerPtr &listener)
{
    listener->info(u"Lettura file articoli"_s);
    listener->info(u"Preparazione prodotti esistenti"_s);
    const auto questi = shared_from_this();
    const auto codici = std::make_shared<QStringList>();
    const auto conosci = [questi, codici](const Riga &riga) {
        QStringList &id = questi->m_esistenti[riga.getTesto(1)].id;
        if (id.isEmpty())
            codici->append(riga.getTesto(1));
        id.append(riga.getTesto(0));
    };
    const auto conta = [questi](const QString &linea) {
        questi->m_omonimi.conta(linea.left(linea.indexOf(u'|')).left(CampoArticolo::LUNGHEZZA_CODICE));
    };
    const auto salva = [questi, listener](const RigaRavik &riga) { questi->elaboraRigaArticolo(riga, *listener); };
    const auto eliminaSeTaciuto = [questi](const QString &codice) {
        const Esistenti esistenti = questi->m_esistenti.take(codice);
        for (const QString &id : esistenti.isNominato ? QStringList() : esistenti.id)
            questi->elimina(id);
    };
    Percorso()
        .perRighe(u"articoli"_s, u"id, codice"_s, u"1"_s, conosci)
        .prepara(linee, conta)
        .perOgni(linee,
                 RigaRavik::contando({u"<Articoli>%1 articoli elaborati su %2"_s, linee.size()}, listener, salva))
        .perOgni(codici, eliminaSeTaciuto)
        .poi([scritto] { HelperSync::notaScorta(scritto); })
        .avvia(listener);
}

void ArticoliRavik::elaboraRigaArticolo(const RigaRavik &riga, ProgressListener &listener)
{
    if (riga.isVuoto(CampoArticolo::CODICE))
        return;
    const QString codice = riga.getTesto(CampoArticolo::CODICE);
    const QString id = prendiEsistente(codice);
    if (riga.isVuoto(CampoArticolo::DESCRIZIONE))
        return;

    QStringList livelli;
    for (const int campo : CampoArticolo::CATEGORIE)
        livelli.append(riga.getTesto(campo));
    const SottolistaDi<Categoria> categorie = m_categorie.getCategorie(livelli);

    std::shared_ptr<Articolo> articolo =
        id.isEmpty() ? nullptr : ResolverGenerico::getInstance().getOggetto<Articolo>(id);
    if (!articolo) {
        articolo = std::make_shared<Articolo>();
        articolo->setCodice(codice);
    }
    if (m_isCategoriaObbligatoria && (categorie ? *categorie : articolo->getCategorieEsterne()).isEmpty())
        return elimina(id);
    articolo->setNascosto(false);
    setCampi(*articolo, riga);
    setImmagini(*articolo, riga, listener);
    articolo->setCategorieEsterne(categorie);
    setListini(*articolo, codice);
    setVarianti(*articolo, codice);
    articolo->salva();
}

QString ArticoliRavik::prendiEsistente(const QString &codice)
{
    const auto esistenti = m_esistenti.find(codice.left(CampoArticolo::LUNGHEZZA_CODICE));
    if (esistenti == m_esistenti.end())
        return {};
    esistenti->isNominato = true;
    return m_omonimi.prendi(esistenti.key(), [&] { return esistenti->id; });
}

void ArticoliRavik::setCampi(Articolo &articolo, const RigaRavik &riga) const
{
    using C = CampoArticolo;
    articolo.setDescrizione(riga.getTesto(C::DESCRIZIONE));
    articolo.setUnitadimisura(riga.getTesto(C::UNITA));
    articolo.setNota(HelperString::rimuoviTag(riga.getTesto(C::NOTA)));
    articolo.setDisponibilita(std::max(0.0, riga.getNumero(C::DISPONIBILITA)));
    articolo.setAliquotaiva(riga.getNumero(C::IVA));
    articolo.setNumerico1(riga.getNumero(C::NUMERICO1));
    articolo.setNumerico2(riga.getNumero(C::NUMERICO2));
    articolo.setCorrelato(riga.getTesto(C::CORRELATO));
    if (m_isOrdinamentoAlfabetico)
        articolo.setCampo3(riga.getTesto(C::ORDINAMENTO));
    else
        articolo.setOrdinamento(HelperNumber::parseInt(riga.getTesto(C::ORDINAMENTO)));
    articolo.setStep(riga.getNumero(C::STEP));
    articolo.setBarcode(riga.getTesto(C::BARCODE));
}

void ArticoliRavik::setImmagini(Articolo &articolo, const RigaRavik &riga, ProgressListener &listener)
{
    ListaDi<ImmagineAggiuntiva> aggiuntive;
    for (int foto = 0; foto < m_numeroFoto; ++foto) {
        if (riga.isVuoto(CampoArticolo::PRIMA_FOTO + foto))
            continue;
        const qint64 dimensione = HelperNumber::getIntRigoroso(riga.getNumero(CampoArticolo::PRIMA_DIMENSIONE + foto));
        const QString nome = m_immagini.accoda(riga.getTesto(CampoArticolo::PRIMA_FOTO + foto), dimensione, listener);
        if (foto == 0) {
            articolo.setImmagine(nome);
        } else {
            aggiuntive.append(std::make_shared<ImmagineAggiuntiva>());
            aggiuntive.last()->setImmagine(nome);
        }
    }
    if (!aggiuntive.isEmpty())
        articolo.setImmaginiAggiuntive(aggiuntive);
}

void ArticoliRavik::setListini(Articolo &articolo, const QString &codice) const
{
    if (!m_prezzi)
        return;
    ListaDi<Listino> listini;
    articolo.setPrezzo(0);
    for (const Prezzo &prezzo : m_prezzi->value(codice)) {
        listini.append(std::make_shared<Listino>());
        listini.last()->setCodice(prezzo.listino);
        listini.last()->setPrezzo(prezzo.prezzo);
        if (prezzo.listino == PreferenzeStatiche::listinoDefault)
            articolo.setPrezzo(prezzo.prezzo);
    }
    if (!listini.isEmpty())
        articolo.setListini(listini);
}

void ArticoliRavik::setVarianti(Articolo &articolo, const QString &codice) const
{
    ListaDi<Variante> varianti;
    for (const Aggiuntivo &aggiuntivo : m_aggiuntivi.value(codice)) {
        const auto variante = std::make_shared<Variante>();
        variante->setBarcode(aggiuntivo.barcode);
        variante->setVariante1(aggiuntivo.variante1);
        variante->setVariante2(aggiuntivo.variante2);
        variante->setDisponibilita(aggiuntivo.disponibilita);
        varianti.append(variante);
    }
    if (!varianti.isEmpty())
        articolo.setVarianti(varianti);
}

void ArticoliRavik::elimina(const QString &id)
{
    if (id.isEmpty())
        return;
    m_eliminati.append(std::make_shared<Articolo>());
    m_eliminati.last()->setId(id);
}
