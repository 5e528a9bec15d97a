#include "invio/FornitoreInvioBase.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "export/formati/FileOrdine.h"
#include "export/pdf/OrdinePDF.h"
#include "objects/ordini/Ordine.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

void FornitoreInvioBase::invia(const std::shared_ptr<Ordine> &ordine)
{
    m_temporanei.clear();
    esegui([&](const ProgressListenerPtr &fine) {
        if (!ordine)
            throw Errore(M::m(T::FORNITOREINVIOMAIL_ORDINE_NULLO));
        inviaOrdine(ordine, fine);
    });
}

void FornitoreInvioBase::esegui(const std::function<void(const ProgressListenerPtr &)> &operazione)
{
    const std::shared_ptr<FornitoreInvio> io = shared_from_this();
    const ProgressListenerPtr listener = Esito().inoltra(m_listener);
    const auto account = std::make_shared<std::optional<TrasferimentoInCorso>>(std::in_place);
    const ProgressListenerPtr fine = Esito().riferisci(listener, [io, account] { account->reset(); }).inoltra(listener);
    tenta(fine, [&] { operazione(fine); });
}

Esito FornitoreInvioBase::getPassoTecnico(const ProgressListenerPtr &fine) const
{
    return m_isVerbose ? getPasso(fine) : getPasso(fine).info([](const QString &) {});
}

void FornitoreInvioBase::scriviDocumenti(const std::shared_ptr<Ordine> &ordine, const RichiestaDocumenti &richiesta,
                                         const ProgressListenerPtr &listener,
                                         const std::function<void(const Documenti &)> &poi)
{
    const auto esporta = [=, this](const QString &pdf) {
        const auto scritti = [=, this](const FileOrdine::Scritti &file) {
            m_temporanei += file.allegati;
            if (!file.diretto.isEmpty())
                m_temporanei += file.diretto;
            poi({QFile::exists(pdf) ? QStringList{pdf} : QStringList(), file.allegati, file.diretto});
        };
        OperazioniPianificateCatalogo &ciclo = *OperazioniPianificateCatalogo::getInstance();
        FileOrdine::scrivi(ordine,
                           {.cartella = QFileInfo(pdf).path(),
                            .fornitori = ciclo.getFornitoriFile(),
                            .diretto = richiesta.isConDiretto ? ciclo.getFornitoreFileDiretto(*ordine) : nullptr,
                            .occupati = {pdf},
                            .isAsincroniInCoda = richiesta.isAsincroniInCoda},
                           getPasso(listener).dati<FileOrdine::Scritti>(scritti));
    };
    try {
        const QString pdf = richiesta.getFilePDF();
        if (richiesta.isPDFTemporaneo)
            m_temporanei += pdf;
        OrdinePDF::crea(ordine, pdf, false, getPasso(listener).completato([esporta, pdf] { esporta(pdf); }));
    } catch (const std::exception &) {
        listener->errore(Errore(M::m(richiesta.errorePDF)));
    }
}

FornitoreInvioBase::RichiestaDocumenti FornitoreInvioBase::getRichiestaPerMail(const std::shared_ptr<Ordine> &ordine)
{
    const auto getFile = [ordine] {
        return HelperFile::getPercorsoSicuro(
            HelperFile::getSottocartellaEsterna(ResolverGenerico::getInstance().getNomeCartella()),
            QString::number(ordine->getNumeroOrdine()) + ".pdf"_L1);
    };
    return {.getFilePDF = getFile, .isPDFTemporaneo = !Preferenze::getPreferenzaBoolean(D::CONSERVA_PDF_DOPO_INVIO)};
}
