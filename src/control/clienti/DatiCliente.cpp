#include "control/clienti/DatiCliente.h"

#include "common/EspressioneRegolare.h"
#include "common/eccezioni/GestoreEccezioni.h"
#include "common/preferenze/Preferenze.h"
#include "common/rete/HelperMail.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/clienti/CampoCliente.h"
#include "control/clienti/GestoreDatiMancanti.h"
#include "control/clienti/SalvaSenzaControlli.h"

using namespace Qt::StringLiterals;
using T = MCatalogo;

namespace {
/// The fields that an order form can ask for, in its order.
constexpr Chiave CAMPI_MANCANTI[] = {
    T::CLIENTI_DENOMINAZIONE,
    T::CLIENTE_CAMPO1,
    T::CLIENTE_CAMPO2,
    T::CLIENTE_CAMPO3,
    T::CLIENTI_GIORNO_CHIUSURA,
    T::CLIENTI_INDIRIZZO,
    T::CLIENTI_COMUNE,
    T::CLIENTI_CAP,
    T::CLIENTI_PROVINCIA,
    T::CLIENTI_PARTITAIVA,
    T::CLIENTI_CODICEFISCALE,
    T::CLIENTI_TELEFONO,
    T::CLIENTI_MAIL,
    T::PEC,
    T::CLIENTI_CODICE_FATTURA,
    T::CLIENTI_PAGAMENTO,
};

/// The fields that a registration can ask for, in the order in which a user is told.
constexpr Chiave CAMPI_REGISTRAZIONE[] = {
    T::CLIENTI_DENOMINAZIONE, T::CLIENTI_INDIRIZZO,
    T::CLIENTI_COMUNE,        T::CLIENTI_CAP,
    T::CLIENTI_PROVINCIA,     T::CLIENTI_CODICEFISCALE,
    T::CLIENTI_PARTITAIVA,    T::CLIENTI_TELEFONO,
    T::CLIENTI_CELLULARE,     T::CLIENTI_MAIL,
    T::CLIENTI_FAX,           T::PEC,
    T::CLIENTE_CAMPO1,        T::CLIENTI_GIORNO_CHIUSURA,
};

/// Whether a value goes against a company's pattern. One that is no pattern is reported once and forbids nothing, and
/// so does one whose search has no end.
bool isErrato(const QString &valore, const QString &modello)
{
    static QHash<QString, EspressioneRegolare> espressioni;
    auto trovata = espressioni.constFind(modello);
    if (trovata == espressioni.cend()) {
        trovata = espressioni.insert(modello, EspressioneRegolare(modello));
        if (!trovata->isValida())
            GestoreEccezioni::gestisciEccezioneNascosta("Espressione non valida: "_L1 + modello);
    }
    return trovata->cerca(valore) == EspressioneRegolare::Esito::Assente;
}

bool isIndirizzoValido(const QString &indirizzo)
{
    try {
        HelperMail::controllaIndirizzoMail(indirizzo);
        return !indirizzo.isEmpty();
    } catch (const Errore &) {
        return false;
    }
}

/// The item of a field; when there is none yet, a new one at the end.
DatoMancante &aggiungiCampo(QList<DatoMancante> &dati, Chiave campo)
{
    const auto presente =
        std::ranges::find_if(dati, [campo](const DatoMancante &dato) { return campo == dato.codice; });
    if (presente != dati.end())
        return *presente;
    dati.append({.codice = campo, .descrizione = M::m(campo)});
    return dati.last();
}

/// The company's own questions have other codes.
bool isDelCliente(const DatoMancante &dato)
{
    return std::ranges::any_of(CAMPI_MANCANTI, [&dato](Chiave campo) { return campo == dato.codice; })
           && !DatiCliente::isCampoRiservato(dato.codice);
}
} // namespace

bool DatiCliente::isCampoRiservato(QStringView campo)
{
    static constexpr Chiave LIBERI[] = {T::CLIENTE_CAMPO1, T::CLIENTE_CAMPO2, T::CLIENTE_CAMPO3};
    static constexpr Chiave IMPORTI[] = {
        Definizioni::SPEDIZIONE_GESTORE_IMPORTO_CUSTOM, Definizioni::SPEDIZIONE_GESTORE_CAMPO_NUMERO,
        Definizioni::CANVASS_CAMPO_RISULTATO, Definizioni::ORDINE_MARGINE_IMPORTO_CAMPO,
        Definizioni::ORDINE_MARGINE_PERCENTUALE_CAMPO};
    const auto libero = std::ranges::find(LIBERI, campo);
    if (libero == std::end(LIBERI) || !Modalita::isModalitaCliente())
        return false;
    const auto numero = quint32(libero - LIBERI) + 1;
    return std::ranges::any_of(IMPORTI, [numero](Chiave chiave) {
        return Preferenze::getPreferenzaUInt(chiave) == numero
               || Preferenze::getPreferenzaString(chiave) == u"campo%1"_s.arg(numero);
    });
}

DatiCliente::Valutazione DatiCliente::getValoreDatoMancante(const QString &valore, QStringView campo)
{
    if (campo.isEmpty() || isCampoRiservato(campo))
        return Valutazione::Niente;
    const QString modello = Preferenze::getPreferenzaString(Definizioni::CLIENTE_REGEX_ + campo);
    if (!modello.isEmpty() && isErrato(valore, modello))
        return Valutazione::Errato;
    if (!valore.isEmpty())
        return Valutazione::Presente;
    if (Preferenze::getPreferenzaBoolean(Definizioni::CLIENTE_CAMPO_OBBLIGATO_ + campo))
        return isCampoCompilabile(campo) ? Valutazione::Obbligato : Valutazione::NonCompilabile;
    if (Preferenze::getPreferenzaBoolean(Definizioni::CLIENTE_CAMPO_CONSIGLIATO_ + campo))
        return isCampoCompilabile(campo) ? Valutazione::Consigliato : Valutazione::NonCompilabile;
    return Valutazione::Niente;
}

bool DatiCliente::isCampoCompilabile(QStringView campo)
{
    return campo != T::CLIENTI_PAGAMENTO || Preferenze::getPreferenzaBoolean(Definizioni::PAGAMENTI_TESTO_LIBERO);
}

std::optional<DatoMancante> DatiCliente::getDatoMancante(const QString &valore, QStringView campo)
{
    const Valutazione valutazione = getValoreDatoMancante(valore, campo);
    if (valutazione != Valutazione::Consigliato && valutazione != Valutazione::Obbligato)
        return {};
    return DatoMancante{
        .codice = campo.toString(), .descrizione = M::m(campo), .isNecessario = valutazione == Valutazione::Obbligato};
}

bool DatiCliente::isFatturaElettronicaValida(const Soggetto &cliente)
{
    return isIndirizzoValido(cliente.getPec()) || !cliente.getCodiceFattura().isEmpty();
}

QList<DatoMancante> DatiCliente::getDatiMancanti(const Soggetto *cliente, bool isChiediMail)
{
    if (!cliente)
        return {};
    QList<DatoMancante> dati;
    for (const Chiave campo : CAMPI_MANCANTI) {
        if (const auto dato = getDatoMancante(CampoCliente::getValore(*cliente, campo), campo))
            dati.append(*dato);
    }
    if (Preferenze::getPreferenzaBoolean(Definizioni::CLIENTE_CAMPI_CONSIGLIATI_FATTURA)
        && !isFatturaElettronicaValida(*cliente)) {
        const bool isObbligati = Preferenze::getPreferenzaBoolean(Definizioni::CLIENTE_CAMPI_OBBLIGATI_FATTURA);
        for (const Chiave campo : {T::PEC, T::CLIENTI_CODICE_FATTURA})
            aggiungiCampo(dati, campo).isNecessario |= isObbligati;
    }
    if (isChiediMail)
        aggiungiCampo(dati, T::CLIENTI_MAIL);
    GestoreDatiMancanti::aggiungiDatiMancantiPreferenze(dati);
    for (DatoMancante &dato : dati) {
        if (isDelCliente(dato) && !dato.testo.isEmpty()) // he may have been corrected since the order's answer
            dato.testo = CampoCliente::getValore(*cliente, dato.codice);
    }
    return dati;
}

QString DatiCliente::getTenuto(const DatoMancante &dato)
{
    if (!isDelCliente(dato))
        return dato.testo;
    Soggetto prova;
    (prova.*CampoCliente::get(dato.codice).scrivi)(dato.testo);
    return CampoCliente::getValore(prova, dato.codice);
}

void DatiCliente::setDatiMancanti(Soggetto &cliente, const QList<DatoMancante> &dati)
{
    salvaSenzaControlli(cliente, [&dati](Soggetto &modificato) {
        for (const DatoMancante &dato : dati) {
            if (isDelCliente(dato) && !dato.testo.isEmpty())
                (modificato.*CampoCliente::get(dato.codice).scrivi)(dato.testo);
        }
    });
    GestoreDatiMancanti::setDatiMancanti(dati);
}

QStringList DatiCliente::controllaDatiObbligatori(const Soggetto &cliente)
{
    QStringList mancanti;
    for (const Chiave campo : CAMPI_REGISTRAZIONE) {
        const QString &valore = CampoCliente::getValore(cliente, campo);
        const bool isPresente = campo == T::CLIENTI_MAIL ? isIndirizzoValido(valore) : !valore.isEmpty();
        if (!isPresente
            && Preferenze::getPreferenzaBoolean(Definizioni::REGISTRAZIONE_CAMPO_OBBLIGATO_ + campo,
                                                campo == T::CLIENTI_DENOMINAZIONE))
            mancanti.append(campo);
    }
    if (cliente.getTelefono().isEmpty() && cliente.getEmail().isEmpty() && cliente.getCellulare().isEmpty()
        && Preferenze::getPreferenzaBoolean(Definizioni::REGISTRAZIONE_CONTATTI_OBBLIGATI))
        mancanti.append(T::REGISTRAZIONE_CONTATTI);
    return mancanti;
}
