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

using namespace Qt::StringLiterals;

/// Private persons all have one VAT number: their tax codes tell them apart, and where only the file or only the record
/// has the tax code, their names.
static Riconoscimento::Nomi getNomi(const QString &codice, const QString &codiceFiscale, const QString &partitaIva,
                                    const QString &denominazione, bool isPerCodice, bool isSalvato)
{
    const QString nome = partitaIva + u'\n' + denominazione;
    const QString suo = codice.isEmpty() ? u'\r' + codiceFiscale + Riconoscimento::getNome({}, nome)
                        : isPerCodice    ? codice
                                         : codice + u'\t' + codiceFiscale + partitaIva;
    if (!ImportazioneClienti::isDiPrivato(partitaIva))
        return {suo, nome, partitaIva + u'\t'};
    const bool isSenza = codiceFiscale.isEmpty();
    const bool isSoloNelFile = isSenza == isSalvato; // the tax code, or else only in the record
    return {suo, isSenza ? nome : partitaIva + u'\t' + codiceFiscale,
            Riconoscimento::getNome(isSoloNelFile ? u"\t"_s : u"\v"_s, nome)};
}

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
    const auto conosci = [questa](const Riga &riga) {
        const QString id = riga.getTesto(0), codice = riga.getTesto(1);
        const bool isNascosto = riga.getLogico(5);
        const auto nomi =
            ::getNomi(codice, riga.getTesto(2), riga.getTesto(3), riga.getTesto(4), questa->m_isPerCodice, true);
        questa->m_noti.conosci(nomi, id, !isNascosto);
        if (!isNascosto && !codice.isEmpty() && !questa->m_noti.isNelFile(nomi))
            questa->m_mancanti.append(id);
    };
    Percorso()
        .prepara(elementi, [questa](const ElementoXML &xml) { questa->m_noti.conta(questa->getNomi(xml)); })
        .perRighe(u"soggetti"_s, u"id, codice, codicefiscale, partitaiva, denominazione, nascosto"_s, NON_SEDE, conosci)
        .prepara(elementi, [questa](const ElementoXML &xml) { questa->m_noti.confronta(questa->getNomi(xml)); })
        .perOgni(elementi, [questa, file, listener](const ElementoXML &xml) { questa->importaCliente(xml, *listener); })
        .avvia(Esito().completato(importati).inoltra(listener));
}

bool ImportazioneClienti::isDiPrivato(const QString &partitaIva)
{
    return std::ranges::none_of(partitaIva, [](QChar cifra) { return cifra >= u'1' && cifra <= u'9'; });
}

Riconoscimento::Nomi ImportazioneClienti::getNomi(const ElementoXML &xml) const
{
    const QString codice = HelperXML::getString(xml, "cod");
    if (m_isPerCodice && !codice.isEmpty() && !m_noti.isInDubbio())
        return {codice, {}, {}};
    const Testo<13> partitaIva = HelperXML::getString(xml, "pi"); // as it is stored
    return ::getNomi(codice, HelperXML::getString(xml, "cf"), partitaIva, HelperXML::getString(xml, "den"),
                     m_isPerCodice, false);
}

void ImportazioneClienti::importaCliente(const ElementoXML &xml, ProgressListener &listener)
{
    const QString codice = HelperXML::getString(xml, "cod"), denominazione = HelperXML::getString(xml, "den");
    auto cliente = ResolverGenerico::getInstance().getOggetto<Soggetto>(m_noti.prendi(getNomi(xml)));
    try {
        m_comparatore->inizializza(cliente ? ListaDi<Soggetto>{cliente} : ListaDi<Soggetto>());
        cliente = m_comparatore->getCliente(codice, HelperXML::getString(xml, "cf"), HelperXML::getString(xml, "pi"),
                                            denominazione);
    } catch (const Errore &errore) {
        return listener.info(errore.messaggio());
    }
    qsizetype &contatore = cliente ? m_modificati : m_aggiunti;
    if (!cliente)
        cliente = std::make_shared<Soggetto>();
    else if (cliente->getCodice() != codice)
        m_rinominati.insert(cliente->getId());
    m_nonNumeri.controlla([&] { cliente->getFromXML(xml); });
    cliente->setDataSospesi(m_scritto);
    cliente->setSync(true);
    try {
        cliente->salva();
        ++contatore;
    } catch (const std::exception &errore) {
        listener.info(Errore::da(errore).messaggio() + ": "_L1 + denominazione);
    }
}

void ImportazioneClienti::eliminaMancanti(const ProgressListenerPtr &listener)
{
    m_mancanti.removeIf([this](const QString &id) { return m_rinominati.contains(id); });
    if (m_mancanti.isEmpty())
        return listener->completato();
    const auto primo = ResolverGenerico::getInstance().getOggetto<Soggetto>(m_mancanti.first());
    listener->info("Eliminazione soggetto "_L1 + (primo ? primo->getDenominazione() : QString())
                   + (m_mancanti.size() > 1 ? u" e altri %1"_s.arg(m_mancanti.size() - 1) : QString()));
    Percorso().perOgni(m_mancanti, &ManutenzioneDB::eliminaSoggetto).avvia(listener);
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
