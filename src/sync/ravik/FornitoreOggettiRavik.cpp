#include "sync/ravik/FornitoreOggettiRavik.h"

#include "common/file/HelperFile.h"
#include "common/processi/Esito.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "sync/ravik/ScaricoRavik.h"

using namespace Qt::StringLiterals;

namespace {
constexpr std::pair<QStringView, bool ScaricoRavik::Scelte::*> OPZIONI_RAVIK[] = {
    {u"Articoli", &ScaricoRavik::Scelte::isArticoli},       {u"Listini", &ScaricoRavik::Scelte::isListini},
    {u"Clienti", &ScaricoRavik::Scelte::isClienti},         {u"Estratti conto", &ScaricoRavik::Scelte::isSospesi},
    {u"Provvigioni", &ScaricoRavik::Scelte::isProvvigioni}, {u"Immagini", &ScaricoRavik::Scelte::isImmagini},
};
} // namespace

void FornitoreOggettiRavik::setListener(const ProgressListenerPtr &listener)
{
    m_listener = listener ? listener : Esito();
}

void FornitoreOggettiRavik::elaboraListaAggiornamenti()
{
    const ProgressListenerPtr listener = m_listener;
    m_scarico.reset();
    try {
        OperazioniPianificateCatalogo::getInstance()->getCartellaImmagini();
    } catch (const std::exception &eccezione) {
        const Errore errore = Errore::da(eccezione);
        const bool isNegato = errore.numero() == HelperFile::ACCESSO_NEGATO
                              || errore.messaggio().contains(QString::number(HelperFile::ACCESSO_NEGATO));
        return listener->errore(isNegato ? Errore(u"Autorizzazione non concessa all'uso della memoria esterna"_s)
                                         : errore);
    }
    listener->setDati(QStringList{u"ravik"_s});
}

void FornitoreOggettiRavik::elaboraAggiornamento(const QString &)
{
    ScaricoRavik::Scelte scelte;
    for (const auto &[nome, scelta] : OPZIONI_RAVIK)
        scelte.*scelta = m_opzioni.value(nome.toString()) != "0"_L1;
    scelte.isSovrascriviImmagini = m_isSovrascriviImmagini;
    m_scarico = std::make_shared<ScaricoRavik>(scelte);
    m_scarico->avvia(m_listener);
}

ListaDi<DBObject> FornitoreOggettiRavik::getOggettiEliminati()
{
    return m_scarico ? m_scarico->getEliminati() : ListaDi<DBObject>();
}

void FornitoreOggettiRavik::getImmaginiArticoliModificati(const ProgressListenerPtr &listener)
{
    listener->setDati(m_scarico ? m_scarico->getImmagini() : QList<ImmagineScaricabile>());
}

void FornitoreOggettiRavik::chiudiAsincrono()
{
    m_scarico.reset();
    ProgressListenerPtr(m_listener)->completato();
}

QStringList FornitoreOggettiRavik::getChecks() const
{
    QStringList nomi;
    for (const auto &opzione : OPZIONI_RAVIK)
        nomi += opzione.first.toString();
    return nomi;
}

void FornitoreOggettiRavik::setOpzioni(const QStringList &opzioni)
{
    for (const QString &opzione : opzioni) {
        if (const QStringList parti = opzione.split(u'='); parti.size() == 2)
            m_opzioni.insert(parti.first(), parti.last());
    }
}
