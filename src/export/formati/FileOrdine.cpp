#include "export/formati/FileOrdine.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/processi/Esito.h"
#include "control/ciclo/FornitoreFile.h"

#include <QFile>
#include <QSet>

/// One run through the writers. Whoever it waits for keeps it alive.
class FileOrdine::Scrittura : public std::enable_shared_from_this<Scrittura>
{
public:
    Scrittura(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &listener)
        : m_ordine(ordine), m_listener(listener)
    { }

    void avvia(const Richiesta &richiesta);

private:
    struct Compito
    {
        std::shared_ptr<FornitoreFile> fornitore;
        QString file;
    };

    QString assegna(const std::shared_ptr<FornitoreFile> &fornitore, const QString &cartella,
                    const QString &imposto = {});
    void prosegui();
    void fallisci(const Errore &errore);

    const std::shared_ptr<Ordine> m_ordine;
    const ProgressListenerPtr m_listener;
    QSet<QString> m_nomi; ///< in small letters: the receiver's file system may not tell them from capitals
    QList<Compito> m_compiti;
    qsizetype m_prossimo = 0;
    Scritti m_scritti;
};

void FileOrdine::Scrittura::avvia(const Richiesta &richiesta)
{
    try {
        if (richiesta.diretto)
            m_scritti.diretto = assegna(richiesta.diretto, richiesta.cartella, richiesta.nomeDiretto);
        for (const QString &occupato : richiesta.occupati)
            m_nomi.insert(HelperFile::getSoloNomeFile(occupato).toLower());
        QList<std::shared_ptr<FornitoreFile>> fornitori = richiesta.fornitori;
        if (richiesta.isAsincroniInCoda)
            std::stable_partition(fornitori.begin(), fornitori.end(),
                                  [](const auto &fornitore) { return !fornitore->isAsincrono(); });
        for (const auto &fornitore : std::as_const(fornitori))
            m_scritti.allegati.append(assegna(fornitore, richiesta.cartella));
    } catch (const std::exception &errore) {
        return fallisci(Errore::da(errore));
    }
    prosegui();
}

QString FileOrdine::Scrittura::assegna(const std::shared_ptr<FornitoreFile> &fornitore, const QString &cartella,
                                       const QString &imposto)
{
    for (const Compito &compito : std::as_const(m_compiti)) {
        if (compito.fornitore->getFormato() == fornitore->getFormato())
            return compito.file;
    }
    const QString voluto = fornitore->getNomeFile(m_ordine);
    QString nome = imposto.isEmpty() ? voluto : imposto;
    for (int numero = 2; m_nomi.contains(nome.toLower()); ++numero)
        nome = getNomeNumerato(voluto, numero);
    if (nome != voluto)
        fornitore->rinominato(nome);
    m_nomi.insert(nome.toLower());
    m_compiti.append({fornitore, HelperFile::getPercorsoSicuro(cartella, nome)});
    return m_compiti.last().file;
}

void FileOrdine::Scrittura::prosegui()
{
    while (m_prossimo < m_compiti.size()) {
        // Given away: the writer holds its listener, which holds this run.
        const std::shared_ptr<FornitoreFile> fornitore = std::move(m_compiti[m_prossimo].fornitore);
        const QString file = m_compiti[m_prossimo++].file;
        const auto io = shared_from_this();
        const ProgressListenerPtr esito =
            Esito().completato([io] { io->prosegui(); }).errore([io](const Errore &errore) { io->fallisci(errore); });
        fornitore->setListener(fornitore->isAsincrono() ? esito : nullptr);
        if (!tenta(esito, [&] { fornitore->esporta(m_ordine, file); }) || fornitore->isAsincrono())
            return;
    }
    m_listener->setDati(m_scritti);
}

void FileOrdine::Scrittura::fallisci(const Errore &errore)
{
    for (qsizetype i = 0; i < m_prossimo; ++i)
        QFile::remove(m_compiti[i].file);
    m_listener->errore(errore);
}

QString FileOrdine::getNomeNumerato(const QString &nome, int numero)
{
    const qsizetype punto = nome.contains(u'.') ? nome.lastIndexOf(u'.') : nome.size();
    return numero < 2 ? nome : QString(nome).insert(punto, u'_' + QString::number(numero));
}

void FileOrdine::scrivi(const std::shared_ptr<Ordine> &ordine, const Richiesta &richiesta,
                        const ProgressListenerPtr &listener)
{
    std::make_shared<Scrittura>(ordine, listener)->avvia(richiesta);
}
