// The settings file with which a company configures the devices of its agents.
#include "common/preferenze/Preferenze.h"

#include "common/OperazioniPianificate.h"
#include "common/file/HelperXML.h"

#include <QFile>

namespace {
/// Written at the login alone: from then on the user or Update may have another value. The open day of van sales is the
/// day's, whatever the file said at the login.
bool isProtetta(const ElementoXML &voce, const QString &chiave)
{
    return HelperXML::getBoolean(voce, "p") || chiave.startsWith(Definizioni::TENTATA_VENDITA_GIORNATA_ATTIVA);
}
} // namespace

int Preferenze::getFromFile(const QString &file, bool isProtetteAmmesse)
{
    if (!QFile::exists(file))
        return 0;
    return getFromXML(HelperXML::getXMLdaFileSincrono(file)->document_element(), isProtetteAmmesse);
}

int Preferenze::getFromXML(const ElementoXML &impostazioni, bool isProtetteAmmesse)
{
    const Gruppo gruppo;
    int scritte = 0;
    for (const ElementoXML &voce : HelperXML::getListaElementi(impostazioni, "set")) {
        const QString chiave = HelperXML::getString(voce, "k");
        const QString valore = HelperXML::getString(voce, "v");
        if (chiave.isEmpty() || (isProtetta(voce, chiave) && !isProtetteAmmesse)
            || !OperazioniPianificate::getInstance().controllaPreferenza(chiave, valore))
            continue;
        setPreferenzaString(chiave, valore);
        ++scritte;
    }
    return scritte;
}
