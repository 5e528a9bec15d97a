#include "views/incassi/IncassiView.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"
#include "views/Schermate.h"

using namespace Qt::StringLiterals;

SCHERMATA(IncassiView, "IncassiPage");

namespace {
/// The list holds the collections of every customer: who deletes one must see whose it is.
QVariantMap mostraIncasso(const Visita &incasso)
{
    const std::shared_ptr<Soggetto> cliente = incasso.getSoggetto();
    QStringList dettagli{cliente ? cliente->getDenominazione() : QString(), incasso.getGruppoVisita()};
    dettagli.removeAll(QString());
    return {{u"data"_s, HelperDate::getDMY(incasso.getDataEffettiva())},
            {u"descrizione"_s, dettagli.join(u" · "_s)},
            {u"importo"_s, HelperNumber::rappresentaTotale(incasso.getAcconto())}};
}
} // namespace

IncassiView::IncassiView() : ElencoVisite(mostraIncasso)
{ }
