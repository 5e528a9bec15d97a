#include "control/ordini/RegoleOrdine.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/ciclo/AvvisoSyncVecchia.h"
#include "control/ordini/DateConsegna.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/ordini/TentataVendita.h"
#include "objects/articoli/Listino.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using D = Definizioni;
using P = PreferenzeStatiche;
using T = MCatalogo;

namespace {
/// The categories that delivery dates go by: a free field of each article.
QStringList getCategorieConsegna(const Ordine &ordine)
{
    const QString campo =
        Preferenze::getPreferenzaString(D::DATA_PREVISTA_CRITERI_CAMPO).replace("libero"_L1, "campo"_L1);
    const auto numero = uint(QStringList{u"campo1"_s, u"campo2"_s, u"campo3"_s}.indexOf(campo) + 1);
    if (numero == 0)
        return {};
    const ListaDi<RigaOrdine> righe = ordine.getRighe(false);
    RigaOrdine::caricaArticoli(righe);
    QStringList categorie;
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        if (riga->getArticolo())
            categorie += riga->getCampoArticolo(numero);
    }
    categorie.removeDuplicates();
    return categorie;
}

/// The customer's own, in one of his free fields, else the company's.
double getMargineMinimo(const Soggetto &cliente, Chiave campo, Chiave generale)
{
    const double suo = HelperNumber::parse(cliente.getCampoNumero(int(Preferenze::getPreferenzaUInt(campo))));
    return suo != 0 ? suo : Preferenze::getPreferenzaNumber(generale);
}
} // namespace

QString RegoleOrdine::isOrdinePossibile()
{
    if (AvvisoSyncVecchia::isCatalogoScaduto())
        return M::m(T::ORDINI_CATALOGO_SCADUTO);
    return TentataVendita::isOrdinePossibile() ? u""_s : M::m(T::TENTATA_VENDITA_BLOCCATA);
}

void RegoleOrdine::controllaOrdinePossibile()
{
    if (const QString rifiuto = isOrdinePossibile(); !rifiuto.isEmpty())
        throw EccezioneUtente(rifiuto);
}

QString RegoleOrdine::isAggiungiArticoliPossibile(const QStringList &obblighiSospesi)
{
    const std::shared_ptr<Ordine> ordine = OrdineCorrente::getOrdine();
    if (!ordine)
        return u""_s;
    if (P::isClienteObbligato && !ordine->getCliente())
        return M::m(T::ORDINE_SELEZIONA_CLIENTE);
    if (P::isMultiazienda && Preferenze::getPreferenzaBoolean(D::MULTIAZIENDA_OBBLIGATORIO)
        && ordine->getAzienda().isEmpty())
        return M::m(T::ORDINE_SELEZIONA_AZIENDA);
    // Whoever had chosen one doesn't know that the company has given it up.
    const bool isObbligato = P::isListiniAbilitati && Preferenze::getPreferenzaBoolean(D::LISTINO_OBBLIGATORIO);
    if (OrdineCorrente::isListinoDaRiscegliere()
        || (isObbligato && OrdineCorrente::getCodiceListinoCorrente().isEmpty()))
        return M::m(T::ORDINE_SELEZIONA_LISTINO);
    if (!obblighiSospesi.contains(D::SEDE_OBBLIGATORIA) && Preferenze::getPreferenzaBoolean(D::SEDE_OBBLIGATORIA)
        && !OrdineCorrente::getSede())
        return M::m(T::ORDINE_SELEZIONA_SEDE);
    return u""_s;
}

QString RegoleOrdine::getCodiceDiArticolo(const ListaDi<RigaOrdine> &righe)
{
    const auto senzaSpazi = [](QString codice) {
        return codice.removeIf([](QChar carattere) { return carattere.isSpace(); }).toCaseFolded();
    };
    QHash<QString, QString> digitati;
    for (const std::shared_ptr<RigaOrdine> &riga : righe)
        digitati.insert(senzaSpazi(riga->getCodiceForzato()), riga->getCodiceForzato());
    digitati.remove(u""_s);
    QString trovato = u""_s;
    if (digitati.isEmpty() || !Modalita::isModalitaCliente())
        return trovato;
    QString codici = u"SELECT codice FROM articoli"_s;
    if (P::isVariantiForzaCodice) // which order lines bear then
        codici += " UNION ALL SELECT barcode FROM varianti"_L1;
    ResolverGenerico::getInstance().perOgniRiga(codici, {}, [&](const Riga &riga) {
        if (const QString codice = senzaSpazi(riga.getTesto(0)); digitati.contains(codice))
            trovato = digitati.value(codice);
    });
    return trovato;
}

QString RegoleOrdine::controllaInviabile(const Ordine &ordine)
{
    if (!Preferenze::getPreferenzaBoolean(D::ORDINI_CONTROLLA_DATA_CONSEGNA))
        return u""_s;
    const auto rifiuto = [&ordine](Chiave motivo) {
        return u"%1: %2"_s.arg(QString::number(ordine.getNumeroOrdine()), M::m(motivo));
    };
    const qint64 consegna = ordine.getDataPrevista();
    if (consegna == 0)
        return Preferenze::getPreferenzaBoolean(D::DATACONSEGNAOBBLIGATA) ? rifiuto(T::ORDINE_DATA_CONSEGNA_MANCANTE)
                                                                          : u""_s;
    if (consegna < HelperDate::getDataMaxOrario(QDateTime::currentMSecsSinceEpoch()))
        return rifiuto(T::ORDINE_DATA_CONSEGNA_ERRATA);
    const std::optional<QList<qint64>> date = getDateSelezionabili(&ordine);
    const auto isQuella = [consegna](qint64 data) { return HelperDate::isSameDay(data, consegna); };
    return date && std::ranges::none_of(*date, isQuella) ? rifiuto(T::ORDINE_DATA_CONSEGNA_ERRATA) : u""_s;
}

std::optional<QList<qint64>> RegoleOrdine::getDateSelezionabili(const Ordine *ordine)
{
    if (!ordine)
        ordine = OrdineCorrente::getOrdine().get();
    const QList<qint64> date = DateConsegna::calcola(
        Preferenze::getPreferenzaString(D::DATA_PREVISTA_CRITERI), QDateTime::currentMSecsSinceEpoch(),
        [ordine] { return ordine ? getCategorieConsegna(*ordine) : QStringList(); });
    return date.isEmpty() ? std::nullopt : std::optional(date);
}

double RegoleOrdine::calcolaMargine(const Ordine &ordine, bool isPercentuale)
{
    if (!P::cacheCostoUltimo)
        caricaCostoUltimo();
    for (const std::shared_ptr<RigaOrdine> &riga : ordine.getRigheFuoriMagazzino()) {
        if (riga->getPrezzoTotaleScontato() > 0)
            throw EccezioneUtente(M::m(T::MARGINE_ERRORE_FUORI_MAGAZZINO));
    }
    const bool isIgnoraSenzaCosto = Preferenze::getPreferenzaBoolean(D::ORDINE_MARGINE_IGNORA_INVALIDE);
    double ricavo = 0;
    double margine = 0;
    for (const std::shared_ptr<RigaOrdine> &riga : ordine.getRighe(false)) {
        const QString &codice = riga->getCodiceArticolo();
        const auto costo = P::cacheCostoUltimo->constFind(codice);
        if (costo != P::cacheCostoUltimo->cend()) {
            const double totale = riga->getPrezzoTotaleScontato();
            ricavo += totale;
            margine += totale - *costo * (riga->getQuantita() + riga->getQuantitaOmaggio());
        } else if (!isIgnoraSenzaCosto) {
            throw EccezioneUtente(
                HelperString::rimpiazzaPrimo(M::m(T::MARGINE_ERRORE_COSTO_ULTIMO), "[code]"_L1, codice));
        }
    }
    return isPercentuale ? HelperNumber::calcolaMarginePercentuale(ricavo, ricavo - margine) : margine;
}

bool RegoleOrdine::isMargineValido(const Ordine *ordine)
{
    const std::shared_ptr<Soggetto> cliente = ordine ? ordine->getCliente() : nullptr;
    if (!cliente)
        return true;
    const double importo = getMargineMinimo(*cliente, D::ORDINE_MARGINE_IMPORTO_CAMPO, D::ORDINE_MARGINE_IMPORTO);
    const double percentuale =
        getMargineMinimo(*cliente, D::ORDINE_MARGINE_PERCENTUALE_CAMPO, D::ORDINE_MARGINE_PERCENTUALE);
    if (importo == 0 && percentuale == 0)
        return true;
    // A margin that is the minimum to the cent must not fail by the error of binary fractions.
    const auto isSotto = [](double margine, double minimo) { return minimo > 0 && margine < minimo - 1e-9; };
    try {
        return !isSotto(calcolaMargine(*ordine), importo) && !isSotto(calcolaMargine(*ordine, true), percentuale);
    } catch (const Errore &) {
        return Preferenze::getPreferenzaBoolean(D::ORDINE_MARGINE_PROCEDI_SEMPRE);
    }
}

void RegoleOrdine::caricaCostoUltimo()
{
    P::cacheCostoUltimo = ResolverGenerico::getInstance().getNumeri(
        u"SELECT a.codice, l.prezzo FROM listini l JOIN articoli a ON a.id = l.articolo WHERE l.codice = ? ORDER BY l.rowid"_s,
        {Listino::CODICE_COSTO_ULTIMO.toString()});
}

QString RegoleOrdine::getNotaFirma()
{
    const std::shared_ptr<Ordine> ordine = OrdineCorrente::getOrdine();
    if (!ordine)
        return u""_s;
    if (ordine->isFirmato())
        return M::m(T::ORDINE_FIRMATO_IMPORTI);
    return D::ORDINE_STATO_COMPLETATO == ordine->getStato() ? M::m(T::ORDINE_NON_FIRMATO) : u""_s;
}

double RegoleOrdine::getSospeso()
{
    double saldo = 0;
    if (const std::shared_ptr<Soggetto> cliente = OrdineCorrente::getCliente()) {
        saldo = Sospeso::getSaldoCliente(*cliente);
        for (const std::shared_ptr<Sospeso> &acconto : Sospeso::getAcconti(*cliente))
            saldo += acconto->getSaldo();
    }
    return HelperNumber::arrotondaTotale(saldo);
}

QString RegoleOrdine::getDescrizioneSospeso()
{
    const double saldo = getSospeso();
    const std::shared_ptr<Soggetto> cliente =
        Preferenze::getPreferenzaBoolean(D::FIDO_ABILITATO) ? OrdineCorrente::getCliente() : nullptr;
    if (cliente && cliente->getFidomax() > 0)
        return HelperNumber::rappresentaTotale(saldo) + " / "_L1
               + HelperNumber::rappresentaTotale(cliente->getFidomax());
    return saldo == 0 ? u""_s : HelperNumber::rappresentaTotale(saldo);
}
