#include "views/ordine/FuoriMagazzinoView.h"

#include "common/HelperNumber.h"
#include "common/NumeroDigitato.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/Ordini.h"
#include "control/ordini/RegoleOrdine.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"
#include "views/Schermate.h"
#include "views/common/SeVive.h"
#include "views/common/TentaGui.h"
#include "views/popups/PopupSiNo.h"

#include <QGuiApplication>
#include <QStyleHints>

using namespace Qt::StringLiterals;
using D = Definizioni;
using PS = PreferenzeStatiche;
using T = MCatalogo;

SCHERMATA(FuoriMagazzinoView, "FuoriMagazzinoPage");

namespace {
constexpr Chiave CODICE = u"codice";
constexpr Chiave DESCRIZIONE = u"descrizione";
constexpr Chiave PREZZO = u"prezzo";
constexpr Chiave QUANTITA = u"quantita";

constexpr VoceModulo CAMPI_RIGA[] = {
    {.nome = CODICE, .etichetta = T::FUORI_MAGAZZINO_CODICE},
    {.nome = DESCRIZIONE, .etichetta = T::FUORI_MAGAZZINO_DESCRIZIONE},
    {.nome = PREZZO, .etichetta = T::FUORI_MAGAZZINO_PREZZO, .genere = GenereCampo::NUMERO},
    {.nome = QUANTITA, .etichetta = T::FUORI_MAGAZZINO_QUANTITA, .genere = GenereCampo::NUMERO},
};
} // namespace

FuoriMagazzinoView::FuoriMagazzinoView() : m_modulo(CAMPI_RIGA)
{
    connect(&m_modulo, &Modulo::finito, this, [this] { tentaGui(this, [this] { aggiungi(); }); });
}

/// What stands in the fields comes along. What can't is dropped only by whoever goes back once more.
void FuoriMagazzinoView::goBack()
{
    const QStringList digitati = getDigitati();
    if (!digitati.join(QString()).isEmpty() && std::exchange(m_rifiutati, digitati) != digitati)
        aggiungi(true);
    CatalogoView::goBack();
}

QStringList FuoriMagazzinoView::getDigitati() const
{
    QStringList testi;
    for (const VoceModulo &voce : CAMPI_RIGA)
        testi += m_modulo.getCampo(voce.nome).getTesto();
    return testi;
}

void FuoriMagazzinoView::aggiungi()
{
    if (getDigitati().join(QString()).isEmpty() && !m_secondoTocco.hasExpired()) // of a double one
        return;
    aggiungi(Preferenze::getPreferenzaBoolean(D::FUORI_MAGAZZINO_QUANTITA_OBBLIGATORIA));
    m_secondoTocco.setRemainingTime(QGuiApplication::styleHints()->mouseDoubleClickInterval());
}

void FuoriMagazzinoView::aggiungi(bool isQuantitaObbligatoria)
{
    m_modulo.controlla([&] { setRighe(m_righe + ListaDi<RigaOrdine>{leggiRiga(isQuantitaObbligatoria)}); });
    for (const VoceModulo &voce : CAMPI_RIGA)
        m_modulo.getCampo(voce.nome).inizia(u""_s);
}

std::shared_ptr<RigaOrdine> FuoriMagazzinoView::leggiRiga(bool isQuantitaObbligatoria) const
{
    const QString &codice = m_modulo.getCampo(CODICE).getTesto();
    const QString &descrizione = m_modulo.getCampo(DESCRIZIONE).getTesto();
    if (codice.isEmpty() && descrizione.isEmpty())
        throw EccezioneCampo(M::m(T::FUORI_MAGAZZINO_CODICEDESC_MANCANTE), CODICE);
    const auto riga = std::make_shared<RigaOrdine>();
    riga->setCodiceForzato(codice);
    if (!RegoleOrdine::getCodiceDiArticolo({riga}).isEmpty())
        throw EccezioneCampo(M::m(T::FUORI_MAGAZZINO_CODICE_ARTICOLO), CODICE);
    riga->setNota(descrizione);
    riga->setAliquotaIva(AggiuntaOrdine::getAliquotaFuoriMagazzino());
    riga->setQuantita(leggiNumero(QUANTITA, isQuantitaObbligatoria, T::FUORI_MAGAZZINO_QUANTITA_MANCANTE));
    const double prezzo = leggiNumero(PREZZO, Preferenze::getPreferenzaBoolean(D::FUORI_MAGAZZINO_PREZZO_OBBLIGATORIO),
                                      T::FUORI_MAGAZZINO_PREZZO_MANCANTE);
    riga->setPrezzo(prezzo / AggiuntaOrdine::getFattoreIva(riga->getAliquotaIva()));
    return riga;
}

/// A text that is no number must not pass for 0: "1.250,00" would give the goods away.
double FuoriMagazzinoView::leggiNumero(Chiave nome, bool isObbligatorio, Chiave rifiuto) const
{
    using P = PreferenzeStaticheCommon;
    const QString &testo = m_modulo.getCampo(nome).getTesto();
    double numero = HelperNumber::parse(testo);
    // A customer who orders for himself would lower his own total.
    if (Modalita::isModalitaCliente() && (nome == PREZZO || !PS::isQuantitaNegativa))
        numero = std::max(numero, 0.0);
    const bool isFrainteso = nome == PREZZO
                                 ? NumeroDigitato::isFrainteso(testo, P::decimaliIntermedi)
                                 : NumeroDigitato::isLettoMale(testo, P::decimaliQuantita, HelperNumber::parse(testo))
                                       || NumeroDigitato::isQuantitaFraintesa(testo, P::decimaliQuantita);
    if (isFrainteso || (numero == 0 && isObbligatorio))
        throw EccezioneCampo(M::m(rifiuto), nome);
    return numero;
}

void FuoriMagazzinoView::elimina(int riga)
{
    const auto risposta = seVive(this, [this, scelta = m_righe.value(riga)](bool si) {
        ListaDi<RigaOrdine> righe = m_righe;
        if (si && righe.removeOne(scelta))
            setRighe(righe);
    });
    PopupSiNo::apriPericolo(M::m(T::ARTICOLO_ORDINATO_VUOI_ELIMINARE), risposta);
}

void FuoriMagazzinoView::setRighe(const ListaDi<RigaOrdine> &righe)
{
    if (const std::shared_ptr<Ordine> ordine = Ordini::getOrdine()) {
        ordine->setRigheFuoriMagazzino(righe);
        ordine->ricalcola(false, false); // shipping costs and promotions may follow
    }
    AntiCRASH::dopoAggiuntaRigaAsincrono();
    mostra();
}

void FuoriMagazzinoView::mostra()
{
    const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
    m_righe = ordine ? ordine->getRigheFuoriMagazzino() : ListaDi<RigaOrdine>();
    m_testi.clear();
    // These goods have no unit of measure: no price of theirs is one for each.
    QString sotto = QString(PS::descrizioneOrdinato2).remove("/[unit]"_L1);
    if (PS::isPrezziIvati) { // as it was typed
        constexpr std::pair<const char *, const char *> TAG[] = {
            {"[priu", "[prri"}, {"[prei", "[prri"}, {"[prir", "[prri"}, {"[pric", "[prii"},
            {"[pris", "[prii"}, {"[pref", "[prii"}, {"[prit", "[prti"}, {"[prtn", "[prtb"}};
        for (const auto &[netto, ivato] : TAG)
            sotto.replace(QLatin1StringView(netto), QLatin1StringView(ivato));
    }
    for (const std::shared_ptr<RigaOrdine> &riga : std::as_const(m_righe)) {
        m_testi +=
            QVariantMap{{u"sopra"_s, GestoreDescrizioni::interpreta(PS::descrizioneOrdinato1, riga.get()).trimmed()},
                        {u"sotto"_s, GestoreDescrizioni::interpreta(sotto, riga.get())}};
    }
    Q_EMIT righeChanged();
}
