#include "control/articoli/GestoreCategorieGrafiche.h"

#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;

QUrl GestoreCategorieGrafiche::getImmagine(QStringView categoria)
{
    const QString &cartella = PreferenzeStaticheCommon::cartellaImmagini;
    const QString elenco = cartella + u"/categories.xml"_s;
    if (cartella.isEmpty() || !QFileInfo(elenco).isFile())
        return {};
    try {
        const DocumentoXML documento = HelperXML::getXMLdaFileSincrono(elenco);
        for (const ElementoXML &voce : HelperXML::getListaElementi(documento->document_element(), "xcg")) {
            const QString nome = HelperXML::getString(voce, "imm");
            if (nome.isEmpty() || HelperXML::getString(voce, "cat") != categoria)
                continue;
            const QString file = HelperFile::getPercorsoSicuro(cartella, nome);
            if (QFileInfo(file).isFile())
                return QUrl::fromLocalFile(file);
        }
    } catch (const std::exception &) {
        // A broken list is no list: the home keeps its own pictures.
    }
    return {};
}
