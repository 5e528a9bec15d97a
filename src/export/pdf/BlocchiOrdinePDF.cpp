#include "export/pdf/BlocchiOrdinePDF.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "export/pdf/VarianteVirtuale.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using F = FoglioOrdine;
using T = MCatalogo;

namespace {
constexpr double SEZIONE = F::ALTEZZA_CELLA;
constexpr double LARGHEZZA_LEGGIBILE = 6; // below it, 30/32 and 30/34 can't be told apart
} // namespace

BlocchiOrdinePDF::BlocchiOrdinePDF(FoglioOrdine &foglio)
    : m_foglio(foglio), m_isOrizzontale(Preferenze::getPreferenzaBoolean(D::PDF_ABBIGLIAMENTO_ORIZZONTALE)),
      m_sinistra(10 + (PreferenzeStatiche::isImmaginiPDF ? ImmaginiPDF::getRiquadroFoto().width() + 3 : 0)),
      m_l1(m_isOrizzontale ? 0 : StampaVirtuale::getMisura(D::PDF_ABBIGLIAMENTO_L1, 20)),
      m_l2(m_isOrizzontale ? 0 : StampaVirtuale::getMisura(D::PDF_ABBIGLIAMENTO_L2, 20)),
      m_l3(StampaVirtuale::getMisura(D::PDF_ABBIGLIAMENTO_L3, 35)), m_xTaglie(m_sinistra + m_l1 + m_l2 + m_l3),
      m_larghezza(StampaVirtuale::getMisura(D::PDF_ABBIGLIAMENTO_LX, 15)),
      m_inFascia(std::max(1, int((F::MAXX - m_xTaglie) / std::clamp(m_larghezza, 1.0, LARGHEZZA_LEGGIBILE))))
{ }

double BlocchiOrdinePDF::disegna()
{
    // With their free goods still on them: those get a block of their own.
    const ListaDi<RigaOrdine> righe = m_foglio.ordine.getRigheTutte(false);
    RigaOrdine::caricaArticoli(righe);
    const QList<VarianteVirtuale> blocchi = VarianteVirtuale::getVariantiVirtuali(righe);
    m_foglio.nuovaPagina();
    double fine = m_y;
    for (const VarianteVirtuale &blocco : blocchi) {
        const double limite = &blocco == &blocchi.last() ? std::min(m_foglio.maxYUltima + 10, F::MAXY) : F::MAXY;
        const bool isOltre =
            m_y + SEZIONE * (getRighe(blocco) - 1) > m_foglio.maxYUltima || m_y + getAltezza(blocco) > limite;
        if (isOltre && &blocco != &blocchi.first()) {
            m_foglio.nuovaPagina();
            m_y = F::Y_CORPO;
        }
        m_foglio.disegnaFoto(blocco.getImmagine(), m_y);
        if (m_isOrizzontale)
            scriviEtichetteOrizzontali(blocco);
        else
            scriviEtichetteVerticali(blocco);
        scriviGriglia(blocco);
        fine = m_y + getAltezza(blocco);
        m_y += getPasso(blocco);
    }
    return fine;
}

double BlocchiOrdinePDF::getRighe(const VarianteVirtuale &blocco) const
{
    const qsizetype fasce = (blocco.getNumeroVarianti1() + m_inFascia - 1) / m_inFascia;
    return double(fasce * (blocco.getNumeroVarianti2() + 1));
}

double BlocchiOrdinePDF::getAltezza(const VarianteVirtuale &blocco) const
{
    const double sezioni = std::max(getRighe(blocco) + 1, m_isOrizzontale ? 0.0 : 5.0);
    const QImage foto = m_foglio.immagini.foto.value(blocco.getImmagine());
    return std::max(sezioni * SEZIONE, foto.isNull() ? 0 : foto.height() / PreferenzeStatiche::pdfMoltiplicatoreFoto);
}

double BlocchiOrdinePDF::getPasso(const VarianteVirtuale &blocco) const
{
    const double righe = getRighe(blocco);
    const double sezioni = m_isOrizzontale
                               ? std::max(righe + 2, StampaVirtuale::getMisura(D::PDF_ABBIGLIAMENTO_SEZIONI, 4))
                               : std::max(righe + 3, 7.0);
    return std::max(sezioni * SEZIONE, getAltezza(blocco) + 1);
}

void BlocchiOrdinePDF::scriviCella(const QString &testo, double x, double y, double larghezza,
                                   Allineamento allineamento, bool isRiempita)
{
    m_foglio.stampa.setXY(x, y);
    m_foglio.stampa.addCell(
        larghezza, SEZIONE, F::getPezzi(testo).join(u' '),
        {.allineamento = allineamento, .isBordo = true, .isRiempita = isRiempita, .isContenuta = true});
}

void BlocchiOrdinePDF::scriviEtichetteVerticali(const VarianteVirtuale &blocco)
{
    m_foglio.stampa.setFontSize(StampaVirtuale::getMisura(D::PDF_FONT_DESCRIZIONE, m_foglio.fontTesto));
    scriviCella(blocco.getDescrizione(), m_sinistra, m_y, m_l1 + m_l2 + m_l3, Allineamento::Sinistra);
    m_foglio.stampa.setFontSize(m_foglio.fontTesto);

    const auto scrivi = [this](double x, double larghezza, int riga, const QString &titolo, const QString &valore,
                               Allineamento allineamento = Allineamento::Destra) {
        scriviCella(titolo, x, m_y + SEZIONE * riga, larghezza, Allineamento::Sinistra);
        scriviCella(valore, x, m_y + SEZIONE * (riga + 1), larghezza, allineamento);
    };
    scrivi(m_sinistra, m_l1, 1, u"Modello"_s, blocco.getCodice(), Allineamento::Sinistra);
    scrivi(m_sinistra, m_l1, 3, u"Totale pezzi"_s, HelperNumber::rappresentaQuantitaEsatta(blocco.getTotaleQuantita()));
    scrivi(m_sinistra + m_l1, m_l2, 1, u"Prezzo"_s, HelperNumber::rappresentaIntermedio(blocco.getPrezzoScontato()));
    scrivi(m_sinistra + m_l1, m_l2, 3, u"Totale"_s, HelperNumber::rappresentaTotale(blocco.getTotaleScontato()));
}

void BlocchiOrdinePDF::scriviEtichetteOrizzontali(const VarianteVirtuale &blocco)
{
    const std::tuple<Chiave, Chiave, QString> etichette[] = {
        {ColonnePDF::CODICE, T::ORDINEPDF_CODICE, blocco.getCodice()},
        {ColonnePDF::BARCODE, T::ORDINEPDF_BARCODE, blocco.getBarcode()},
        {ColonnePDF::DESCRIZIONE, T::ORDINEPDF_DESCRIZIONE, blocco.getDescrizione()},
        {ColonnePDF::QUANTITA, T::ORDINEPDF_QUANTITA,
         HelperNumber::rappresentaQuantitaEsatta(blocco.getTotaleQuantita())},
        {ColonnePDF::PREZZOSCONTATO, T::ORDINEPDF_PREZZO,
         HelperNumber::rappresentaIntermedio(blocco.getPrezzoScontato())},
        {ColonnePDF::PREZZOTOTALE, T::ORDINEPDF_TOTALE,
         HelperNumber::rappresentaIntermedio(blocco.getTotaleScontato())},
    };
    for (const auto &[campo, titolo, valore] : etichette) {
        if (const std::optional<F::Colonna> colonna = m_foglio.getColonnaRelativa(campo))
            m_foglio.scriviCella(M::m(titolo) + ": "_L1 + F::getPezzi(valore).join(u' '), *colonna, m_y);
    }
}

void BlocchiOrdinePDF::scriviGriglia(const VarianteVirtuale &blocco)
{
    const QList<QStringList> matrice = blocco.getMatriceString();
    const qsizetype taglie = matrice.first().size() - 1, inFascia = std::min(m_inFascia, taglie);
    const double larghezza =
        inFascia > 1 ? std::min(m_larghezza, (F::MAXX - m_xTaglie) / double(inFascia)) : m_larghezza;
    double discesa = SEZIONE;
    for (qsizetype prima = 1; prima <= taglie; prima += inFascia) {
        const auto scriviRiga = [&](const QStringList &celle, double y) {
            scriviCella(celle.first(), m_xTaglie - m_l3, y, m_l3, Allineamento::Destra, false);
            for (qsizetype i = prima; i < std::min(prima + inFascia, celle.size()); ++i)
                scriviCella(celle[i], m_xTaglie + double(i - prima) * larghezza, y, larghezza, Allineamento::Destra,
                            false);
        };
        for (const QStringList &celle : matrice) {
            if (m_y + discesa + SEZIONE > F::MAXY) { // more colours than a page holds: they go on under the sizes
                m_foglio.nuovaPagina();
                m_y = F::Y_CORPO - discesa;
                if (&celle != &matrice.first()) {
                    scriviRiga(matrice.first(), F::Y_CORPO);
                    m_y += SEZIONE;
                }
            }
            scriviRiga(celle, m_y + discesa);
            discesa += SEZIONE;
        }
    }
}
