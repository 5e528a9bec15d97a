#include "views/clienti/PopupSconti.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"

#include <QGuiApplication>
#include <QInputMethod>

void PopupSconti::apriPopupSconti(const ListaDi<Sconto> &regole)
{
    GestorePopup::apri<PopupSconti>(regole);
}

PopupSconti::PopupSconti(const ListaDi<Sconto> &regole)
    : Popup(QStringLiteral("PopupScontiPage")), m_righe(regole),
      m_isModificabile(PreferenzeStatiche::isScontiCategorieModificabili)
{
    connect(this, &Popup::chiuso, this, [this] {
        QGuiApplication::inputMethod()->commit();
        tentaGui(this, [this] {
            m_righe.salva();
            // The back key tells no field that it was left.
            for (int riga = 0; riga < m_righe.rowCount(); ++riga)
                conferma(riga);
        });
    });
}

void PopupSconti::scrivi(int riga, const QString &testo)
{
    if (m_isModificabile)
        m_righe.scrivi(riga, testo);
}
