#include "export/formati/FormatiFile.h"

#include "export/formati/FornitoreFileDanea.h"
#include "export/formati/FornitoreFileEsolver.h"
#include "export/formati/FornitoreFileExcel.h"
#include "export/formati/FornitoreFileFatturaPA.h"
#include "export/formati/FornitoreFileOrchestra.h"
#include "export/formati/FornitoreFilePipe.h"
#include "export/formati/FornitoreFileReadyPro.h"
#include "export/formati/FornitoreFileSicilware.h"
#include "export/formati/FornitoreFileSimpleCSV.h"
#include "export/formati/FornitoreFileSimpleTXT.h"
#include "export/formati/FornitoreFileXML.h"

namespace {
template<class Fornitore>
std::shared_ptr<FornitoreFile> creaFormato(int indice)
{
    if constexpr (std::is_constructible_v<Fornitore, int>)
        return std::make_shared<Fornitore>(indice);
    else
        return std::make_shared<Fornitore>();
}

constexpr std::pair<QStringView, std::shared_ptr<FornitoreFile> (*)(int)> FORMATI_FILE[] = {
    {u"FornitoreFileDanea", creaFormato<FornitoreFileDanea>},
    {u"FornitoreFileEsolver", creaFormato<FornitoreFileEsolver>},
    {u"FornitoreFileExcel", creaFormato<FornitoreFileExcel>},
    {u"FornitoreFileFatturaPA", creaFormato<FornitoreFileFatturaPA>},
    {u"FornitoreFileOrchestra", creaFormato<FornitoreFileOrchestra>},
    {u"FornitoreFilePipe", creaFormato<FornitoreFilePipe>},
    {u"FornitoreFileReadyPro", creaFormato<FornitoreFileReadyPro>},
    {u"FornitoreFileSicilware", creaFormato<FornitoreFileSicilware>},
    {u"FornitoreFileSimpleCSV", creaFormato<FornitoreFileSimpleCSV>},
    {u"FornitoreFileSimpleTXT", creaFormato<FornitoreFileSimpleTXT>},
    {u"FornitoreFileXML", creaFormato<FornitoreFileXML>},
};
} // namespace

std::shared_ptr<FornitoreFile> FormatiFile::crea(QStringView classe, int indice)
{
    for (const auto &[nome, creatore] : FORMATI_FILE) {
        if (nome == classe)
            return creatore(indice);
    }
    return nullptr;
}
