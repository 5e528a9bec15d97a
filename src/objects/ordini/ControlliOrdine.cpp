#include "objects/ordini/ControlliOrdine.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/clienti/SediCliente.h"
#include "control/ordini/ElencoOrdini.h"
#include "control/ordini/FornitoreNumerazione.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/ordini/RegoleOrdine.h"
#include "control/ordini/StatiOrdine.h"
#include "control/prezzi/NumeroFinito.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QDateTime>
#include <QSet>

using namespace Qt::StringLiterals;

ControlliOrdine::ControlliOrdine(Ordine &ordine, bool isPerAnteprima)
    : m_ordine(ordine),
      m_isAnteprima(isPerAnteprima && Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_PERMETTI_SEMPRE_ANTEPRIMA))
{ }

QString ControlliOrdine::getRifiuto()
{
    static constexpr struct
    {
        QString (ControlliOrdine::*esegui)();
        bool isAnchePerAnteprima;
    } controlli[] = {
        {&ControlliOrdine::controllaTestata, true},
        {&ControlliOrdine::controllaCliente, true},
        {&ControlliOrdine::controllaRighe, true},
        {&ControlliOrdine::controllaFuoriMagazzino, false},
        {&ControlliOrdine::controllaMerce, false},
        {&ControlliOrdine::controllaMinimoImponibile, false},
        {&ControlliOrdine::controllaNumero, true},
        {&ControlliOrdine::controllaPagamentoEFirme, false},
        {&ControlliOrdine::controllaSede, false},
        {&ControlliOrdine::controllaTesti, false},
        {&ControlliOrdine::controllaCodiciObbligatori, false},
        {&ControlliOrdine::controllaPezziEMargine, false},
        {&ControlliOrdine::controllaAllegati, false},
    };
    for (const auto &controllo : controlli) {
        if (m_isAnteprima && !controllo.isAnchePerAnteprima)
            continue;
        if (const QString rifiuto = (this->*controllo.esegui)(); !rifiuto.isEmpty())
            return rifiuto;
    }
    return u""_s;
}

Ordine::Avvisi ControlliOrdine::getAvvisiAccettati(const Ordine &ordine)
{
    const std::shared_ptr<Ordine> salvato = ElencoOrdini::getFromId(ordine.getId());
    if (!salvato || !salvato->isCompletatoSalvato())
        return {};
    ControlliOrdine controlli(*salvato, false); // what they warn of, they note
    controlli.m_cliente = salvato->getCliente();
    if (controlli.m_cliente)
        controlli.controllaSede();
    controlli.controllaCodiciObbligatori();
    return salvato->getAvvisi();
}

QString ControlliOrdine::controllaTestata()
{
    if (!m_ordine.m_erroreGestoreScontoRiga.isEmpty())
        return m_ordine.m_erroreGestoreScontoRiga;
    if (m_ordine.getNumeroAssegnato() == 0)
        return M::m(MCatalogo::ORDINE_NUMERO_ORDINE_ERRATO);
    if (m_ordine.getData() == 0)
        return M::m(MCatalogo::ORDINE_DATA_ORDINE_ERRATA);
    if (m_ordine.getDataPrevista() == 0 && isRichiesto(Definizioni::DATACONSEGNAOBBLIGATA))
        return M::m(MCatalogo::ORDINE_DATA_CONSEGNA_MANCANTE);
    return {};
}

QString ControlliOrdine::controllaCliente()
{
    if (!DBObject::isIdValido(m_ordine.getIdCliente()))
        return M::m(MCatalogo::ORDINE_CLIENTE_MANCANTE);
    tenta([this] { m_cliente = m_ordine.getCliente(); });
    if (!m_cliente)
        return M::m(MCatalogo::ORDINE_ERRORE_CARICAMENTO_CLIENTE);
    if (!m_isAnteprima && m_cliente->isBloccato())
        return M::m(MCatalogo::CLIENTE_BLOCCATO);
    if (M::isTestoDi(MCatalogo::CLIENTI_DENOMINAZIONE_PREDEFINITA, m_cliente->getDenominazione()))
        return M::m(MCatalogo::ORDINE_ERRORE_CLIENTE_PREDEFINITO);
    if (Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_CONTROLLA_SEMPRE_CLIENTE)
        && m_ordine.getStato() != Definizioni::ORDINE_STATO_INVIATO) {
        try {
            m_cliente->controllaSalvataggio();
        } catch (const std::exception &errore) {
            return M::m(MCatalogo::ORDINE_ERRORE_CARICAMENTO_CLIENTE) + ": "_L1 + Errore::da(errore).messaggio();
        }
    }
    return {};
}

QString ControlliOrdine::controllaRighe()
{
    return m_ordine.getRigheTutte(false).isEmpty() ? M::m(MCatalogo::ORDINE_NESSUN_ARTICOLO) : QString();
}

/// Typed before the article came, or copied.
QString ControlliOrdine::controllaFuoriMagazzino()
{
    const QString codice = RegoleOrdine::getCodiceDiArticolo(m_ordine.getRigheFuoriMagazzino());
    return codice.isEmpty() ? codice : codice + ": "_L1 + M::m(MCatalogo::FUORI_MAGAZZINO_CODICE_ARTICOLO);
}

/// What a draft or a copy holds may have been sold to somebody else by now: it counts only from its completion.
QString ControlliOrdine::controllaScorta()
{
    const bool isVincolata = Preferenze::getPreferenzaBoolean(Definizioni::VINCOLA_QUANTITA_DISPONIBILE, false, false,
                                                              m_ordine.getTipoDocumento());
    if (!isVincolata || OrdineCorrente::getOrdine().get() != &m_ordine)
        return {};
    const std::optional<QString> codice = HelperDisponibilita::getEsaurito(m_ordine);
    return codice ? HelperString::rimpiazzaPrimo(M::m(MCatalogo::ORDINE_ARTICOLI_INDISPONIBILI), "[code]"_L1, *codice)
                  : QString();
}

/// A sent quote took no goods out of the stock. Whoever prints it takes none either.
QString ControlliOrdine::controllaMerce()
{
    const QString &tipo = m_ordine.getTipoDocumento();
    const bool isPreventivo =
        tipo == Definizioni::TIPODOCUMENTO_PREVENTIVO || tipo == Definizioni::TIPODOCUMENTO_FATTURAPROFORMA;
    return isPreventivo && !m_ordine.isModificabile() ? QString() : controllaScorta();
}

QString ControlliOrdine::controllaCompletato(const QString &tipoPrecedente)
{
    m_cliente = m_ordine.getCliente();
    if (!m_cliente)
        return {};
    // What he has ordered before can still be delivered and invoiced.
    const bool isNuovo = Definizioni::TIPODOCUMENTO_PREVENTIVO == tipoPrecedente
                         || Definizioni::TIPODOCUMENTO_ORDINE == m_ordine.getTipoDocumento();
    return isNuovo && m_cliente->isBloccato() ? M::m(MCatalogo::CLIENTE_BLOCCATO) : controllaMinimoImponibile();
}

QString ControlliOrdine::controllaMinimoImponibile()
{
    const double minimo = getMinimoImponibile();
    // The total is a sum of cents, which binary numbers may miss by a hair.
    if (minimo <= 0 || HelperNumber::arrotondaTotale(m_ordine.getTotaleImponibile()) >= minimo || isEsenteDalMinimo())
        return {};
    return M::m(MCatalogo::ORDINE_MINIMO_IMPONIBILE) + ": "_L1 + HelperNumber::getTesto(minimo) + u' '
           + PreferenzeStatiche::valuta;
}

/// The lowest positive one of those that concern the order.
double ControlliOrdine::getMinimoImponibile() const
{
    double minimo = numeroFinito(Preferenze::getPreferenzaNumber(Definizioni::ORDINE_MINIMO_IMPONIBILE));
    if (Modalita::isModalitaCliente())
        minimo = numeroFinito(Preferenze::getPreferenzaNumber(Definizioni::ORDINE_MINIMO_IMPONIBILE_CLIENTE, minimo));
    const auto abbassa = [&minimo](const QString &chiave) {
        const double proprio = Preferenze::getPreferenzaNumber(chiave);
        if (proprio > 0 && (minimo == 0 || proprio < minimo))
            minimo = proprio;
    };
    if (const QString &gruppi = m_cliente->getGruppo(); !gruppi.isEmpty()) {
        abbassa(Definizioni::ORDINE_MINIMO_IMPONIBILE_GRUPPO_ + gruppi);
        for (const QString &gruppo : gruppi.split(u',', Qt::SkipEmptyParts))
            abbassa(Definizioni::ORDINE_MINIMO_IMPONIBILE_GRUPPO_ + gruppo.trimmed());
    }
    if (PreferenzeStatiche::isMultiazienda)
        abbassa(Definizioni::ORDINE_MINIMO_IMPONIBILE_AZIENDA_ + m_ordine.getAzienda());
    return minimo;
}

bool ControlliOrdine::isEsenteDalMinimo() const
{
    const QString tipi = Preferenze::getPreferenzaString(Definizioni::ORDINE_MINIMO_IMPONIBILE_DEROGA_TIPI);
    if (tipi.split(u',').contains(m_ordine.getTipoDocumento()))
        return true;
    if (!Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_MINIMO_IMPONIBILE_DEROGA_GIORNO_INVIO))
        return false;
    const qint64 adesso = QDateTime::currentMSecsSinceEpoch();
    return !ResolverGenerico::getInstance()
                .getValoriCampoQuery(
                    u"SELECT 1 FROM ordini WHERE id <> ? AND cliente = ? AND stato = ? AND data BETWEEN ? AND ?"
                    " LIMIT 1"_s,
                    {m_ordine.getId(), m_ordine.getIdCliente(), Definizioni::ORDINE_STATO_INVIATO.toString(),
                     HelperDate::getDataMinOrario(adesso), HelperDate::getDataMaxOrario(adesso)})
                .isEmpty();
}

QString ControlliOrdine::controllaNumero()
{
    if (!OperazioniPianificateCatalogo::getFornitoreNumerazione()->controllaFormatoNumero(&m_ordine))
        return M::m(MCatalogo::ORDINE_NUMERO_ERRATO);
    return controllaNumeroLibero();
}

QString ControlliOrdine::controllaNumeroLibero()
{
    const std::shared_ptr<FornitoreNumerazione> numerazione = OperazioniPianificateCatalogo::getFornitoreNumerazione();
    m_isNumeroOccupato = !isNumeroDellAzienda() && !numerazione->controllaNumero(&m_ordine);
    if (!m_isNumeroOccupato)
        return {};
    numerazione->ripristinaNumerazione(m_ordine.getTipoDocumento(), m_ordine.getData());
    m_ordine.setNumeroOrdine(numerazione->getNuovoNumero(m_ordine.getTipoDocumento(), m_ordine.getData()));
    return M::m(MCatalogo::ORDINE_NUMERO_OCCUPATO);
}

/// The company has it under that number, and would take another for another order. Who fetches stored documents may
/// have one of the same number beside it, from another device of his.
bool ControlliOrdine::isNumeroDellAzienda() const
{
    const std::shared_ptr<Ordine> salvato = m_ordine.isSalvato() ? ElencoOrdini::getFromId(m_ordine.getId()) : nullptr;
    return salvato && (StatiOrdine::isAlmenoInviato(*salvato) || salvato->getCloud() == 1)
           && salvato->getNumeroAssegnato() == m_ordine.getNumeroAssegnato()
           && salvato->getTipoDocumento() == m_ordine.getTipoDocumento();
}

QString ControlliOrdine::controllaPagamentoEFirme()
{
    static constexpr struct
    {
        Chiave obbligo;
        const QString &(Ordine::*valore)() const;
        Chiave rifiuto;
    } campi[] = {
        {Definizioni::ORDINE_PAGAMENTO_OBBLIGATORIO, &Ordine::getTipoPagamento,
         MCatalogo::ORDINE_PAGAMENTO_OBBLIGATORIO},
        {Definizioni::ORDINE_SPEDIZIONE_OBBLIGATORIA, &Ordine::getSpedizione,
         MCatalogo::ORDINE_SPEDIZIONE_OBBLIGATORIA},
        {Definizioni::FIRMA_OBBLIGATORIA, &Ordine::getFirma1, MCatalogo::ORDINE_FIRMA_OBBLIGATORIA},
        {Definizioni::FIRMA2_OBBLIGATORIA, &Ordine::getFirma2, MCatalogo::ORDINE_FIRMA2_OBBLIGATORIA},
    };
    for (const auto &campo : campi) {
        if (isRichiesto(campo.obbligo) && (m_ordine.*campo.valore)().isEmpty())
            return M::m(campo.rifiuto);
    }
    return {};
}

QString ControlliOrdine::controllaSede()
{
    if (DBObject::isIdValido(m_ordine.getIdSede()))
        return {};
    if (Preferenze::getPreferenzaBoolean(Definizioni::SEDI_SEGNALA_NULLA) && !m_ordine.isSegnalatoSedi()
        && !SediCliente::getSedi(*m_cliente, false).isEmpty()) {
        m_ordine.setSegnalatoSedi(true);
        return M::m(MCatalogo::ORDINE_SEDE_MANCANTE);
    }
    if (isRichiesto(Definizioni::SEDE_OBBLIGATORIA))
        return M::m(MCatalogo::ORDINE_SEDE_OBBLIGATORIA);
    return {};
}

QString ControlliOrdine::controllaTesti()
{
    if (m_ordine.getNota().isEmpty() && isRichiestoDalTipo(Definizioni::ORDINE_NOTA_OBBLIGATORIA))
        return M::m(MCatalogo::ORDINE_NOTA_MANCANTE);
    if (m_ordine.getLuogoConsegna().isEmpty() && isRichiesto(Definizioni::ORDINE_LUOGO_OBBLIGATORIO))
        return M::m(MCatalogo::ORDINE_LUOGO_MANCANTE);
    for (int numero = 1; numero <= 4; ++numero) {
        if (m_ordine.getCampo(QString::number(numero))->isEmpty()
            && isRichiestoDalTipo(Definizioni::ORDINE_CAMPO_LIBERO_OBBLIGATORIO_ + numero)) {
            return HelperString::rimpiazzaPrimo(M::m(MCatalogo::ORDINE_CAMPO_MANCANTE), "[desc]"_L1,
                                                M::m(MCatalogo::ORDINE_CAMPO_ + numero));
        }
    }
    return {};
}

QString ControlliOrdine::controllaCodiciObbligatori()
{
    const QString richiesti = Preferenze::getPreferenzaString(Definizioni::ORDINE_CODICI_OBBLIGATORI);
    if (richiesti.isEmpty() || m_ordine.m_avvisi.isCodici)
        return {};
    QSet<QString> presenti;
    for (const std::shared_ptr<RigaOrdine> &riga : m_ordine.getRigheTutte(false))
        presenti.insert(riga->getCodiceForzato());
    for (const QString &codice : richiesti.split(u'|', Qt::SkipEmptyParts)) {
        if (presenti.contains(codice))
            continue;
        const QString rifiuto =
            HelperString::rimpiazzaPrimo(M::m(MCatalogo::ORDINE_CODICE_OBBLIGATORIO), "[code]"_L1, codice);
        if (!Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_CODICI_OBBLIGATORI_RIPROVA))
            return rifiuto;
        m_ordine.m_avvisi.isCodici = true;
        return rifiuto + ". "_L1 + M::m(MCatalogo::ORDINE_CODICE_OBBLIGATORIO_RIPROVA);
    }
    return {};
}

QString ControlliOrdine::controllaPezziEMargine()
{
    const double minimo = Preferenze::getPreferenzaNumber(Definizioni::ORDINE_MINIMO_PEZZI);
    if (minimo > 0 && m_ordine.getTotali().pezzi < minimo)
        return HelperString::rimpiazzaPrimo(M::m(MCatalogo::ORDINE_MINIMO_PEZZI), "[num]"_L1,
                                            HelperNumber::getTesto(minimo));
    return RegoleOrdine::isMargineValido(&m_ordine) ? QString() : M::m(MCatalogo::ORDINE_MARGINE_INSUFFICIENTE);
}

QString ControlliOrdine::controllaAllegati()
{
    if (!Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_FOTO_ABILITATA, false, false,
                                          m_ordine.getTipoDocumento()))
        return {};
    if (isRichiestoDalTipo(Definizioni::ORDINE_FOTO_OBBLIGATORIA) && !m_ordine.getVisita()->isImmagineAllegata())
        return M::m(MCatalogo::ORDINE_FOTO_OBBLIGATORIA);
    if (isRichiestoDalTipo(Definizioni::ORDINE_ALLEGATO_OBBLIGATORIO) && !m_ordine.getVisita()->isAllegato())
        return M::m(MCatalogo::ORDINE_ALLEGATO_OBBLIGATORIO);
    return {};
}

bool ControlliOrdine::isRichiesto(QStringView chiave) const
{
    return !m_obblighiSospesi.contains(chiave) && Preferenze::getPreferenzaBoolean(chiave);
}

bool ControlliOrdine::isRichiestoDalTipo(QStringView chiave) const
{
    return !m_obblighiSospesi.contains(chiave)
           && Preferenze::getPreferenzaBoolean(chiave, false, true, m_ordine.getTipoDocumento());
}
