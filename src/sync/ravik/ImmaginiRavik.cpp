#include "sync/ravik/ImmaginiRavik.h"

#include "common/preferenze/Preferenze.h"
#include "control/immagini/GestoreImmaginiAsincrone.h"
#include "control/scarico/Prelievo.h"
#include "sync/HelperSync.h"
#include "sync/ravik/CollegamentoRavik.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;

ImmaginiRavik::ImmaginiRavik() : m_tolleranza(Preferenze::getPreferenzaNumber(Definizioni::DIFFERENZA_IMMAGINI))
{
    if (const QString modello = Preferenze::getPreferenzaString(Definizioni::RAVIK_ESCLUDI_IMMAGINI);
        !modello.isEmpty())
        m_escluse.emplace(modello);
}

QString ImmaginiRavik::accoda(const QString &percorso, qint64 dimensione, ProgressListener &listener)
{
    const QString nome = percorso.sliced(percorso.lastIndexOf(u'/') + 1);
    if (!CollegamentoRavik::isNomeSemplice(nome) || (m_escluse && m_escluse->contiene(nome)))
        return u""_s;
    const Stato stato = getStato(nome, dimensione, listener);
    if (stato == Stato::Uguale || m_accodate.contains(nome))
        return nome;

    m_accodate.insert(nome);
    if (HelperSync::isImmaginiWorker()) {
        // Without its size a picture is not known to have changed: the worker keeps the one that is there.
        const bool isSuperata = stato == Stato::Richiesta || (stato == Stato::Diversa && dimensione > 0);
        GestoreImmaginiAsincrone::getInstance().aggiungiImmagineDownload(percorso, true, isSuperata);
    } else {
        const bool isIndirizzo = percorso.startsWith("http"_L1, Qt::CaseInsensitive) && percorso.contains("://"_L1);
        daScaricare.append({isIndirizzo ? percorso : Prelievo::getUrl(percorso), nome});
    }
    return nome;
}

ImmaginiRavik::Stato ImmaginiRavik::getStato(const QString &nome, qint64 dimensione, ProgressListener &listener) const
{
    const auto decidi = [&](Stato stato, const QString &motivo) {
        if (HelperSync::isVerbose())
            listener.info("File "_L1 + nome + motivo);
        return stato;
    };
    const QFileInfo file(PreferenzeStaticheCommon::cartellaImmagini + u'/' + nome);
    if (!file.exists())
        return decidi(Stato::Assente, u" da scaricare in quanto non esistente"_s);
    if (isSovrascrivi)
        return decidi(Stato::Richiesta, u" esistente ma da riscaricare per scelta utente"_s);
    if (std::abs(double(dimensione) - double(file.size())) > m_tolleranza)
        return decidi(Stato::Diversa, u" da riscaricare (dimens %1 previsto %2)"_s.arg(file.size()).arg(dimensione));
    return decidi(Stato::Uguale, u" non da scaricare"_s);
}
