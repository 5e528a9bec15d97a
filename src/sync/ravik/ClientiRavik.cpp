#include "sync/ravik/ClientiRavik.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "control/scarico/Percorso.h"
#include "database/ResolverGenerico.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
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
    const auto codici = std::make_shared<QStringList>();
    const auto conosci = [questi, codici](const Riga &riga) {
        const QString codice = riga.getTesto(1);
        if (!codice.isEmpty()) {
            questi->m_perCodice[codice].append(riga.getTesto(0));
            codici->append(codice);
        } else if (const QString chiave = riga.getTesto(2) + riga.getTesto(3); !chiave.isEmpty()) {
            questi->m_adottabili.insert(chiave, riga.getTesto(0));
        }
    };
    const auto conta = [questi](const QString &linea) {
        if (const RigaRavik riga(linea); questi->isAssegnato(riga))
            questi->m_omonimi.conta(riga.getTesto(CampoClienteRavik::CODICE));
    };
    const RigaRavik::Conto conto{u"<clienti>%1 clienti elaborati su %2"_s, linee.size()};
    Percorso()
        .perRighe(u"soggetti"_s, u"id, codice, codicefiscale, partitaiva"_s, u"1"_s, conosci)
        .prepara(linee, conta)
        .perOgni(linee,
                 RigaRavik::contando(conto, listener, std::bind_front(&ClientiRavik::elaboraRigaCliente, questi)))
        .poi([=] { listener->info(conto.getTesto(conto.totale)); })
        .perOgni(codici, std::bind_front(&ClientiRavik::eliminaNonAssegnato, questi))
        .poi([=] {
            if (questi->m_eliminati > 0)
                listener->info(u"Eliminati %1 soggetti non più assegnati"_s.arg(questi->m_eliminati));
        })
        .avvia(listener);
}

void ClientiRavik::elaboraRigaCliente(const RigaRavik &riga)
{
    if (!isAssegnato(riga))
        return;
    const QString codice = riga.getTesto(CampoClienteRavik::CODICE);
    m_assegnati.insert(codice);
    std::shared_ptr<Soggetto> cliente = prendiEsistente(riga);
    if (!cliente) {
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

/// Each stored customer serves one row: two rows with one VAT number are two customers.
std::shared_ptr<Soggetto> ClientiRavik::prendiEsistente(const RigaRavik &riga)
{
    using C = CampoClienteRavik;
    const QString codice = riga.getTesto(C::CODICE);
    QString id = m_omonimi.prendi(codice, [&] { return m_perCodice.value(codice); });
    if (id.isEmpty())
        id = m_adottabili.take(riga.getTesto(C::CODICE_FISCALE) + riga.getTesto(C::PARTITA_IVA));
    return id.isEmpty() ? nullptr : ResolverGenerico::getInstance().getOggetto<Soggetto>(id);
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

void ClientiRavik::eliminaNonAssegnato(const QString &codice)
{
    if (m_assegnati.contains(codice))
        return;
    for (const QString &id : m_perCodice.take(codice)) {
        const std::shared_ptr<Soggetto> cliente = ResolverGenerico::getInstance().getOggetto<Soggetto>(id);
        if (!cliente || (cliente->isNascosto() && Soggetto::isNominato(id)))
            continue;
        cliente->setSync(true);
        cliente->elimina(); // hides one that orders name
        ++m_eliminati;
    }
}
