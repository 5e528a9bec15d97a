#include "views/prodotto/SceltaVariante.h"

#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupOk.h"

void SceltaVariante::inizializza(const ImageDescriptor &articolo)
{
    m_isTestoLibero = AggiuntaOrdine::isVarianteTestoLibero(articolo);
    for (int livello = 1; !m_isTestoLibero && livello <= GestoreDescrizioni::TUTTE_LE_VARIANTI; ++livello) {
        const QStringList valori = AggiuntaOrdine::getVariantiPossibiliUno(articolo, livello);
        if (!valori.isEmpty())
            m_livelli.append(
                {livello - 1, GestoreDescrizioni::getDescrizioneVarianteDefault(&articolo, livello), valori});
    }
}

QStringList SceltaVariante::getTesti() const
{
    QStringList testi;
    for (const VarianteDescriptor &livello : m_livelli)
        testi.append(livello.valore.isEmpty() ? livello.invito : livello.valore);
    return testi;
}

void SceltaVariante::apri(int scelta, QObject *origine)
{
    m_callout.offri(origine, m_livelli.at(scelta).lista, [scelta, this](int indice) {
        m_livelli[scelta].valore = m_livelli[scelta].lista.value(indice);
        Q_EMIT testiChanged();
    });
}

void SceltaVariante::crea()
{
    if (m_isTestoLibero)
        return chiediTesto();
    QStringList valori;
    for (const VarianteDescriptor &livello : std::as_const(m_livelli)) {
        if (livello.valore.isEmpty())
            return PopupOk::apriPopupOk(M::m(MCatalogo::VARIANTE_NON_SELEZIONATA));
        while (valori.size() < livello.livelloZero)
            valori.append(QStringLiteral(""));
        valori.append(livello.valore);
    }
    if (Preferenze::getPreferenzaBoolean(Definizioni::VARIANTI_ON_DEMAND_SVUOTA)) {
        for (VarianteDescriptor &livello : m_livelli)
            livello.valore.clear();
        Q_EMIT testiChanged();
    }
    Q_EMIT composta(valori);
}

void SceltaVariante::chiediTesto()
{
    const auto prendi = [this](const QString &testo) {
        if (testo.isEmpty())
            PopupOk::apriPopupOk(M::m(MCatalogo::VARIANTE_NON_SELEZIONATA));
        else if (M::isTestoDi(MCatalogo::OMAGGIO_VARIANTE, testo.trimmed())) // it would make the line free
            PopupOk::apriPopupOk(M::m(MCatalogo::VARIANTE_OMAGGIO));
        else
            Q_EMIT composta({testo});
    };
    PopupInput::apriPopupInput(M::m(MCatalogo::VARIANTE_SELEZIONA_TESTO_LIBERO),
                               Esito(this).dati<QString>(prendi).errore(&PopupOk::apriErrore));
}
