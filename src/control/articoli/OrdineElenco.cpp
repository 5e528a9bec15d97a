#include "control/articoli/OrdineElenco.h"

#include "common/HelperNumber.h"
#include "common/NumeroDigitato.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/OrdineVeloce.h"
#include "control/ordini/Ordini.h"
#include "objects/articoli/ImageDescriptor.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
constexpr int MESSAGGI_MOSTRATI = 300;
}

std::shared_ptr<OrdineElenco> OrdineElenco::avvia(const ElencoArticoliPtr &elenco, const QString &quantita,
                                                  const ProgressListenerPtr &listener)
{
    const double ciascuno = HelperNumber::parse(quantita);
    if (ciascuno == 0 || ciascuno != std::trunc(ciascuno) || !std::isfinite(ciascuno)
        || NumeroDigitato::isQuantitaFraintesa(quantita, PreferenzeStaticheCommon::decimaliQuantita)) {
        listener->setDati(M::m(MCatalogo::INTERA_QUANTITA_NON_CORRETTA));
        return nullptr;
    }
    const auto giro = std::make_shared<OrdineElenco>();
    giro->m_elenco = elenco;
    giro->m_ordine = Ordini::getOrdine();
    giro->m_quantita = ciascuno;
    giro->setPausa(1);
    giro->setContinuaAutomaticamente(true);
    giro->setListener(listener);
    giro->setFunzioneFinale([listener, finito = giro.get()] { listener->setDati(finito->getResoconto()); });
    giro->esegui();
    return giro;
}

qsizetype OrdineElenco::getNumeroElementi() const
{
    const std::shared_ptr<Ordine> ordine = m_ordine.lock();
    return m_isFermato || !ordine || ordine != Ordini::getOrdine() ? 0 : m_elenco->size();
}

void OrdineElenco::elabora(qsizetype indice)
{
    const std::shared_ptr<ImageDescriptor> tessera = m_elenco->at(int(indice));
    if (tessera->isSeparatore())
        return;
    if (!tessera->isOrdinabileDirettamente()) {
        ++m_daScegliere;
        return;
    }
    const double prima = tessera->getNumeroOrdinati();
    const OrdineVeloce::Esito esito = OrdineVeloce::aggiungi(tessera, m_quantita, false);
    annota(*tessera, esito.avviso);
    annota(*tessera, esito.rifiuto);
    if (!esito.rifiuto.isEmpty())
        return;
    m_pezzi += tessera->getNumeroOrdinati() - prima;
    if (m_ordinati++ == 0)
        m_unita = tessera->getUnitadimisura();
}

void OrdineElenco::annota(const ImageDescriptor &tessera, const QString &messaggio)
{
    if (messaggio.isEmpty())
        return;
    if (m_messaggi.size() < MESSAGGI_MOSTRATI)
        m_messaggi.append(tessera.getCodice() + ": "_L1 + messaggio);
    else
        ++m_messaggiOltre;
}

QString OrdineElenco::getResoconto() const
{
    QString totale = M::m(MCatalogo::INTERA_ARTICOLI_AGGIUNTI) + ": "_L1 + QString::number(m_ordinati);
    if (m_pezzi != m_ordinati)
        totale += " ("_L1 + HelperNumber::getTestoCalcolato(m_pezzi) + u' ' + m_unita + u')';
    QStringList righe{totale};
    if (m_daScegliere > 0)
        righe.append(M::m(MCatalogo::INTERA_ARTICOLI_DA_SCEGLIERE) + ": "_L1 + QString::number(m_daScegliere));
    righe += m_messaggi;
    if (m_messaggiOltre > 0)
        righe.append(u"… (+%1)"_s.arg(m_messaggiOltre));
    return righe.join(u'\n');
}
