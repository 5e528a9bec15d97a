// The maintenance of the account's picture folder.
#include "control/manutenzione/ManutenzioneDB.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "control/scarico/Percorso.h"
#include "control/scarico/Prelievo.h"
#include "control/scarico/RegoleSync.h"
#include "control/scarico/Sequenza.h"
#include "objects/articoli/Articolo.h"

#include <QDir>

using namespace Qt::StringLiterals;

namespace {
/// The names of the records, and those that the application uses without one.
QSet<QString> getImmaginiUsate(const QDir &cartella)
{
    QStringList nomi{Preferenze::getPreferenzaString(Definizioni::LOGO_NOMEFILE),
                     PreferenzeStatiche::immagineDefault,
                     u"condizioni.png"_s,
                     u"bannerCustom.jpg"_s,
                     u"catalogoCustom.jpg"_s,
                     u"ordiniCustom.jpg"_s};
    const auto aggiungi = [&nomi](const QString &tabella) {
        nomi += ResolverGenerico::getInstance().getValoriCampoQuery(u"SELECT DISTINCT immagine FROM "_s + tabella);
    };
    for (const QString &tabella : {u"articoli"_s, u"immaginiaggiuntive"_s, u"categorie"_s})
        aggiungi(tabella);
    tenta([&] { aggiungi(u"varianti"_s); });
    if (const QString categorie = cartella.filePath(u"categories.xml"_s); QFile::exists(categorie)) {
        const DocumentoXML documento = HelperXML::getXMLdaFileSincrono(categorie);
        for (const ElementoXML &categoria : HelperXML::getListaElementi(documento->document_element(), "xcg"))
            nomi += HelperXML::getString(categoria, "imm");
    }

    // Only the folder's own files can go, and a name with a path may lie there by its last part.
    QSet<QString> usate;
    for (const QString &nome : std::as_const(nomi))
        usate.insert(nome.sliced(std::max(nome.lastIndexOf(u'/'), nome.lastIndexOf(u'\\')) + 1));
    return usate;
}
} // namespace

int ManutenzioneDB::eliminaImmaginiNonUtilizzate(const Seguito &seguito)
{
    const QDir cartella(PreferenzeStaticheCommon::cartellaImmagini);
    QStringList superflue;
    if (!PreferenzeStaticheCommon::cartellaImmagini.isEmpty()) {
        const QSet<QString> usate = getImmaginiUsate(cartella);
        superflue = cartella.entryList({u"*.jpg"_s, u"*.jpeg"_s, u"*.png"_s}, QDir::Files, QDir::Unsorted);
        superflue.removeIf([&usate](const QString &nome) { return usate.contains(nome); });
    }
    const Seguito fine = seguito ? seguito : [] {};
    if (superflue.isEmpty()) {
        fine();
        return 0;
    }
    const auto elimina = [cartella](const QString &nome) {
        QFile::remove(cartella.filePath(nome));
        if (PreferenzeStatiche::isAnteprime)
            QFile::remove(cartella.filePath("thumbs/"_L1 + nome));
    };
    Percorso(Percorso::Scrittura::Nessuna).perOgni(superflue, elimina).avvia(Esito().comunque(fine));
    return int(superflue.size());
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
    QStringList nomi{articoli.first()->getImmagine()};
    for (const std::shared_ptr<ImmagineAggiuntiva> &immagine : articoli.first()->getImmaginiAggiuntive())
        nomi += immagine->getImmagine();
    nomi += RegoleSync::getImmaginiMancanti(PreferenzeStaticheCommon::cartellaImmagini);
    nomi.removeDuplicates();
    Sequenza::esegui(
        nomi.size(),
        [nomi](qsizetype i, const Sequenza::Avanti &avanti) { Prelievo::immagine(nomi[i], Esito().comunque(avanti)); },
        Esito().comunque([listener] {
            listener->popupOk(u"Completato"_s);
            listener->completato();
        }));
}
