#include "views/articoli/PopupOrdineElenco.h"

#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/articoli/OrdineElenco.h"

PopupOrdineElenco::PopupOrdineElenco()
    : Popup(QStringLiteral("PopupOrdineElencoPage")), m_text(M::m(MCatalogo::INTERA_ARTICOLI_AGGIUNTI) + u'…')
{
    setDaLeggere(); // a second Enter upon the quantity would leave half of the list out
}

void PopupOrdineElenco::avvia(const QString &quantita)
{
    const ProgressListenerPtr listener = Esito(this)
                                             .percentuale([this](uint percentuale) {
                                                 m_percentuale = int(percentuale);
                                                 Q_EMIT avanzato();
                                             })
                                             .dati<QString>([this](const QString &resoconto) { concludi(resoconto); })
                                             .errore([this](const Errore &errore) { concludi(errore.messaggio()); });
    m_giro = GestoreCategorie::ordinaInteraVisualizzazione(quantita, listener);
}

void PopupOrdineElenco::premi()
{
    if (m_isInCorso && m_giro)
        m_giro->ferma();
    else
        close();
}

void PopupOrdineElenco::concludi(const QString &testo)
{
    m_text = testo;
    m_isInCorso = false;
    Q_EMIT finito();
}
