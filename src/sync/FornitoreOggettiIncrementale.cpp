#include "sync/FornitoreOggettiIncrementale.h"

#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/preferenze/Segreti.h"
#include "common/processi/Esito.h"
#include "control/account/GestoreServer.h"
#include "control/account/Modalita.h"
#include "control/scarico/Sequenza.h"
#include "objects/clienti/Soggetto.h"
#include "sync/FileIncrementale.h"
#include "sync/HelperSync.h"
#include "sync/Testi.h"

#include <QCryptographicHash>

using namespace Qt::StringLiterals;

namespace {
using Tipi = FileIncrementale;

QString getPrefisso(const QString &tipo)
{
    return "catalog_"_L1 + tipo + u'_';
}

/// The name with a digest for all that follows its type.
QString getImpronta(const QString &nome)
{
    const QString inizio =
        nome.startsWith("catalog_"_L1) && nome.count(u'_') > 1 ? getPrefisso(nome.section(u'_', 1, 1)) : QString();
    return inizio + QLatin1StringView(QCryptographicHash::hash(nome.toUtf8(), QCryptographicHash::Sha256).toHex());
}

QString getSuffissoArticoli()
{
    QString suffisso = Preferenze::getPreferenzaString(Definizioni::SUFFISSOFILEAGENTE);
    if (suffisso.isEmpty() && Modalita::isModalitaPubblico())
        suffisso = Preferenze::getPreferenzaString(Definizioni::SUFFISSOFILEPUBBLICO);
    return suffisso.isEmpty() ? u"_DEFAULT"_s : suffisso;
}

/// What a user has typed for a suffix must not lead out of the folder, nor cut the address off.
QString getUrlFile(const QString &nome)
{
    if (!HelperFile::isNomeSicuro(nome))
        throw Errore("Nome di file non valido: "_L1 + Segreti::mascheraNome(nome));
    return Prelievo::getUrl(QString::fromLatin1(QUrl::toPercentEncoding(nome, "/")));
}

/// Throws for a text without one name: taken for an index that the journal does not know, a server's excuse would
/// clear the catalogue and bring back the first file's part of it. Blanks would let the stock of new articles go by
/// before them, and the journal would not ask for it again. Only an empty file says that there is nothing.
QStringList getNomiIndice(const QString &testo, const QString &tipo)
{
    QStringList nomi = QString(testo).remove(u'\r').split(u'\n', Qt::SkipEmptyParts);
    const auto isNome = [&tipo](const QString &nome) {
        return nome.endsWith(".xml"_L1, Qt::CaseInsensitive) || nome.startsWith(getPrefisso(tipo));
    };
    if (!nomi.isEmpty() && std::ranges::none_of(nomi, isNome))
        throw Errore(u"File non conforme (indice %1)"_s.arg(tipo));
    nomi.removeIf([](const QString &nome) { return nome.trimmed().isEmpty(); });
    return nomi;
}

void dimentica(const QString &tipo)
{
    ResolverGenerico::getInstance().eseguiQueryUpdate(u"DELETE FROM sincronizzazioni WHERE codice GLOB ?"_s,
                                                      {QString(getPrefisso(tipo) + u'*')});
}

void getProfilo(const ProgressListenerPtr &listener)
{
    const auto fatto = [listener](const std::shared_ptr<Soggetto> &) { listener->completato(); };
    HelperSync::downloadClienteB2B(Esito().dati<std::shared_ptr<Soggetto>>(fatto).inoltra(listener));
}
} // namespace

FornitoreOggettiIncrementale::FornitoreOggettiIncrementale()
{
    setDebug(Preferenze::getPreferenzaString(Definizioni::DEBUG_ARTICOLO));
}

void FornitoreOggettiIncrementale::downloadImpostazioni(const ProgressListenerPtr &listener)
{
    const ProgressListenerPtr esito =
        Esito().info([](const QString &) {}).inoltra(listener).errore([=](const Errore &errore) {
            listener->popupOk(Testi::perImpostazioni(errore));
            listener->completato();
        });
    GestoreServer::chiediServer(Esito().completato([esito] { HelperSync::getPreferenze(esito); }));
}

void FornitoreOggettiIncrementale::elaboraListaAggiornamenti()
{
    PreferenzeStatiche::isDownloadImmagini = HelperSync::isDownloadImmagini();
    const QStringList giornale =
        ResolverGenerico::getInstance().getValoriCampoQuery(u"SELECT codice FROM sincronizzazioni"_s);
    m_aggiornamentiEseguiti = {giornale.begin(), giornale.end()};
    m_aggiornamentiNuovi.clear();
    m_primaVolta.clear();
    m_tipoIndice.clear();

    const auto scaricaIndici = [this] {
        const auto scarica = [questo = shared_from_this(), indici = getListaIndici()](qsizetype i,
                                                                                      const Sequenza::Avanti &seguito) {
            questo->downloadIndice(indici[i], seguito);
        };
        Sequenza::esegui(getListaIndici().size(), scarica,
                         Esito(weak_from_this()).completato([this] { dopoDownloadIndici(); }).inoltra(m_listener));
    };
    downloadImpostazioni(Esito(weak_from_this())
                             .completato(scaricaIndici)
                             .popupOk([this](const QString &testo) { m_listener->info(testo); })
                             .errore([this](const Errore &errore) { m_listener->errore(errore); }));
}

QList<FornitoreOggettiIncrementale::Indice> FornitoreOggettiIncrementale::getListaIndici() const
{
    QList<Indice> indici;
    if (m_isElabora[ARTICOLI])
        indici.append({Tipi::ARTICOLI, getSuffissoArticoli()});
    if (m_isElabora[CLIENTI] && !Preferenze::getPreferenzaString(Definizioni::CODICE_AGENTE_DANEA).isEmpty())
        indici.append({Tipi::CLIENTI, HelperSync::getChiaveAgente()});
    if (m_isElabora[ARTICOLI] && m_isElabora[DISPONIBILITA])
        indici.append({Tipi::DISPONIBILITA, getSuffissoArticoli()});
    return indici;
}

void FornitoreOggettiIncrementale::downloadIndice(const Indice &indice, const std::function<void()> &seguito)
{
    const auto arrivato = [=, this](const QString &testo) {
        leggiIndice(indice, getNomiIndice(testo, indice.tipo));
        seguito();
    };
    const QString nome = getPrefisso(indice.tipo) + indice.suffisso + "_index.txt"_L1;
    const auto guasto = [=, this](const Errore &errore) {
        if (!s_codiceDebug.isEmpty())
            m_listener->info(errore.messaggio());
        else if (indice.tipo == Tipi::ARTICOLI)
            return m_listener->errore(errore);
        else
            m_listener->info(Testi::perGuasto(errore,
                                              indice.tipo == Tipi::CLIENTI ? MCatalogo::SYNC_FILE_SOGGETTI
                                                                           : MCatalogo::SYNC_FILE_DISPONIBILITA,
                                              nome));
        seguito();
    };
    Prelievo::testo(getUrlFile(nome), Esito(weak_from_this()).dati<QString>(arrivato).errore(guasto));
}

void FornitoreOggettiIncrementale::leggiIndice(const Indice &indice, QStringList nuovi)
{
    if (!s_codiceDebug.isEmpty())
        return m_aggiornamentiNuovi.append(nuovi);

    // Articles that start afresh have no stock, whatever the journal says of it.
    const bool isGiornaleValido = indice.tipo != Tipi::DISPONIBILITA || !m_primaVolta.contains(Tipi::ARTICOLI);
    const qsizetype noti = nuovi.removeIf([&](const QString &nome) {
        return isGiornaleValido
               && (m_aggiornamentiEseguiti.contains(nome) || m_aggiornamentiEseguiti.contains(getImpronta(nome)));
    });
    if (noti == 0 && !nuovi.isEmpty()) {
        QStringList serie;
        if (Preferenze::getPreferenzaBoolean(Definizioni::INCREMENTALE_OTTIMIZZA_PRIMA)) {
            const QString inizio = getPrefisso(indice.tipo) + indice.suffisso.section(u'_', 0, 0) + u'_';
            const qsizetype lunghezza = nuovi.size() < 150 ? nuovi.size() : 151;
            for (qsizetype numero = 0; numero < lunghezza; ++numero)
                serie.append(inizio + QString::number(numero) + ".xml"_L1);
        }
        m_primaVolta[indice.tipo].serie = {serie.begin(), serie.end()};
        nuovi = serie + nuovi;
        nuovi.removeDuplicates();
    }
    for (const QString &nome : std::as_const(nuovi))
        m_tipoIndice.insert(nome, indice.tipo);
    m_aggiornamentiNuovi += nuovi;
}

void FornitoreOggettiIncrementale::dopoDownloadIndici()
{
    m_aggiornamentiEseguiti.clear();
    if (!s_codiceDebug.isEmpty())
        return cercaCodiceDebug();
    ProgressListenerPtr(m_listener)->setDati(m_aggiornamentiNuovi);
}

void FornitoreOggettiIncrementale::cercaCodiceDebug()
{
    const auto cerca = [nomi = m_aggiornamentiNuovi, listener = m_listener,
                        codice = s_codiceDebug](qsizetype i, const Sequenza::Avanti &seguito) {
        const QString nome = Segreti::mascheraNome(nomi[i]);
        listener->info("Elaborazione "_L1 + nome);
        const auto arrivato = [=](const FileXMLPtr &file) {
            for (const ElementoXML &xml : file->perNome.value("xar")) {
                if (HelperXML::getString(xml, "cod") == codice)
                    listener->info(codice + " modificato in "_L1 + nome);
            }
            for (const ElementoXML &xml : file->perNome.value("xel")) {
                if (HelperXML::getString(xml, "cam") == codice || HelperXML::getString(xml, "c") == codice)
                    listener->info(codice + " eliminato in "_L1 + nome);
            }
            seguito();
        };
        Prelievo::xml(getUrlFile(nomi[i]), Esito().dati<FileXMLPtr>(arrivato).inoltra(listener));
    };
    Sequenza::esegui(m_aggiornamentiNuovi.size(), cerca, m_listener);
}

void FornitoreOggettiIncrementale::elaboraAggiornamento(const QString &nome)
{
    const ProgressListenerPtr listener = m_listener;
    const QString tipo = m_tipoIndice.value(nome);
    const PrimaVolta primaVolta = m_primaVolta.value(tipo, {.isDaSvuotare = false, .serie = {}});
    if (!primaVolta.serie.isEmpty() && (primaVolta.isSerieCompleta || !primaVolta.serie.contains(nome)))
        return listener->completato();

    const auto arrivato = [=, this, isDaSvuotare = primaVolta.isDaSvuotare](const FileXMLPtr &file) {
        const QString tipoFile = HelperXML::getString(file->radice, "type");
        listener->info("<inc_tipo>File di tipo "_L1 + tipoFile);
        if (tipo == Tipi::CLIENTI)
            m_partiteIvaAltrui.unite(FileIncrementale::getPartiteIvaAltrui());
        Percorso percorso;
        if (isDaSvuotare) {
            if (!FileIncrementale::isLeggibile(*file, tipo))
                throw Errore(u"File non conforme (%1)"_s.arg(tipo));
            // The journal first: should the rest never end, the next run starts afresh again.
            if (tipo != Tipi::DISPONIBILITA)
                percorso.poi([=, questo = shared_from_this()] {
                    tipo == Tipi::ARTICOLI ? questo->resetArticoli() : questo->resetClienti();
                });
            FileIncrementale::svuota(tipo, percorso);
        }
        FileIncrementale::applica(file, m_partiteIvaAltrui, percorso, listener);
        const auto applicato = [=, this, isUltimo = HelperXML::getString(file->radice, "last") == "1"_L1] {
            if (isDaSvuotare)
                m_primaVolta[tipo].isDaSvuotare = false;
            if (isUltimo && m_primaVolta.contains(tipoFile))
                m_primaVolta[tipoFile].isSerieCompleta = true;
            listener->completato();
        };
        percorso.avvia(Esito(weak_from_this()).completato(applicato).inoltra(listener));
    };
    Prelievo::xml(getUrlFile(nome), Esito(weak_from_this()).dati<FileXMLPtr>(arrivato).inoltra(listener));
}

QString FornitoreOggettiIncrementale::getCodiceGiornale(const QString &nome) const
{
    // The names of a series have only what comes before its first "_".
    const QString segreto = Preferenze::getPreferenzaString(Definizioni::SUFFISSOFILEAGENTE);
    const QString inizio = segreto.section(u'_', 0, 0, QString::SectionSkipEmpty);
    return !segreto.isEmpty() && nome.contains(inizio) ? getImpronta(nome) : nome;
}

void FornitoreOggettiIncrementale::getImmaginiArticoliModificati(const ProgressListenerPtr &listener)
{
    if (!m_isElabora[IMMAGINI] || !PreferenzeStatiche::isDownloadImmagini)
        return FornitoreOggetti::getImmaginiArticoliModificati(listener);
    const auto trovate = [listener](const QStringList &nomi) {
        if (HelperSync::isImmaginiWorker())
            listener->info(Testi::conNumero(MCatalogo::SYNC_IMMAGINI_RICONTROLLO, double(nomi.size())));
        const auto immagini = std::make_shared<QList<ImmagineScaricabile>>();
        immagini->reserve(nomi.size());
        Percorso(Percorso::Scrittura::Nessuna)
            .perOgni(nomi,
                     [immagini](const QString &nome) {
                         immagini->append({Prelievo::getUrl(nome), nome});
                     })
            .avvia(Esito().completato([=] { listener->setDati(*immagini); }).inoltra(listener));
    };
    HelperSync::getImmaginiMancanti(Esito().dati<QStringList>(trovate).inoltra(listener));
}

void FornitoreOggettiIncrementale::chiudiAsincrono()
{
    const auto passo = [listener = m_listener](qsizetype i, const Sequenza::Avanti &seguito) {
        const struct
        {
            bool isVoluto;
            void (*scarica)(const ProgressListenerPtr &);
            std::optional<Chiave> annuncio = {};
            bool isNecessario = false;
        } file[] = {
            {Modalita::isModalitaCliente(), &getProfilo},
            {true, &HelperSync::getLogo},
            {PreferenzeStatiche::isScontiAbilitati, &HelperSync::getSconti, MCatalogo::SYNC_DOWNLOAD_SCONTI, true},
            {PreferenzeStatiche::isPagamentiAbilitati, &HelperSync::getPagamenti, MCatalogo::SYNC_DOWNLOAD_PAGAMENTI},
            {PreferenzeStatiche::isSpedizioniAbilitate, &HelperSync::getSpedizioni,
             MCatalogo::SYNC_DOWNLOAD_SPEDIZIONI},
        };
        if (!file[i].isVoluto)
            return seguito();
        if (file[i].annuncio)
            Testi::annuncia(*listener, M::m(*file[i].annuncio));
        const auto guasto = [=, isNecessario = file[i].isNecessario](const Errore &errore) {
            listener->info(errore.messaggio());
            isNecessario ? listener->errore(errore) : seguito();
        };
        file[i].scarica(Esito().completato(seguito).errore(guasto).inoltra(listener));
    };
    Sequenza::esegui(5, passo, m_listener);
}

QStringList FornitoreOggettiIncrementale::getChecks() const
{
    return {u"Articoli"_s, u"Clienti"_s, u"Disponibilità"_s, u"Immagini"_s};
}

void FornitoreOggettiIncrementale::setOpzioni(const QStringList &opzioni)
{
    for (const QString &opzione : opzioni) {
        const QStringList parti = opzione.split(u'=');
        if (const qsizetype parte = getChecks().indexOf(parti.first()); parti.size() == 2 && parte >= 0)
            m_isElabora[size_t(parte)] = parti.last() != "0"_L1;
    }
}

void FornitoreOggettiIncrementale::resetArticoli()
{
    dimentica(Tipi::ARTICOLI);
    dimentica(Tipi::DISPONIBILITA);
}

void FornitoreOggettiIncrementale::resetClienti()
{
    dimentica(Tipi::CLIENTI);
}
