#include "sync/FileAccessori.h"

#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/CartellaImmagini.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "control/scarico/Percorso.h"
#include "control/scarico/Prelievo.h"
#include "control/scarico/RegoleSync.h"
#include "control/scarico/Sequenza.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/ordini/LetturaXML.h"
#include "objects/ordini/Spedizione.h"
#include "objects/ordini/TipoPagamento.h"
#include "objects/prezzi/Sconto.h"
#include "sync/ImportazioneClienti.h"
#include "sync/NonNumeri.h"
#include "sync/Testi.h"

#include <QFile>
#include <QUrl>

using namespace Qt::StringLiterals;

namespace {
/// A failed request is a line, and the operation completes.
Prelievo::FunzioneErrore tralascia(const ProgressListenerPtr &listener, Chiave assente, const QString &nome)
{
    return [=](const Errore &errore) {
        listener->info(Testi::perGuasto(errore, assente, nome));
        listener->completato();
    };
}

/// A failed request says which file it was about.
Prelievo::FunzioneErrore nomina(const ProgressListenerPtr &listener, const QString &nome)
{
    return [=](const Errore &errore) { listener->errore(Errore(Testi::perGuasto(errore, nome), errore.numero())); };
}

/// A file that has arrived and can't be read ends the operation.
void preleva(const QString &nome, const std::function<void(const FileXMLPtr &)> &arrivato,
             const Prelievo::FunzioneErrore &guasto, const ProgressListenerPtr &listener)
{
    Prelievo::xml(Prelievo::getUrl(nome), Esito().dati<FileXMLPtr>(arrivato).errore(guasto),
                  std::bind_front(&ProgressListener::errore, listener));
}

void getElenco(const QString &nome, qsizetype (*sostituisci)(const ElementoXML &), Chiave ricevuti, Chiave nessuno,
               const ProgressListenerPtr &listener)
{
    const auto arrivato = [=](const FileXMLPtr &file) {
        qsizetype numero = 0;
        NonNumeri nonNumeri;
        nonNumeri.controlla([&] { numero = sostituisci(file->radice); });
        if (numero > 0)
            listener->info(Testi::conNumero(ricevuti, double(numero)));
        nonNumeri.annota(*listener);
        listener->completato();
    };
    const auto guasto = [=](const Errore &errore) {
        HelperURL::isAssente(errore) ? tralascia(listener, nessuno, nome)(errore) : nomina(listener, nome)(errore);
    };
    preleva(nome, arrivato, guasto, listener);
}

/// Reads the elements in slices; then the records take the place of the stored ones.
template<class T>
void sostituisciRighe(const FileXMLPtr &file, const char *elemento, const QString &condizione,
                      const ProgressListenerPtr &listener)
{
    const auto letti = std::make_shared<ListaDi<DBObject>>();
    const auto nonNumeri = std::make_shared<NonNumeri>();
    const auto leggi = [file, letti, nonNumeri](const ElementoXML &xml) {
        letti->append(std::make_shared<T>());
        nonNumeri->controlla([&] { letti->last()->getFromXML(xml); });
    };
    Percorso(Percorso::Scrittura::Nessuna)
        .perOgni(file->perNome.value(elemento), leggi)
        .poi([nonNumeri, listener] { nonNumeri->annota(*listener); })
        .sostituisci(T::tabella(), condizione, {}, letti)
        .avvia(listener);
}

void controllaXML(const QByteArray &byte)
{
    const DocumentoXML documento = HelperXML::analizza(byte);
    HelperXML::controllaElenco(documento->document_element());
}

void getImmaginiCategorie(const QString &file, const ProgressListenerPtr &listener)
{
    const auto rinuncia = [listener](const QString &motivo) {
        listener->info(Testi::con(MCatalogo::CATEGORIE_GRAFICHE_ERRORE_XML, motivo));
        listener->completato();
    };
    if (!QFile::exists(file))
        return rinuncia(u"file non esistente"_s);
    DocumentoXML documento;
    try {
        documento = HelperXML::getXMLdaFileSincrono(file);
    } catch (const std::exception &) {
        return rinuncia(u"xml error"_s);
    }
    if (!documento->document_element())
        return rinuncia(u"xml null"_s);

    QStringList nomi;
    for (const ElementoXML &categoria : HelperXML::getListaElementi(documento->document_element(), "xcg"))
        nomi += HelperXML::getString(categoria, "imm");
    nomi.removeAll(QString());
    const auto preleva = [nomi, listener](qsizetype i, const Sequenza::Avanti &avanti) {
        Prelievo::immagine(nomi[i], Esito().completato(avanti).errore([=](const Errore &errore) {
            listener->info(Testi::con(MCatalogo::CATEGORIE_GRAFICHE_ERRORE_IMMAGINE, errore.messaggio()));
            avanti();
        }));
    };
    Sequenza::esegui(nomi.size(), preleva, listener);
}
} // namespace

void FileAccessori::getPagamenti(const ProgressListenerPtr &listener)
{
    getElenco(u"paym.xml"_s, &sostituisciTabella<TipoPagamento>, MCatalogo::SYNC_PAGAMENTI_RICEVUTI,
              MCatalogo::SYNC_PAGAMENTI_NESSUNO, listener);
}

void FileAccessori::getSpedizioni(const ProgressListenerPtr &listener)
{
    getElenco(u"sped.xml"_s, &sostituisciTabella<Spedizione>, MCatalogo::SYNC_SPEDIZIONI_RICEVUTE,
              MCatalogo::SYNC_SPEDIZIONI_NESSUNO, listener);
}

void FileAccessori::getSconti(const ProgressListenerPtr &listener)
{
    const auto arrivato = [listener](const FileXMLPtr &file) {
        const auto scritti = [listener, numero = file->perNome.value("xsc").size()] {
            if (numero > 0)
                listener->info(Testi::conNumero(MCatalogo::SYNC_SCONTI_ELABORATI, double(numero)));
            listener->completato();
        };
        sostituisciRighe<Sconto>(file, "xsc", u"soggetto IS NULL OR soggetto = 0"_s,
                                 Esito().completato(scritti).inoltra(listener));
    };
    const QString nome = u"sconti.xml"_s;
    preleva(nome, arrivato, tralascia(listener, MCatalogo::GESTORESYNC_FILE_SCONTI_NON_DISPONIBILE, nome), listener);
}

void FileAccessori::getProvvigioni(const ProgressListenerPtr &listener)
{
    const auto arrivato = [listener](const FileXMLPtr &file) {
        sostituisciRighe<Sospeso>(file, "xpr", Sospeso::getCondizioneProvvigioni(), listener);
    };
    const QString nome = "prov"_L1 + RegoleSync::getChiaveAgente() + ".xml"_L1;
    preleva(nome, arrivato, tralascia(listener, MCatalogo::GESTORESYNC_FILE_PROVVIGIONI_NON_DISPONIBILE, nome),
            listener);
}

void FileAccessori::getStatistiche(const ProgressListenerPtr &listener)
{
    const QString nome = "stats_"_L1 + RegoleSync::getChiaveAgente() + ".xml"_L1;
    Prelievo::file(Prelievo::getUrl(nome), PreferenzeStaticheCommon::cartellaImmagini, u"stats.xml"_s,
                   Esito()
                       .errore(tralascia(listener, MCatalogo::GESTORESYNC_FILE_STATISTICHE_NON_DISPONIBILE, nome))
                       .inoltra(listener),
                   {.controlla = &controllaXML});
}

void FileAccessori::getCondizioniVendita(const ProgressListenerPtr &listener)
{
    if (!Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_SECONDA_FIRMA))
        return listener->completato();
    listener->info(M::m(MCatalogo::CONDIZIONI_DOWNLOAD));
    const auto preleva = [listener](qsizetype i, const Sequenza::Avanti &avanti) {
        const QString nome = i == 0 ? u"condizioni.txt"_s : u"condizioni.png"_s;
        Prelievo::file(Prelievo::getUrl(nome), CartellaImmagini::getDellAccount(), nome,
                       Esito().completato(avanti).errore(nomina(listener, nome)).inoltra(listener), {});
    };
    Sequenza::esegui(2, preleva, listener);
}

void FileAccessori::getCategorieGrafiche(const ProgressListenerPtr &listener)
{
    listener->info(M::m(MCatalogo::CATEGORIE_GRAFICHE_DOWNLOAD));
    const QString nome = u"categories.xml"_s;
    const QString cartella = PreferenzeStaticheCommon::cartellaImmagini;
    const auto isArrivato = std::make_shared<bool>();
    const auto controlla = [isArrivato](const QByteArray &byte) {
        *isArrivato = true;
        controllaXML(byte);
    };
    const auto guasto = [=](const Errore &errore) {
        if (*isArrivato || PreferenzeStatiche::isCategorieGrafiche) {
            listener->info(Testi::con(MCatalogo::CATEGORIE_GRAFICHE_ERRORE_XML,
                                      *isArrivato ? u"xml error"_s : errore.messaggio()));
        }
        listener->completato();
    };
    Prelievo::file(Prelievo::getUrl(nome), cartella, nome,
                   Esito().completato([=] { getImmaginiCategorie(cartella + u'/' + nome, listener); }).errore(guasto),
                   {.controlla = controlla});
}

void FileAccessori::getLogo(const ProgressListenerPtr &listener)
{
    const QString nome = Preferenze::getPreferenzaString(Definizioni::LOGO_NOMEFILE);
    const QString immagini = PreferenzeStaticheCommon::cartellaImmagini;
    const auto isIn = [&nome](const QString &cartella) {
        return HelperFile::isNomeSicuro(nome) && QFile::exists(cartella + u'/' + nome);
    };
    if (nome.isEmpty() || isIn(HelperFile::getCartellaApp()) || isIn(immagini))
        return listener->completato();
    listener->info(M::m(MCatalogo::SYNC_DOWNLOAD_LOGO));
    Prelievo::file(Prelievo::getUrl(u'/' + nome), immagini, nome, listener, {});
}

void FileAccessori::downloadClienteB2B(const ProgressListenerPtr &listener)
{
    const QString url = ImportazioneClienti::getUrlProfilo();
    const auto rinuncia = [=](const Errore &errore) {
        listener->info(Testi::perGuasto(errore, MCatalogo::SYNC_NESSUN_PROFILO, QUrl(url).fileName()));
        listener->setDati(std::shared_ptr<Soggetto>());
    };
    const auto arrivato = [listener](const FileXMLPtr &file) {
        const std::shared_ptr<Soggetto> cliente = ImportazioneClienti::importaProfilo(*file, *listener);
        if (!cliente)
            listener->info(M::m(MCatalogo::SYNC_NESSUN_PROFILO));
        listener->setDati(cliente);
    };
    Prelievo::xml(url, Esito().dati<FileXMLPtr>(arrivato).errore(rinuncia));
}
