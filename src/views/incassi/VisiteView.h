#pragma once

#include "common/preferenze/PreferenzeStatiche.h"
#include "views/Lavoro.h"
#include "views/incassi/ElencoVisite.h"

/// The agent's visits and collections, with whether they were sent and what hangs on them. VisitePage.qml shows them.
class VisiteView : public ElencoVisite
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(bool isEliminabili READ isEliminabili CONSTANT)
    Q_PROPERTY(bool isInviabili READ isInviabili CONSTANT) ///< the rows tell whether they were sent
    Q_PROPERTY(Lavoro *lavoro READ getLavoro CONSTANT) ///< a picture is being read

public:
    VisiteView();

    static bool isEliminabili() { return PreferenzeStatiche::isVisiteEliminabili; }
    static bool isInviabili() { return PreferenzeStatiche::isVisiteInviabili; }
    Lavoro *getLavoro() { return &m_lavoro; }

    /// The picture, or without one the document.
    Q_INVOKABLE void apriAllegato(int riga);

private:
    Lavoro m_lavoro;
};
