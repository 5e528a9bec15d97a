#include "themes/Aspetto.h"

Aspetto::Aspetto(const RigaTema &riga, ZelvoTheme *tema) : QObject(tema), RigaTema(riga), m_tema(*tema)
{
    connect(tema, &ZelvoTheme::coloriChanged, this, &Aspetto::coloriChanged);
}

QColor Aspetto::colore(quint32 tinta) const
{
    switch (tinta) {
    case NESSUNA:
        return Qt::transparent;
    case PRIMO:
        return m_tema.getFirstColor();
    case PRIMO_PREMUTO:
        return m_tema.getFirstColorDown();
    case PRIMO_CHIARO:
        return m_tema.getFirstColorLight();
    case PRIMO_VISIBILE:
        return ZelvoTheme::getLeggibile(m_tema.getFirstColor(), ZelvoTheme::WHITE);
    case SU_PRIMO:
        return m_tema.getTextOnFirstColor();
    case TESTO_SCURO:
        return m_tema.getStrongTextColor();
    case TESTO:
        return m_tema.getTextColor();
    case ERRORE:
        return m_tema.getErrorColor();
    case TESTO_ROSSO:
        return m_tema.getErrorTextColor();
    case SPENTO:
        return m_tema.getDisabledColor();
    case COME_A_RIPOSO:
        return colore(riposo);
    }
    return tinta;
}
