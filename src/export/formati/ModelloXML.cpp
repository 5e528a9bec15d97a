#include "export/formati/ModelloXML.h"

#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/descrizioni/UscitaDescrizioni.h"
#include "export/formati/DatiExport.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/EspansioneRighe.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;
using namespace DatiExport;
using D = Definizioni;

namespace {
/// Stands for the first [numr] of a line until that is rendered: with the number itself in it, every line of the order
/// would be a new template to take apart. No text holds this character.
constexpr QChar POSTO_DEL_NUMERO = QChar(0xFDD0);
} // namespace

/// One filling: for as long as it lives, values are rendered as this template wants them.
class ModelloXML::Riempimento
{
public:
    Riempimento(const Dati &dati, int indice) : m_dati(dati), m_indice(indice) { }

    void rendi(const Blocco &blocco);

    QStringList righe;

private:
    using Comuni = PreferenzeStaticheCommon;

    bool isAttiva(Chiave chiave, bool predefinito = false) const
    {
        return Preferenze::getPreferenzaBoolean(getChiave(chiave, m_indice), predefinito);
    }
    uint getDecimali(Chiave chiave, uint correnti) const
    {
        return Preferenze::getPreferenzaUInt(getChiave(chiave, m_indice), correnti);
    }
    UscitaDescrizioni::Opzioni getOpzioni() const;
    void aggiungi(const Blocco &blocco, const std::function<QString(const QString &modello)> &rendiRiga);
    void aggiungiSoggetto(const Blocco &blocco, const std::shared_ptr<Soggetto> &soggetto);
    void aggiungiNumerata(const Blocco &blocco, const RigaOrdine &riga, qsizetype numero, bool isUltima = false);
    void aggiungiRighe(const Blocco &blocco);
    void aggiungiImponibili(const Blocco &blocco);

    const Dati &m_dati;
    const int m_indice;
    const std::shared_ptr<Soggetto> m_cliente = m_dati.ordine.getCliente();
    const std::shared_ptr<Soggetto> m_sede = m_dati.ordine.getSede();
    const QString m_daScartare = Preferenze::getPreferenzaString(D::FORNITORE_XML_DROP_RIGA);
    const UscitaDescrizioni m_uscita{getOpzioni()};
    const QScopedValueRollback<uint> m_intermedi{
        Comuni::decimaliIntermedi, getDecimali(D::FORNITORE_XML_DECIMALI_INTERMEDI, Comuni::decimaliIntermedi)};
    const QScopedValueRollback<int> m_quantita{
        Comuni::decimaliQuantita, int(getDecimali(D::FORNITORE_XML_DECIMALI_QUANTITA, Comuni::decimaliQuantita))};
    SottolistaDi<RigaOrdine> m_righeOrdine;
};

UscitaDescrizioni::Opzioni ModelloXML::Riempimento::getOpzioni() const
{
    return {isAttiva(D::FORNITORE_XML_MAIUSCOLO), isAttiva(D::FORNITORE_XML_ESCAPE),
            Preferenze::getPreferenzeNumerate(D::FORNITORE_XML_CARATTERI_ESCLUSI_ + u"%1_"_s.arg(m_indice), 1, 99)};
}

void ModelloXML::Riempimento::rendi(const Blocco &blocco)
{
    using G = GestoreDescrizioni;
    const Ordine *ordine = &m_dati.ordine;
    switch (blocco.sezione) {
    case Sezione::Nessuna:
        return;
    case Sezione::Ordine:
        return aggiungi(blocco, [ordine](const QString &modello) { return G::elaboraOrdine(modello, ordine); });
    case Sezione::Ordini:
        for (const auto &uno : m_dati.ordini)
            aggiungi(blocco, [&uno](const QString &modello) { return G::elaboraOrdine(modello, uno.get()); });
        return;
    case Sezione::Cliente:
        return aggiungiSoggetto(blocco, m_cliente);
    case Sezione::ClienteNuovo:
        return aggiungiSoggetto(blocco, m_cliente && m_cliente->getCodice().isEmpty() ? m_cliente : nullptr);
    case Sezione::Sede:
        return aggiungiSoggetto(blocco, m_sede);
    case Sezione::Visita:
        // An order that has no visit answers with a blank one.
        if (const auto visita = ordine->getVisita(); visita && (visita->getId() != u'0' || getAcconto(*ordine) != 0))
            aggiungi(blocco,
                     [&](const QString &modello) { return G::interpretaVisitaOrdine(visita.get(), ordine, modello); });
        return;
    case Sezione::Visite:
        for (const auto &visita : m_dati.visite)
            aggiungi(blocco, [&visita](const QString &modello) { return G::interpretaVisita(visita.get(), modello); });
        return;
    case Sezione::Imponibili:
        return aggiungiImponibili(blocco);
    case Sezione::Righe:
        return aggiungiRighe(blocco);
    }
}

void ModelloXML::Riempimento::aggiungi(const Blocco &blocco, const std::function<QString(const QString &)> &rendiRiga)
{
    for (const QString &modello : blocco.righe) {
        const QString riga = modello.isEmpty() ? modello : rendiRiga(modello);
        if (m_daScartare.isEmpty() || !riga.contains(m_daScartare))
            righe.append(riga);
    }
}

void ModelloXML::Riempimento::aggiungiSoggetto(const Blocco &blocco, const std::shared_ptr<Soggetto> &soggetto)
{
    if (soggetto)
        aggiungi(blocco,
                 [&](const QString &modello) { return GestoreDescrizioni::interpreta(modello, soggetto.get()); });
}

void ModelloXML::Riempimento::aggiungiNumerata(const Blocco &blocco, const RigaOrdine &riga, qsizetype numero,
                                               bool isUltima)
{
    const QString cifre = QString::number(numero);
    aggiungi(blocco, [&](const QString &modello) {
        return GestoreDescrizioni::elaboraRigaOrdine(modello, riga, isUltima).replace(POSTO_DEL_NUMERO, cifre);
    });
}

void ModelloXML::Riempimento::aggiungiRighe(const Blocco &blocco)
{
    if (!m_righeOrdine) {
        const QScopedValueRollback campoNote(EspansioneRighe::campoNoteVariante,
                                             Preferenze::getPreferenzaUInt(D::FORNITORE_XML_NOTE_VARIANTE));
        m_righeOrdine = m_dati.ordine.getRighe(isAttiva(D::OMAGGI_XML_LEGACY, true),
                                               isAttiva(D::FORNITORE_XML_SDOPPIA_NOTE), false, true);
        RigaOrdine::caricaArticoli(*m_righeOrdine);
    }
    ListaDi<RigaOrdine> scritteAMano;
    if (Preferenze::getPreferenzaBoolean(D::FUORI_MAGAZZINO) && isAttiva(D::FORNITORE_XML_FUORI_MAGAZZINO, true))
        scritteAMano = m_dati.ordine.getRigheFuoriMagazzino();
    const auto aggiungiElenco = [&](const ListaDi<RigaOrdine> &righe, bool isUltimo) {
        for (qsizetype numero = 1; const auto &riga : righe) {
            aggiungiNumerata(blocco, *riga, numero, isUltimo && numero == righe.size());
            ++numero;
        }
    };
    aggiungiElenco(*m_righeOrdine, scritteAMano.isEmpty());
    aggiungiElenco(scritteAMano, true);
}

void ModelloXML::Riempimento::aggiungiImponibili(const Blocco &blocco)
{
    const QList<double> imponibili = m_dati.ordine.getImponibiliTotali();
    const QList<double> aliquote = m_dati.ordine.getAliquote();
    for (qsizetype i = 0; i < imponibili.size(); ++i) {
        if (imponibili[i] == 0)
            continue;
        const auto riga = std::make_shared<RigaOrdine>();
        riga->setPrezzo(imponibili[i]);
        riga->setAliquotaIva(aliquote[i]);
        riga->setQuantita(1);
        aggiungiNumerata(blocco, *riga, i + 1);
    }
}

ModelloXML::ModelloXML(const QString &testo, int indice) : m_indice(indice)
{
    QStringList righe = QString(testo).remove(u'\r').split(u'\n');
    if (testo.isEmpty() || testo.endsWith(u'\n'))
        righe.removeLast();

    Sezione corrente = Sezione::Ordine;
    bool isRaccolta = false; // the lines of a repeated section are one block
    bool isPrima = true;
    for (const QString &riga : std::as_const(righe)) {
        if (const Sezione nuova = getCambio(riga, corrente, std::exchange(isPrima, false)); nuova != Sezione::Nessuna) {
            // Templates in use count on it: a repeated section that directly follows a gathered one is not gathered.
            isRaccolta = !isRaccolta
                         && (nuova == Sezione::Righe || nuova == Sezione::Imponibili || nuova == Sezione::Ordini
                             || nuova == Sezione::Visite);
            corrente = nuova;
            if (isRaccolta)
                m_blocchi.append({corrente, {}});
            continue;
        }
        if (!isRaccolta)
            m_blocchi.append({corrente, {}});
        const bool isNumerata = corrente == Sezione::Righe || corrente == Sezione::Imponibili;
        m_blocchi.last().righe.append(isNumerata ? HelperString::rimpiazzaPrimo(riga, "[numr]"_L1, POSTO_DEL_NUMERO)
                                                 : riga);
    }
}

QStringList ModelloXML::riempi(const Dati &dati) const
{
    dati.ordine
        .getTotaleImponibile(); // totals that are still to be found must not be found with the template's decimals
    Riempimento riempimento(dati, m_indice);
    for (const Blocco &blocco : m_blocchi)
        riempimento.rendi(blocco);
    return riempimento.righe;
}

ModelloXML::Sezione ModelloXML::getCambio(const QString &riga, Sezione corrente, bool isPrima)
{
    constexpr std::pair<QLatin1StringView, Sezione> MARCATORI[] = {
        {"<!-- xors -->"_L1, Sezione::Ordini},        {"<!-- xs -->"_L1, Sezione::Cliente},
        {"<!-- xsnew -->"_L1, Sezione::ClienteNuovo}, {"<!-- xvi -->"_L1, Sezione::Visita},
        {"<!-- xvis -->"_L1, Sezione::Visite},        {"<!-- ximp -->"_L1, Sezione::Imponibili},
        {"<!-- xsa -->"_L1, Sezione::Sede},           {"<!-- xri -->"_L1, Sezione::Righe},
    };
    if (riga.contains("<!-- xor -->"_L1))
        return corrente != Sezione::Ordine || isPrima ? Sezione::Ordine : Sezione::Nessuna;
    for (const auto &[marcatore, sezione] : MARCATORI) {
        if (riga.contains(marcatore))
            return sezione != corrente ? sezione : Sezione::Nessuna;
    }
    return Sezione::Nessuna;
}
