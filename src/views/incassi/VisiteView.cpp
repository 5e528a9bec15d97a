#include "views/incassi/VisiteView.h"

#include "common/testi/MCatalogo.h"
#include "control/clienti/GestoreAllegati.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/clienti/Visita.h"
#include "views/Schermate.h"
#include "views/incassi/PopupImmagine.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;

SCHERMATA(VisiteView, "VisitePage");

namespace {
QVariantMap mostraVisita(const Visita &visita)
{
    const auto testo = [&visita](const QString &modello) {
        const QString righe = modello.isEmpty() ? u""_s : GestoreDescrizioni::interpretaVisita(&visita, modello);
        return righe.trimmed().replace("  "_L1, " "_L1); // a visit without a branch, between customer and note
    };
    return {{u"data"_s, testo(PreferenzeStatiche::descrizioneVisitaData)},
            {u"descrizione"_s, testo(PreferenzeStatiche::descrizioneVisitaGruppo)},
            {u"importo"_s, testo(PreferenzeStatiche::descrizioneVisitaImporto)},
            {u"isInviata"_s, visita.getStato() == Definizioni::ORDINE_STATO_INVIATO},
            {u"isAllegato"_s, visita.isAllegato()}};
}
} // namespace

VisiteView::VisiteView() : ElencoVisite(mostraVisita)
{ }

void VisiteView::apriAllegato(int riga)
{
    const std::shared_ptr<Visita> visita = getVisita(riga);
    if (!visita || m_lavoro.isInCorso())
        return;
    const QString documento = visita->getFileAllegatoNull(QString::fromLatin1(Visita::ESTENSIONE_PDF));
    if (visita->isFileImmagineAllegato())
        visita->getBitmapDataAsync(m_lavoro.inizia().dati<QImage>(&PopupImmagine::apri));
    else if (!documento.isEmpty())
        GestoreAllegati::apriFilePDF(documento, m_lavoro.iniziaSenzaEsito());
    else
        PopupOk::apriPopupOk(M::m(MCatalogo::INCASSI_NESSUN_ALLEGATO));
}
