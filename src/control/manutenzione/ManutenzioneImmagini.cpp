// The maintenance of the account's picture folder.
#include "control/manutenzione/ManutenzioneDB.h"

#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/processi/Sfondo.h"
#include "common/testi/MCatalogo.h"
#include "control/scarico/Percorso.h"
#include "control/scarico/Prelievo.h"
#include "control/scarico/RegoleSync.h"
#include "control/scarico/Sequenza.h"
#include "objects/articoli/Articolo.h"

#include <QDir>

using namespace Qt::StringLiterals;

namespace {
/// Those that the application uses without a record.
QStringList getImmaginiFisse(const QDir &cartella)
{
    QStringList nomi{Preferenze::getPreferenzaString(Definizioni::LOGO_NOMEFILE),
                     PreferenzeStatiche::immagineDefault,
                     u"condizioni.png"_s,
                     u"bannerCustom.jpg"_s,
                     u"catalogoCustom.jpg"_s,
                     u"ordiniCustom.jpg"_s};
    if (const QString categorie = cartella.filePath(u"categories.xml"_s); QFile::exists(categorie)) {
        const DocumentoXML documento = HelperXML::getXMLdaFileSincrono(categorie);
        for (const ElementoXML &categoria : HelperXML::getListaElementi(documento->document_element(), "xcg"))
            nomi += HelperXML::getString(categoria, "imm");
    }
    return nomi;
}

/// For another thread. Only the folder's own files can go, and a name with a path may lie there by its last part.
QStringList getImmaginiSuperflue(const QDir &cartella, const QStringList &nomi)
{
    QSet<QString> usate;
    for (const QString &nome : nomi)
        usate.insert(nome.sliced(std::max(nome.lastIndexOf(u'/'), nome.lastIndexOf(u'\\')) + 1));
    QStringList superflue = cartella.entryList({u"*.jpg"_s, u"*.jpeg"_s, u"*.png"_s}, QDir::Files, QDir::Unsorted);
    superflue.removeIf([&usate](const QString &nome) { return usate.contains(nome); });
    return superflue;
}

void eliminaImmagini(const QDir &cartella, const QStringList &nomi, const ProgressListenerPtr &listener)
{
    if (!nomi.isEmpty())
        listener->info(u"%1 (%2)"_s.arg(M::m(MCatalogo::SYNC_ELIMINAZIONE_IMMAGINI), QString::number(nomi.size())));
    const auto elimina = [cartella](const QString &nome) {
        QFile::remove(cartella.filePath(nome));
        if (PreferenzeStatiche::isAnteprime)
            QFile::remove(cartella.filePath("thumbs/"_L1 + nome));
    };
    Percorso(Percorso::Scrittura::Nessuna).perOgni(nomi, elimina).avvia(listener);
}
} // namespace

void ManutenzioneDB::eliminaImmaginiNonUtilizzate(const ProgressListenerPtr &listener)
{
    const QString cartella = PreferenzeStaticheCommon::cartellaImmagini;
    if (cartella.isEmpty())
        return listener->completato();
    const auto usate = std::make_shared<QStringList>();
    Percorso lettura(Percorso::Scrittura::Nessuna);
    lettura.poi([=] { *usate = getImmaginiFisse(cartella); });
    for (const QString &tabella : {u"articoli"_s, u"immaginiaggiuntive"_s, u"categorie"_s, u"varianti"_s}) {
        lettura.perRighe(tabella, u"immagine"_s, u"immagine <> ''"_s,
                         [usate](const Riga &riga) { usate->append(riga.getTesto(0)); });
    }
    const auto lette = [=] {
        // After an account switch, some of the names were another company's.
        if (cartella != PreferenzeStaticheCommon::cartellaImmagini)
            return listener->completato();
        Sfondo::esegui([=] { return getImmaginiSuperflue(cartella, std::exchange(*usate, {})); },
                       [=](const QStringList &nomi) { eliminaImmagini(cartella, nomi, listener); });
    };
    lettura.avvia(Esito().completato(lette).inoltra(listener));
}

void ManutenzioneDB::scaricaImmaginiArticolo(const QString &codice, const ProgressListenerPtr &listener)
{
    const ListaDi<Articolo> articoli =
        ResolverGenerico::getInstance().getLista<Articolo>(u"SELECT * FROM articoli WHERE codice = ?"_s, {codice});
    if (articoli.size() != 1)
        return;
    if (articoli.first()->getImmagine().isEmpty())
        return listener->errore(Errore(u"Articolo senza immagine"_s));

    // Its own are not deleted first: each stays until a whole one has come.
    QStringList sue{articoli.first()->getImmagine()};
    for (const std::shared_ptr<ImmagineAggiuntiva> &immagine : articoli.first()->getImmaginiAggiuntive())
        sue += immagine->getImmagine();
    const auto preleva = [sue, listener](const QStringList &mancanti) {
        QStringList nomi = sue + mancanti;
        nomi.removeDuplicates();
        Sequenza::esegui(
            nomi.size(),
            [nomi](qsizetype i, const Sequenza::Avanti &avanti) {
                Prelievo::immagine(nomi[i], Esito().comunque(avanti));
            },
            Esito().comunque([listener] {
                listener->popupOk(u"Completato"_s);
                listener->completato();
            }));
    };
    RegoleSync::getImmaginiMancanti(Esito().dati<QStringList>(preleva).inoltra(listener));
}
