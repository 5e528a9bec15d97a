#include "sync/ImportazioneClienti.h"

#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "control/clienti/ComparatoreClienti.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "control/scarico/Percorso.h"
#include "control/scarico/RegoleSync.h"
#include "objects/clienti/Soggetto.h"
#include "sync/Testi.h"

#include <QCryptographicHash>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

QString ImportazioneClienti::getUrlElenco()
{
    return Prelievo::getUrl(Preferenze::getPreferenzaString(Definizioni::PREFISSOFILEREMOTO)
                            + RegoleSync::getChiaveAgente() + ".xml"_L1);
}

QString ImportazioneClienti::getUrlProfilo()
{
    const QByteArray codice = Preferenze::getPreferenzaString(Definizioni::SYNC_CODICE_CLIENTE).toUtf8();
    return Prelievo::getUrl("cliente"_L1
                            + QLatin1StringView(QCryptographicHash::hash(codice, QCryptographicHash::Md5).toHex())
                            + ".xml"_L1);
}

void ImportazioneClienti::importaElenco(const FileXMLPtr &file, bool isEliminaMancanti,
                                        const ProgressListenerPtr &listener)
{
    const auto questa = std::make_shared<ImportazioneClienti>();
    questa->m_scritto = file->scritto;
    questa->m_comparatore = RegoleSync::getComparatoreClienti();
    questa->m_isPerCodice = PreferenzeStatiche::isConfrontaClientiCodice
                            || !Preferenze::getPreferenzaBoolean(Definizioni::SYNC_COMPARATORE_CLIENTI_LEGACY);
    const auto conosci = [questa](const Riga &riga) {
        const auto chiavi = std::make_shared<Soggetto>();
        chiavi->getFromRS(riga);
        questa->m_comparatore->aggiungi(chiavi);
        questa->m_salvati[questa->getIdentita(*chiavi)].append(chiavi->getId());
    };
    const QList<ElementoXML> elementi = file->perNome.value("xs");
    const auto importati = [=] {
        listener->info(Testi::con(MCatalogo::SYNC_SOGGETTI_AGGIUNTI, questa->m_aggiunti));
        listener->info(Testi::con(MCatalogo::SYNC_SOGGETTI_MODIFICATI, questa->m_modificati));
        questa->m_nonNumeri.annota(*listener);
        const bool isIlleggibile = !file->figli.isEmpty() && questa->m_aggiunti + questa->m_modificati == 0;
        if (isEliminaMancanti && !isIlleggibile)
            questa->eliminaMancanti(listener);
        else
            listener->completato();
    };
    Percorso()
        .perRighe(u"soggetti"_s, u"id, codice, codicefiscale, partitaiva, denominazione, nascosto"_s, NON_SEDE, conosci)
        .prepara(elementi, [questa](const ElementoXML &xml) { questa->m_omonimi.conta(questa->getIdentita(xml)); })
        .perOgni(elementi, [questa, file, listener](const ElementoXML &xml) { questa->importaCliente(xml, *listener); })
        .avvia(Esito().completato(importati).inoltra(listener));
}

QString ImportazioneClienti::getIdentita(const QString &codice, const QString &codiceFiscale,
                                         const QString &partitaIva) const
{
    return m_isPerCodice && !codice.isEmpty() ? codice : QString(codice + u'\n' + codiceFiscale + partitaIva);
}

QString ImportazioneClienti::getIdentita(const Soggetto &cliente) const
{
    return getIdentita(cliente.getCodice(), cliente.getCodiceFiscale(), cliente.getPartitaIva());
}

QString ImportazioneClienti::getIdentita(const ElementoXML &xml) const
{
    return getIdentita(HelperXML::getString(xml, "cod"), HelperXML::getString(xml, "cf"),
                       HelperXML::getString(xml, "pi"));
}

bool ImportazioneClienti::isDiPrivato(const QString &partitaIva)
{
    static const QRegularExpression cifra(u"[1-9]"_s);
    return !partitaIva.isEmpty() && !partitaIva.contains(cifra);
}

/// Whom the matcher has found for an element, unless he is somebody else. Private persons all have one VAT number, and
/// are told apart by their tax codes, or else by their names.
QString ImportazioneClienti::getIdTrovato(const Soggetto *trovato, const ElementoXML &xml)
{
    const QString codiceFiscale = HelperXML::getString(xml, "cf");
    const QString partitaIva = HelperXML::getString(xml, "pi");
    const bool isPrivato = isDiPrivato(partitaIva);
    if (isPrivato && !codiceFiscale.isEmpty()) {
        const QStringList suoi = m_salvati.take(getIdentita({}, codiceFiscale, partitaIva));
        if (!suoi.isEmpty())
            return suoi.first();
    }
    if (!trovato || m_omonimi.isNelFile(getIdentita(*trovato)))
        return {};
    const auto isLui = [&] {
        return trovato->getCodiceFiscale().isEmpty() || codiceFiscale.isEmpty()
                   ? trovato->getDenominazione().compare(HelperXML::getString(xml, "den"), Qt::CaseInsensitive) == 0
                   : trovato->getCodiceFiscale() == codiceFiscale;
    };
    return isPrivato && !isLui() ? QString() : trovato->getId();
}

void ImportazioneClienti::importaCliente(const ElementoXML &xml, ProgressListener &listener)
{
    const QString denominazione = HelperXML::getString(xml, "den");
    const QString codice = HelperXML::getString(xml, "cod");
    std::shared_ptr<Soggetto> chiavi;
    try {
        chiavi = m_comparatore->getCliente(codice, HelperXML::getString(xml, "cf"), HelperXML::getString(xml, "pi"),
                                           denominazione);
    } catch (const Errore &errore) {
        return listener.info(errore.messaggio());
    }
    // The matcher knows one customer for a key, who may be another row's.
    const QString identita = getIdentita(xml);
    QString id = m_omonimi.prendi(identita, [&] { return m_salvati.value(identita); });
    if (id.isEmpty())
        id = getIdTrovato(chiavi.get(), xml);
    if (chiavi && id != chiavi->getId())
        chiavi.reset();
    std::shared_ptr<Soggetto> cliente =
        id.isEmpty() ? nullptr : ResolverGenerico::getInstance().getOggetto<Soggetto>(id);
    qsizetype &contatore = cliente ? m_modificati : m_aggiunti;
    if (!cliente)
        cliente = std::make_shared<Soggetto>();
    m_nonNumeri.controlla([&] { cliente->getFromXML(xml); });
    cliente->setDataSospesi(m_scritto);
    cliente->setSync(true);
    if (chiavi) {
        chiavi->setCodice(cliente->getCodice());
        chiavi->setCodiceFiscale(cliente->getCodiceFiscale());
        chiavi->setPartitaIva(cliente->getPartitaIva());
        chiavi->setDenominazione(cliente->getDenominazione());
    }
    try {
        cliente->salva();
        ++contatore;
    } catch (const std::exception &errore) {
        listener.info(Errore::da(errore).messaggio() + ": "_L1 + denominazione);
    }
}

void ImportazioneClienti::eliminaMancanti(const ProgressListenerPtr &listener) const
{
    ListaDi<Soggetto> mancanti = m_comparatore->getSoggettiNonTrovati();
    mancanti.removeIf([](const std::shared_ptr<Soggetto> &cliente) {
        return cliente->getCodice().isEmpty() || cliente->isNascosto();
    });
    if (mancanti.isEmpty())
        return listener->completato();
    listener->info("Eliminazione soggetto "_L1 + mancanti.first()->getDenominazione()
                   + (mancanti.size() > 1 ? u" e altri %1"_s.arg(mancanti.size() - 1) : QString()));
    Percorso()
        .perOgni(mancanti,
                 [](const std::shared_ptr<Soggetto> &cliente) { ManutenzioneDB::eliminaSoggetto(cliente->getId()); })
        .avvia(listener);
}

std::shared_ptr<Soggetto> ImportazioneClienti::importaProfilo(const FileXML &file, ProgressListener &listener)
{
    const ElementoXML xml = file.perNome.value("xs").value(0);
    if (!xml)
        return nullptr;
    const QString id = u"1"_s;
    std::shared_ptr<Soggetto> cliente = ResolverGenerico::getInstance().getOggetto<Soggetto>(id);
    if (!cliente) {
        cliente = std::make_shared<Soggetto>();
        cliente->setIdProposto(id);
    }
    NonNumeri nonNumeri;
    nonNumeri.controlla([&] { cliente->getFromXML(xml); });
    cliente->setDataSospesi(file.scritto);
    cliente->setSync(true);
    cliente->salva();
    nonNumeri.annota(listener);
    return cliente;
}
