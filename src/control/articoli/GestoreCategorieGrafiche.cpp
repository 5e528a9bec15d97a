#include "control/articoli/GestoreCategorieGrafiche.h"

#include "common/file/HelperXML.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/immagini/GestoreImmaginiArticoli.h"

using namespace Qt::StringLiterals;

namespace {
/// The pictures that are there, by category, in the order of the company's file.
QHash<QString, QList<QUrl>> leggiFigureCategorie()
{
    QHash<QString, QList<QUrl>> figure;
    const QString elenco = GestoreImmaginiArticoli::getFileImmaginePrincipaleNome(u"categories.xml"_s, false);
    if (elenco.isEmpty())
        return figure;
    try {
        const DocumentoXML documento = HelperXML::getXMLdaFileSincrono(elenco);
        for (const ElementoXML &voce : HelperXML::getListaElementi(documento->document_element(), "xcg")) {
            const QString file =
                GestoreImmaginiArticoli::getFileImmaginePrincipaleNome(HelperXML::getString(voce, "imm"), false);
            if (!file.isEmpty())
                figure[HelperXML::getString(voce, "cat")].append(QUrl::fromLocalFile(file));
        }
    } catch (const std::exception &) {
        // A broken list is no list: the screens keep their own pictures.
    }
    return figure;
}

[[maybe_unused]] const int s_ascoltoFigura = AnnuncioRicarica::ascolta(FaseRicarica::ImmagineDefault, [](unsigned) {
    if (const QUrl figura = GestoreCategorieGrafiche::getImmagineDefaultArticoli(); !figura.isEmpty())
        PreferenzeStatiche::immagineDefaultEsportatore = figura.toLocalFile();
});
} // namespace

bool GestoreCategorieGrafiche::isMostraCategorie()
{
    return PreferenzeStatiche::isCategorieGrafiche;
}

QList<CategoriaGraficaDescriptor> GestoreCategorieGrafiche::getCategorieGrafiche(const QStringList &categorie)
{
    const QHash<QString, QList<QUrl>> figure = leggiFigureCategorie();
    const bool isNome = Preferenze::getPreferenzaBoolean(Definizioni::ARTICOLI_CATEGORIE_GRAFICHE_LABEL);
    QList<CategoriaGraficaDescriptor> tessere;
    for (const QString &categoria : categorie) {
        const QList<QUrl> sue = figure.value(categoria);
        tessere.append({categoria, isNome, sue.value(sue.size() - 1)});
    }
    return tessere;
}

QUrl GestoreCategorieGrafiche::getImmagine(QStringView categoria)
{
    return leggiFigureCategorie().value(categoria.toString()).value(0);
}
