#include "views/articoli/PopupQuantita.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/articoli/ImageDescriptor.h"
#include "views/popups/GestorePopup.h"
#include "views/prodotto/Digitazione.h"

using namespace Qt::StringLiterals;

PopupQuantita *PopupQuantita::apriPopupQuantita(const ImageDescriptor &tessera)
{
    return GestorePopup::apri<PopupQuantita>(tessera);
}

PopupQuantita::PopupQuantita(const ImageDescriptor &tessera)
    : Popup(u"PopupQuantitaPage"_s), m_articolo(tessera.getDescrizione()),
      m_iniziale(GestoreDescrizioni::interpreta(PreferenzeStatiche::descrizioneQuantitaTastiera, &tessera)),
      m_testo(m_iniziale), m_step(tessera.getStep())
{ }

void PopupQuantita::aggiungiTesto(const QString &tasto)
{
    if (tasto == u',')
        m_testo.remove(u',');
    m_testo += tasto;
    if (m_testo.size() > 1 && m_testo[0] == u'0' && m_testo[1] != u',')
        m_testo.remove(0, 1);
    Q_EMIT testoAttualeChanged();
}

void PopupQuantita::cancella()
{
    m_testo.chop(1);
    if (m_testo.isEmpty())
        m_testo = u"0"_s;
    Q_EMIT testoAttualeChanged();
}

void PopupQuantita::ok()
{
    if (isChiuso())
        return;
    if (m_testo == m_iniziale) { // it may show less than the quantity
        close();
        return;
    }
    // Typed on a keyboard, "1.000" stands there as 1,000.
    if (!Digitazione::isPezzi(QString(m_testo).replace(u',', u'.'), m_step)) {
        Digitazione::rifiutaQuantita(std::exchange(m_testo, m_iniziale));
        Q_EMIT testoAttualeChanged();
        return;
    }
    close();
    Q_EMIT conferma(m_testo.endsWith(u',') ? m_testo.chopped(1) : m_testo);
}

void PopupQuantita::opzioni()
{
    if (close())
        Q_EMIT altreOpzioni();
}
