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
    QMetaObject::invokeMethod(m_lavoratore,
                              [lavoratore = m_lavoratore, lavoro] { lavoratore->aggiungiImmagine(lavoro); });
}

void FiloImmagini::chiediPercentuale()
{
    QMetaObject::invokeMethod(m_lavoratore, &LavoratoreImmagini::getPercentuale);
}

QList<FiloImmagini::Lavoro> FiloImmagini::chiudi()
{
    QList<Lavoro> rimasti;
    QMetaObject::invokeMethod(
        m_lavoratore, [&] { rimasti = m_lavoratore->chiudi(); }, Qt::BlockingQueuedConnection);
    return rimasti;
}
