#include "sync/ravik/ClientiRavik.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "control/scarico/Percorso.h"
#include "database/ResolverGenerico.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "sync/ImportazioneClienti.h"
#include "sync/ravik/RigaRavik.h"

using namespace Qt::StringLiterals;

namespace {
struct CampoClienteRavik
{
    enum : int { CODICE, DENOMINAZIONE, PARTITA_IVA = 7, SCONTI, FIDO = 11, SCOPERTO, AGENTE, CODICE_FISCALE = 15 };

    int campo;
    void (Soggetto::*imposta)(const QString &);
    bool isTenutoSeVuoto = false; ///< the agent may know what the firm does not
};

constexpr CampoClienteRavik TESTI_CLIENTE[] = {
    {CampoClienteRavik::CODICE, &Soggetto::setCodice},
    {CampoClienteRavik::DENOMINAZIONE, &Soggetto::setDenominazione},
    {2, &Soggetto::setIndirizzo},
    {3, &Soggetto::setCap},
    {4, &Soggetto::setComune},
    {5, &Soggetto::setProvincia},
    {6, &Soggetto::setNazione},
    {CampoClienteRavik::PARTITA_IVA, &Soggetto::setPartitaIva},
    {9, &Soggetto::setPagamento},
    {10, &Soggetto::setListino},
    {14, &Soggetto::setTipo},
    {CampoClienteRavik::CODICE_FISCALE, &Soggetto::setCodiceFiscale},
    {16, &Soggetto::setTelefono, true},
    {17, &Soggetto::setCellulare},
    {18, &Soggetto::setFax},
    {19, &Soggetto::setEmail, true},
    {20, &Soggetto::setPec, true},
    {21, &Soggetto::setCoordinate, true},
    {22, &Soggetto::setCodiceFattura, true},
    {23, &Soggetto::setGruppo},
    {24, &Soggetto::setCampo1},
    {25, &Soggetto::setCampo2},
    {26, &Soggetto::setCampo3},
};

/// Private persons without a tax code all have one number: only their names tell them apart.
Riconoscimento::Nomi getNomi(const QString &codice, const QString &numero, const QString &denominazione)
{
    const QString nome = Riconoscimento::getNome(numero, denominazione);
    return {codice, nome, (ImportazioneClienti::isDiPrivato(numero) ? nome : numero) + u'\t'};
}

Riconoscimento::Nomi getNomi(const RigaRavik &riga)
{
    using C = CampoClienteRavik;
    return getNomi(riga.getTesto(C::CODICE), riga.getTesto(C::CODICE_FISCALE) + riga.getTesto(C::PARTITA_IVA),
                   riga.getTesto(C::DENOMINAZIONE));
}
} // namespace

void ClientiRavik::elaboraSospesi(const QStringList &linee, qint64 scritto, const ProgressListenerPtr &listener)
{
    listener->info(u"Lettura file sospesi"_s);
    m_sospesi.emplace();
    m_dataSospesi = scritto;
    const RigaRavik::Conto conto{u"<Sospesi>%1 sospesi elaborati su %2"_s, linee.size()};
    const auto leggi = [questi = shared_from_this()](const RigaRavik &riga) {
        enum { CLIENTE, DATA = 2, SCADENZA, IMPORTO, ACCONTO, DESCRIZIONE };
        (*questi->m_sospesi)[riga.getTesto(CLIENTE)].append({riga.getDataYMD(DATA), riga.getDataYMD(SCADENZA),
                                                             riga.getNumero(IMPORTO), riga.getNumero(ACCONTO),
                                                             riga.getTesto(DESCRIZIONE)});
    };
    Percorso(Percorso::Scrittura::Nessuna)
        .perOgni(linee, RigaRavik::contando(conto, listener, leggi))
        .poi([=] { listener->info(conto.getTesto(conto.totale)); })
        .avvia(listener);
}

void ClientiRavik::elaboraClienti(const QStringList &linee, const ProgressListenerPtr &listener)
{
    m_agente = Preferenze::getPreferenzaString(Definizioni::CODICE_AGENTE_DANEA);
    listener->info(u"Lettura file clienti"_s);
    listener->info(u"Preparazione clienti esistenti"_s);
    const auto questi = shared_from_this();
    const auto mancanti = std::make_shared<QStringList>();
    const auto conosci = [questi, mancanti](const Riga &riga) {
        const QString id = riga.getTesto(0), codice = riga.getTesto(1), numero = riga.getTesto(2) + riga.getTesto(3);
        const Riconoscimento::Nomi nomi = getNomi(codice, numero, riga.getTesto(4));
        const bool isNascosto = riga.getLogico(5);
        questi->m_noti.conosci(nomi, id, !numero.isEmpty() && !isNascosto);
        if (!codice.isEmpty() && !questi->m_noti.isNelFile(nomi) && !(isNascosto && Soggetto::isNominato(id)))
            mancanti->append(id);
    };
    const auto perSua = [questi](void (Riconoscimento::*funzione)(const Riconoscimento::Nomi &)) {
        return [questi, funzione](const QString &linea) {
            if (const RigaRavik riga(linea); questi->isAssegnato(riga))
                (questi->m_noti.*funzione)(getNomi(riga));
        };
    };
    const RigaRavik::Conto conto{u"<clienti>%1 clienti elaborati su %2"_s, linee.size()};
    Percorso()
        .prepara(linee, perSua(&Riconoscimento::conta))
        .perRighe(u"soggetti"_s, u"id, codice, codicefiscale, partitaiva, denominazione, nascosto"_s, u"1"_s, conosci)
        .prepara(linee, perSua(&Riconoscimento::confronta))
        .perOgni(linee,
                 RigaRavik::contando(conto, listener, std::bind_front(&ClientiRavik::elaboraRigaCliente, questi)))
        .poi([=] { listener->info(conto.getTesto(conto.totale)); })
        .perOgni(mancanti, &ManutenzioneDB::eliminaSoggetto)
        .poi([=] {
            if (!mancanti->isEmpty())
                listener->info(u"Eliminati %1 soggetti non più assegnati"_s.arg(mancanti->size()));
        })
        .avvia(listener);
}

void ClientiRavik::elaboraRigaCliente(const RigaRavik &riga)
{
    if (!isAssegnato(riga))
        return;
    const QString codice = riga.getTesto(CampoClienteRavik::CODICE);
    auto cliente = ResolverGenerico::getInstance().getOggetto<Soggetto>(m_noti.prendi(getNomi(riga)));
    if (!cliente || (cliente->getCodice() != codice && !cliente->getCodice().isEmpty())) { // a new code: somebody new
        cliente = std::make_shared<Soggetto>();
        if (isUtente(codice))
            cliente->setIdProposto(u"1"_s);
    }
    setCampi(*cliente, riga);
    setSospesi(*cliente, codice);
    // Where the user's own deletions hide, a hidden customer may be one that he does not want to see.
    if (!PreferenzeStatiche::isClientiNascondiSeElimina)
        cliente->setNascosto(false);
    cliente->setSync(true);
    cliente->salva();
}

bool ClientiRavik::isUtente(const QString &codice) const
{
    return codice == m_agente && Modalita::isModalitaCliente();
}

bool ClientiRavik::isAssegnato(const RigaRavik &riga) const
{
    if (riga.isVuoto(CampoClienteRavik::CODICE) || riga.isVuoto(CampoClienteRavik::DENOMINAZIONE))
        return false;
    const QString agente = riga.getTesto(CampoClienteRavik::AGENTE);
    const bool isSuo =
        agente == m_agente || m_subagenti.contains(agente) || isUtente(riga.getTesto(CampoClienteRavik::CODICE));
    return (isSuo && !m_agente.isEmpty()) || Modalita::isModalitaTitolare();
}

void ClientiRavik::setCampi(Soggetto &cliente, const RigaRavik &riga)
{
    using C = CampoClienteRavik;
    for (const C &testo : TESTI_CLIENTE) {
        if (!testo.isTenutoSeVuoto || !riga.isVuoto(testo.campo))
            (cliente.*testo.imposta)(riga.getTesto(testo.campo));
    }
    const QString sconti = riga.getTesto(C::SCONTI);
    cliente.setSconti(sconti.contains(u'+') ? sconti : HelperNumber::getTesto(riga.getNumero(C::SCONTI)));
    cliente.setFidomax(riga.getNumero(C::FIDO));
    cliente.setScoperto(riga.getNumero(C::SCOPERTO));
}

void ClientiRavik::setSospesi(Soggetto &cliente, const QString &codice) const
{
    if (!m_sospesi)
        return;
    ListaDi<Sospeso> sospesi;
    for (const Partita &partita : m_sospesi->value(codice)) {
        const auto sospeso = std::make_shared<Sospeso>();
        sospeso->setDataDocumento(partita.dataDocumento);
        sospeso->setDataScadenza(partita.dataScadenza);
        sospeso->setImporto(partita.importo);
        sospeso->setAcconto(partita.acconto);
        sospeso->setRiferimento(partita.riferimento);
        sospesi.append(sospeso);
    }
    cliente.setSospesi(sospesi);
    cliente.setDataSospesi(m_dataSospesi);
}
