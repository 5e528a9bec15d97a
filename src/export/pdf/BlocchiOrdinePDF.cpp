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
}

BlocchiOrdinePDF::BlocchiOrdinePDF(FoglioOrdine &foglio)
    : m_foglio(foglio), m_isOrizzontale(Preferenze::getPreferenzaBoolean(D::PDF_ABBIGLIAMENTO_ORIZZONTALE)),
      m_sinistra(10 + (PreferenzeStatiche::isImmaginiPDF ? ImmaginiPDF::getRiquadroFoto().width() + 3 : 0)),
      m_l1(m_isOrizzontale ? 0 : StampaVirtuale::getMisura(D::PDF_ABBIGLIAMENTO_L1, 20)),
      m_l2(m_isOrizzontale ? 0 : StampaVirtuale::getMisura(D::PDF_ABBIGLIAMENTO_L2, 20)),
      m_l3(StampaVirtuale::getMisura(D::PDF_ABBIGLIAMENTO_L3, 35))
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
        const bool isOltre = m_y + SEZIONE * double(blocco.getNumeroVarianti2()) > m_foglio.maxYUltima
                             || m_y + getAltezza(blocco) > limite;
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

double BlocchiOrdinePDF::getAltezza(const VarianteVirtuale &blocco) const
{
    const double sezioni = std::max(double(blocco.getNumeroVarianti2()) + 2, m_isOrizzontale ? 0.0 : 5.0);
    const QImage foto = m_foglio.immagini.foto.value(blocco.getImmagine());
    return std::max(sezioni * SEZIONE, foto.isNull() ? 0 : foto.height() / PreferenzeStatiche::pdfMoltiplicatoreFoto);
}

double BlocchiOrdinePDF::getPasso(const VarianteVirtuale &blocco) const
{
    const auto colori = double(blocco.getNumeroVarianti2());
    const double sezioni = m_isOrizzontale
                               ? std::max(colori + 3, StampaVirtuale::getMisura(D::PDF_ABBIGLIAMENTO_SEZIONI, 4))
                               : std::max(colori + 4, 7.0);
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
    scrivi(m_sinistra, m_l1, 3, u"Totale pezzi"_s, HelperNumber::rappresentaQuantita(blocco.getTotaleQuantita()));
    scrivi(m_sinistra + m_l1, m_l2, 1, u"Prezzo"_s, HelperNumber::rappresentaIntermedio(blocco.getPrezzoScontato()));
    scrivi(m_sinistra + m_l1, m_l2, 3, u"Totale"_s, HelperNumber::rappresentaTotale(blocco.getTotaleScontato()));
}

void BlocchiOrdinePDF::scriviEtichetteOrizzontali(const VarianteVirtuale &blocco)
{
    const std::tuple<Chiave, Chiave, QString> etichette[] = {
        {ColonnePDF::CODICE, T::ORDINEPDF_CODICE, blocco.getCodice()},
        {ColonnePDF::BARCODE, T::ORDINEPDF_BARCODE, blocco.getBarcode()},
        {ColonnePDF::DESCRIZIONE, T::ORDINEPDF_DESCRIZIONE, blocco.getDescrizione()},
        {ColonnePDF::QUANTITA, T::ORDINEPDF_QUANTITA, HelperNumber::getTestoCalcolato(blocco.getTotaleQuantita())},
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
    const double xTaglie = m_sinistra + m_l1 + m_l2 + m_l3;
    const auto taglie = double(matrice.first().size() - 1);
    double larghezza = StampaVirtuale::getMisura(D::PDF_ABBIGLIAMENTO_LX, 15);
    if (taglie > 1)
        larghezza = std::min(larghezza, (F::MAXX - xTaglie) / taglie);
    const auto scriviRiga = [&](const QStringList &celle, double y) {
        scriviCella(celle.first(), xTaglie - m_l3, y, m_l3, Allineamento::Destra, false);
        for (qsizetype i = 1; i < celle.size(); ++i)
            scriviCella(celle[i], xTaglie + double(i - 1) * larghezza, y, larghezza, Allineamento::Destra, false);
    };
    for (double discesa = SEZIONE; const QStringList &celle : matrice) {
        if (m_y + discesa + SEZIONE > F::MAXY) { // more colours than a page holds: they go on under the sizes
            m_foglio.nuovaPagina();
            scriviRiga(matrice.first(), F::Y_CORPO);
            m_y = F::Y_CORPO + SEZIONE - discesa;
        }
        scriviRiga(celle, m_y + discesa);
        discesa += SEZIONE;
    }
}
