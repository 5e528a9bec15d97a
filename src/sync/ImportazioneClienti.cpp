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
    questa->m_isEliminaMancanti = isEliminaMancanti;
    questa->m_comparatore = RegoleSync::getComparatoreClienti();
    questa->m_isPerCodice = PreferenzeStatiche::isConfrontaClientiCodice
                            || !Preferenze::getPreferenzaBoolean(Definizioni::SYNC_COMPARATORE_CLIENTI_LEGACY);
    const QList<ElementoXML> elementi = file->perNome.value("xs");
    const auto importati = [=] {
        listener->info(Testi::con(MCatalogo::SYNC_SOGGETTI_AGGIUNTI, questa->m_aggiunti));
        listener->info(Testi::con(MCatalogo::SYNC_SOGGETTI_MODIFICATI, questa->m_modificati));
        questa->m_nonNumeri.annota(*listener);
        const bool isIlleggibile = !file->figli.isEmpty() && questa->m_aggiunti + questa->m_modificati == 0;
        if (questa->m_isEliminaMancanti && !isIlleggibile)
            questa->eliminaMancanti(listener);
        else
            listener->completato();
    };
    const auto conosci = [questa](const Riga &riga) {
        questa->m_noti.conosci(questa->getNomi(riga), riga.getTesto(0), !riga.getLogico(5));
    };
    const auto cercaMancante = [questa](const Riga &riga) {
        if (riga.getTesto(1).isEmpty() || questa->m_noti.isNelFile(questa->getNomi(riga)))
            return;
        if (questa->m_mancanti.isEmpty())
            questa->m_primoMancante = riga.getTesto(4);
        questa->m_mancanti.append(riga.getTesto(0));
    };
    const QString colonne = u"id, codice, codicefiscale, partitaiva, denominazione, nascosto"_s;
    Percorso()
        .prepara(elementi, [questa](const ElementoXML &xml) { questa->m_noti.conta(questa->getNomi(xml)); })
        .perRighe(u"soggetti"_s, colonne, NON_SEDE, conosci)
        .prepara(elementi, [questa](const ElementoXML &xml) { questa->m_noti.confronta(questa->getNomi(xml)); })
        .perOgni(elementi, [questa, file, listener](const ElementoXML &xml) { questa->importaCliente(xml, *listener); })
        .perRighe(u"soggetti"_s, colonne, QLatin1StringView(Soggetto::IN_ELENCO), cercaMancante)
        .avvia(Esito().completato(importati).inoltra(listener));
}

bool ImportazioneClienti::isDiPrivato(const QString &partitaIva)
{
    return std::ranges::none_of(partitaIva, [](QChar cifra) { return cifra >= u'1' && cifra <= u'9'; });
}

/// Private persons all have one VAT number: their tax codes tell them apart. Their names only do where the file or the
/// agent lacks the tax code.
Riconoscimento::Nomi ImportazioneClienti::getNomi(const QString &codice, const QString &codiceFiscale,
                                                  const QString &partitaIva, const QString &denominazione,
                                                  bool isSalvato) const
{
    const QString nome = Riconoscimento::getNome(partitaIva, denominazione);
    const QString suo = codice.isEmpty() ? u'\r' + codiceFiscale + nome
                        : m_isPerCodice  ? codice
                                         : codice + u'\t' + codiceFiscale + partitaIva;
    if (!isDiPrivato(partitaIva))
        return {suo, nome, partitaIva + u'\t'};
    const bool isSenza = codiceFiscale.isEmpty();
    return {suo, isSenza ? nome : partitaIva + u'\t' + codiceFiscale, nome + (isSenza == isSalvato ? u'\t' : u'\v')};
}

Riconoscimento::Nomi ImportazioneClienti::getNomi(const ElementoXML &xml) const
{
    return getNomi(HelperXML::getString(xml, "cod"), HelperXML::getString(xml, "cf"),
                   Testo<13>(HelperXML::getString(xml, "pi")), // as it is stored
                   HelperXML::getString(xml, "den"), false);
}

Riconoscimento::Nomi ImportazioneClienti::getNomi(const Riga &riga) const
{
    return getNomi(riga.getTesto(1), riga.getTesto(2), riga.getTesto(3), riga.getTesto(4), true);
}

void ImportazioneClienti::importaCliente(const ElementoXML &xml, ProgressListener &listener)
{
    const QString denominazione = HelperXML::getString(xml, "den");
    ListaDi<Soggetto> noti{ResolverGenerico::getInstance().getOggetto<Soggetto>(m_noti.prendi(getNomi(xml)))};
    noti.removeAll(nullptr);
    std::shared_ptr<Soggetto> cliente;
    try {
        m_comparatore->inizializza(noti);
        cliente = m_comparatore->getCliente(HelperXML::getString(xml, "cod"), HelperXML::getString(xml, "cf"),
                                            HelperXML::getString(xml, "pi"), denominazione);
    } catch (const Errore &errore) {
        return listener.info(errore.messaggio());
    }
    qsizetype &contatore = cliente ? m_modificati : m_aggiunti;
    if (!cliente)
        cliente = std::make_shared<Soggetto>();
    m_nonNumeri.controlla([&] { cliente->getFromXML(xml); });
    cliente->setDataSospesi(m_scritto);
    cliente->setSync(true);
    // Under a new code he is somebody new, but the drafts of the old one go on in the price list that he has now.
    if (m_isEliminaMancanti && !cliente->isSalvato() && !noti.isEmpty() && !noti.first()->getCodice().isEmpty()) {
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE soggetti SET listino = ? WHERE id = ?"_s,
                                                          {cliente->getListino(), noti.first()->getId()});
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
    if (m_mancanti.isEmpty())
        return listener->completato();
    listener->info("Eliminazione soggetto "_L1 + m_primoMancante
                   + (m_mancanti.size() > 1 ? u" e altri %1"_s.arg(m_mancanti.size() - 1) : QString()));
    Percorso().perOgni(m_mancanti, [](const QString &id) { ManutenzioneDB::eliminaSoggetto(id); }).avvia(listener);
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
