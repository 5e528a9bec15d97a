#include "control/articoli/OrdineElenco.h"

#include "common/HelperNumber.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/OrdineVeloce.h"
#include "control/ordini/Ordini.h"
#include "objects/articoli/ImageDescriptor.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
constexpr int MESSAGGI_MOSTRATI = 300;

/// Takes an article's notice, which would otherwise stop its order.
QString prendiAvviso(const std::shared_ptr<ImageDescriptor> &tessera)
{
    if (tessera->getCampoNumero(PreferenzeStatiche::articoliAvvisoCampo).isEmpty())
        return {};
    AggiuntaOrdine::setImageDescriptorCorrente(tessera);
    return AggiuntaOrdine::getAvviso();
}
} // namespace

std::shared_ptr<OrdineElenco> OrdineElenco::avvia(const ElencoArticoliPtr &elenco, const QString &quantita,
                                                  const ProgressListenerPtr &listener)
{
    const double ciascuno = std::trunc(HelperNumber::parse(quantita));
    if (ciascuno == 0 || !std::isfinite(ciascuno)) {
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
    if (tessera->isSeparatore() || !tessera->isOrdinabileDirettamente())
        return;
    annota(*tessera, prendiAvviso(tessera));
    const QString rifiuto = OrdineVeloce::aggiungi(tessera, m_quantita, false);
    annota(*tessera, rifiuto);
    if (rifiuto.isEmpty() && m_ordinati++ == 0)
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
    if (m_quantita != 1 && m_ordinati > 0)
        totale += " ("_L1 + HelperNumber::getTestoCalcolato(m_ordinati * m_quantita) + u' ' + m_unita + u')';
    QStringList righe = QStringList{totale} + m_messaggi;
    if (m_messaggiOltre > 0)
        righe.append(u"… (+%1)"_s.arg(m_messaggiOltre));
    return righe.join(u'\n');
}
