// What a customer must have before it is saved.
#include "common/HelperString.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/clienti/Clienti.h"
#include "objects/clienti/Soggetto.h"

using namespace Qt::StringLiterals;

namespace {
struct CampoControllato
{
    const QString &(Soggetto::*valore)() const;
    Chiave chiave; ///< of the label, and the end of the field's settings
};

/// In the order in which a user is told what is missing.
constexpr CampoControllato CAMPI_CONTROLLATI[] = {
    {&Soggetto::getCodiceFiscale, MCatalogo::CLIENTI_CODICEFISCALE},
    {&Soggetto::getDenominazione, MCatalogo::CLIENTI_DENOMINAZIONE},
    {&Soggetto::getCampo1, MCatalogo::CLIENTE_CAMPO1},
    {&Soggetto::getCampo2, MCatalogo::CLIENTE_CAMPO2},
    {&Soggetto::getCampo3, MCatalogo::CLIENTE_CAMPO3},
    {&Soggetto::getChiusura, MCatalogo::CLIENTI_GIORNO_CHIUSURA},
    {&Soggetto::getIndirizzo, MCatalogo::CLIENTI_INDIRIZZO},
    {&Soggetto::getComune, MCatalogo::CLIENTI_COMUNE},
    {&Soggetto::getCap, MCatalogo::CLIENTI_CAP},
    {&Soggetto::getProvincia, MCatalogo::CLIENTI_PROVINCIA},
    {&Soggetto::getPartitaIva, MCatalogo::CLIENTI_PARTITAIVA},
    {&Soggetto::getTelefono, MCatalogo::CLIENTI_TELEFONO},
    {&Soggetto::getEmail, MCatalogo::CLIENTI_MAIL},
    {&Soggetto::getPec, MCatalogo::PEC},
    {&Soggetto::getCodiceFattura, MCatalogo::CLIENTI_CODICE_FATTURA},
    {&Soggetto::getPagamento, MCatalogo::CLIENTI_PAGAMENTO},
    {&Soggetto::getNazione, MCatalogo::CLIENTI_NAZIONE},
    {&Soggetto::getCellulare, MCatalogo::CLIENTI_CELLULARE},
    {&Soggetto::getIban, MCatalogo::CLIENTI_IBAN},
    {&Soggetto::getBanca, MCatalogo::CLIENTI_BANCA},
};
} // namespace

void Soggetto::controllaSalvataggio()
{
    const bool isSyncSenzaControlli = m_unaVolta.isSync && PreferenzeStatiche::isSaltaControlloSoggettiSync;
    if (m_isSegnatoNascosto || m_unaVolta.isIgnoraControlli || isSyncSenzaControlli || isSede())
        return;

    if (Preferenze::getPreferenzaBoolean(Definizioni::CLIENTE_CAMPI_OBBLIGATI_CFPI)) {
        m_codiceFiscale = m_codiceFiscale->trimmed();
        m_partitaIva = m_partitaIva->trimmed();
        if (m_codiceFiscale->isEmpty() && m_partitaIva->isEmpty())
            throw EccezioneCampo(M::m(MCatalogo::CLIENTE_DATI_FISCALI_MANCANTI), MCatalogo::CLIENTI_PARTITAIVA);
    }
    for (const CampoControllato &campo : CAMPI_CONTROLLATI)
        controllaCampo((this->*campo.valore)(), campo.chiave);
    if (!m_unaVolta.isSync && Preferenze::getPreferenzaBoolean(Definizioni::CLIENTE_CAMPI_OBBLIGATI_FATTURA)
        && !Clienti::isFatturaElettronicaValida(*this))
        throw EccezioneCampo(M::m(MCatalogo::CLIENTE_DATI_FATTURA_MANCANTI), MCatalogo::CLIENTI_CODICE_FATTURA);
    if (PreferenzeStatiche::isListiniAbilitati && !PreferenzeStatiche::isListiniAbilitatiNascosti)
        controllaCampo(m_listino, MCatalogo::LISTINO);
    controllaPartitaIva();
    if (OperazioniPianificateCatalogo *ciclo = OperazioniPianificateCatalogo::getInstance())
        ciclo->controllaSalvataggioPersonalizzato(*this);
}

void Soggetto::controllaCampo(const QString &valore, Chiave campo) const
{
    switch (Clienti::getValoreDatoMancante(valore, campo)) {
    case Clienti::Valutazione::Errato: {
        const QString motivo = Preferenze::getPreferenzaString(Definizioni::CLIENTE_REGEX_MOTIVO_ + campo);
        throw EccezioneCampo(!motivo.isEmpty() ? motivo
                                               : HelperString::rimpiazzaPrimo(M::m(MCatalogo::CLIENTE_DATI_ERRATI),
                                                                              "[campo]"_L1, M::m(campo)),
                             campo);
    }
    case Clienti::Valutazione::Obbligato:
    case Clienti::Valutazione::NonCompilabile:
        throw EccezioneCampo(M::m(MCatalogo::CLIENTE_DATI_MANCANTI) + ": "_L1 + M::m(campo), campo);
    case Clienti::Valutazione::Niente:
    case Clienti::Valutazione::Presente:
    case Clienti::Valutazione::Consigliato:
        break;
    }
}

/// A VAT number belongs to one customer, here and in the company's own list.
void Soggetto::controllaPartitaIva() const
{
    if (m_partitaIva->isEmpty() || !Preferenze::getPreferenzaBoolean(Definizioni::CLIENTE_PARTITA_IVA_UNIVOCA))
        return;
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    if (!isSalvato()) {
        const QStringList nomi = resolver.getValoriCampoQuery(
            u"SELECT denominazione FROM soggetti WHERE partitaiva = ? AND denominazione IS NOT NULL"_s, {m_partitaIva});
        if (!nomi.isEmpty())
            throw EccezioneCampo(
                HelperString::rimpiazzaPrimo(M::m(MCatalogo::CLIENTE_PARTITA_IVA_DUPLICATA), "[deno]"_L1, nomi.first()),
                MCatalogo::CLIENTI_PARTITAIVA);
    }
    if (!PreferenzeStatiche::isTabelleGeneriche)
        return;
    QStringList codici;
    resolver.perOgniRiga(u"SELECT codice FROM tabelle WHERE tipo = ? AND descrizione = ?"_s,
                         {XML_PARTITAIVA.toString(), m_partitaIva},
                         [&codici](const Riga &riga) { codici.append(riga.getTesto(0)); });
    if (!codici.isEmpty() && !codici.contains(getCodice()))
        throw EccezioneCampo(M::m(MCatalogo::CLIENTE_PARTITA_IVA_DUPLICATA_GESTIONALE), MCatalogo::CLIENTI_PARTITAIVA);
}
