#include "control/immagini/FiloImmagini.h"

#include "common/eccezioni/Tenta.h"

FiloImmagini::FiloImmagini(std::unique_ptr<LavoratoreImmagini> lavoratore, QObject *ricevente,
                           const std::function<void(const QString &)> &suRisposta)
    : m_lavoratore(lavoratore.release())
{
    m_lavoratore->moveToThread(&m_filo);
    QObject::connect(&m_filo, &QThread::finished, m_lavoratore, &QObject::deleteLater);
    QObject::connect(m_lavoratore, &LavoratoreImmagini::risposta, ricevente,
                     [suRisposta](const QString &testo) { tenta([&] { suRisposta(testo); }); });
    m_filo.start(QThread::LowPriority);
}

FiloImmagini::~FiloImmagini()
{
    m_filo.quit();
    m_filo.wait();
}

void FiloImmagini::aggiungi(const Lavoro &lavoro)
{
    if (m_nuovi.isEmpty())
        QMetaObject::invokeMethod(
            &m_filo, [this] { consegna(); }, Qt::QueuedConnection);
    m_nuovi.append(lavoro);
}

void FiloImmagini::consegna()
{
    if (m_nuovi.isEmpty())
        return;
    QMetaObject::invokeMethod(m_lavoratore, [lavoratore = m_lavoratore, lavori = std::exchange(m_nuovi, {})] {
        lavoratore->aggiungiImmagini(lavori);
    });
}

void FiloImmagini::chiediPercentuale()
{
    consegna();
    QMetaObject::invokeMethod(m_lavoratore, &LavoratoreImmagini::getPercentuale);
}

QList<FiloImmagini::Lavoro> FiloImmagini::chiudi()
{
    consegna();
    QList<Lavoro> rimasti;
    QMetaObject::invokeMethod(
        m_lavoratore, [&] { rimasti = m_lavoratore->chiudi(); }, Qt::BlockingQueuedConnection);
    return rimasti;
}
