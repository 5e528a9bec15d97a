#include "views/popups/CalloutGenerico.h"

#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"

#include <QFontMetrics>

void CalloutGenerico::open(QObject *origine, bool isModale, int altezza)
{
    if (m_righe->isVuota())
        return;
    close();
    m_indice = -1;
    auto callout = std::make_unique<ListaFumetto>(origine, m_righe, isModale, altezza, m_separatore, m_isCedevole);
    m_callout = callout.get();
    QObject::connect(m_callout, &ListaFumetto::scelta, m_callout, [this](int riga) {
        m_indice = m_righe->getPosizione(riga);
        if (m_cambio)
            tentaGui(m_callout, m_cambio);
    });
    GestorePopup::getInstance().apri(std::move(callout));
}

void CalloutGenerico::offri(QObject *origine, const QStringList &testi, const std::function<void(int)> &scelta,
                            bool isModale)
{
    setLista(testi);
    setChanging([this, scelta] {
        close();
        if (scelta && m_indice >= 0)
            scelta(m_indice);
    });
    open(origine, isModale);
}

void CalloutGenerico::close()
{
    if (!m_callout)
        return;
    m_callout->disconnect(m_callout); // who closes it hears no more of it
    m_callout->close();
    m_callout = nullptr;
}

ListaFumetto::ListaFumetto(QObject *origine, std::shared_ptr<RigheLista> righe, bool isModale, int altezza,
                           int separatore, bool isCedevole)
    : PopupFumetto(QStringLiteral("ListaFumettoPage"), origine, isCedevole), m_righe(std::move(righe)),
      m_isModale(isModale), m_altezza(altezza), m_separatore(separatore)
{ }

int ListaFumetto::getLarghezzaTesti(int carattere) const
{
    constexpr int RIGHE_MISURATE = 200; // of a long list these say enough
    QFont font;
    font.setPixelSize(carattere);
    const QFontMetrics misure(font);
    int larghezza = 0;
    for (int riga = 0; riga < std::min(m_righe->rowCount(), RIGHE_MISURATE); ++riga)
        larghezza = std::max(larghezza, misure.horizontalAdvance(m_righe->index(riga).data().toString()));
    return larghezza;
}
