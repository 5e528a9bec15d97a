#include "export/pdf/RigheOrdinePDF.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/descrizioni/ValoriRiga.h"
#include "control/prezzi/GestoreProvvigioni.h"
#include "objects/articoli/Articolo.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using D = Definizioni;
using F = FoglioOrdine;

namespace {
constexpr double LARGHEZZA_CODICE = 17; // of a bar code, and of the room that it leaves to the photo before it

/// Where a bar code stands in its row.
QRectF getPosto(const CodiceABarre &codice)
{
    constexpr double ALTEZZA = 6;
    if (codice.barre.isEmpty())
        return {};
    return {F::X_FOTO + (PreferenzeStatiche::isImmaginiPDF ? LARGHEZZA_CODICE : 0), 0,
            codice.proporzione > 0 ? std::min(ALTEZZA * codice.proporzione, LARGHEZZA_CODICE) : LARGHEZZA_CODICE,
            ALTEZZA};
}
} // namespace

RigheOrdinePDF::RigheOrdinePDF(FoglioOrdine &foglio)
    : m_foglio(foglio), m_descrizione(foglio.getColonnaScritta(ColonnePDF::DESCRIZIONE)),
      m_isMultiriga(Preferenze::getPreferenzaBoolean(D::PDF_DESCRIZIONE_MULTIRIGA)),
      m_passo(StampaVirtuale::getMisura(D::PDF_SPOSTAMENTO_MULTIRIGA, 4)),
      m_isLinea(Preferenze::getPreferenzaBoolean(D::LINEA_RIGHE_PDF)), m_isVarianti(isVariantiInDescrizione()),
      m_isNota(Preferenze::getPreferenzaBoolean(D::PDF_NOTA_DOPO_DESCRIZIONE)),
      m_isDettagli(Preferenze::getPreferenzaBoolean(D::PDF_DETTAGLI_DOPO_DESCRIZIONE)),
      m_suffissoOmaggio(Preferenze::getPreferenzaString(D::PDF_SUFFISSO_DESCRIZIONE_OMAGGIO)),
      m_isNotaSeparata(Preferenze::getPreferenzaBoolean(D::PDF_NOTA_SEPARATA)
                       && !foglio.getColonnaScritta(ColonnePDF::NOTE)),
      m_isSpazioFoto(Preferenze::getPreferenzaBoolean(D::PDF_IMMAGINI_PRODOTTI_SPAZIATURA)),
      m_larghezzaFoto(ImmaginiPDF::getRiquadroFoto().width())
{
    QList<std::pair<Colonna, QString>> titoli;
    if (m_descrizione)
        titoli.append({*m_descrizione, M::m(MCatalogo::ORDINEPDF_DESCRIZIONE)});
    for (const CampoRigaPDF &campo : CampoRigaPDF::getTutti()) {
        if (const std::optional<Colonna> colonna = foglio.getColonnaScritta(campo.colonna)) {
            m_campi.append({*colonna, &campo});
            titoli.append({*colonna, campo.getTitolo()});
        }
    }
    foglio.setTitoli(titoli);
    for (const auto &[colonna, titolo] : std::as_const(titoli)) {
        if (colonna.x > F::X_FOTO) // others were moved out of sight
            m_larghezzaFoto = std::min(m_larghezzaFoto, colonna.x - F::X_FOTO);
    }
    if (PreferenzeStatiche::isPdfBarcodeGrafico)
        m_larghezzaFoto = std::min(m_larghezzaFoto, LARGHEZZA_CODICE);
    m_altezzaFoto = std::max(m_larghezzaFoto, ImmaginiPDF::getRiquadroFoto().height()) + 1;
}

double RigheOrdinePDF::disegna()
{
    // The last rows stay with the footer.
    constexpr qsizetype RIGHE_FINALI = 3;
    const double maxYIntermedie =
        StampaVirtuale::getMisura(D::PDF_MAXY_RIGHE_INTERMEDIE, StampaVirtuale::getMisura(D::PDF_MAXY_RIGHE, 280));
    const ListaDi<RigaOrdine> righe =
        m_foglio.ordine.getRigheTutte(Preferenze::getPreferenzaBoolean(D::OMAGGI_PDF_LEGACY));
    RigaOrdine::caricaArticoli(righe);
    voltaPagina();
    for (qsizetype i = 0; i < righe.size(); ++i) {
        disegnaRiga(*righe[i]);
        if (m_y > (i < righe.size() - RIGHE_FINALI ? maxYIntermedie : m_foglio.maxYUltima))
            voltaPagina();
    }
    return m_y;
}

double RigheOrdinePDF::Riga::aggiungi(const QStringList &pezzi, const Colonna &colonna, double y, double passo)
{
    for (const QString &pezzo : pezzi) {
        celle.append({pezzo, colonna, y});
        y += passo;
    }
    altezza = std::max(altezza, y);
    return y;
}

/// Unless the settings say otherwise, variants that have no column follow the description.
bool RigheOrdinePDF::isVariantiInDescrizione() const
{
    using C = ColonnePDF;
    if (!Preferenze::getPreferenzaString(D::PDF_VARIANTI_DOPO_DESCRIZIONE).isEmpty())
        return Preferenze::getPreferenzaBoolean(D::PDF_VARIANTI_DOPO_DESCRIZIONE);
    return std::ranges::none_of(std::array{C::VARIANTE1, C::VARIANTE2, C::VARIANTE3, C::VARIANTE4, C::VARIANTE5,
                                           C::VARIANTE6, C::VARIANTI_TESTO},
                                [](Chiave campo) { return C::getColonna(campo).has_value(); });
}

double RigheOrdinePDF::getProvvigione(const RigaOrdine &riga)
{
    try {
        const double importo = GestoreProvvigioni::getProvvigione(nullptr, 0, 0, &riga);
        m_provvigioni += importo;
        return importo;
    } catch (const std::exception &) {
        return std::numeric_limits<double>::quiet_NaN(); // the customer's document must not fail over it
    }
}

QString RigheOrdinePDF::getDescrizione(const CampoRigaPDF::Dati &dati) const
{
    QString testo = GestoreDescrizioni::elaboraRigaOrdine(PreferenzeStatiche::descrizionePdfDescrizione, dati.riga);
    const auto aggiungi = [&testo](const QString &aggiunta) {
        if (!aggiunta.isEmpty())
            testo += u' ' + aggiunta;
    };
    if (m_isVarianti)
        aggiungi(CampoRigaPDF::getVarianti(dati.riga));
    if (m_isNota && !dati.riga.getNota().isEmpty())
        aggiungi(u'(' + dati.riga.getNota() + u')');
    if (m_isDettagli && dati.articolo)
        aggiungi(dati.articolo->getNota());
    if (!m_suffissoOmaggio.isEmpty() && dati.riga.getScontoLegacy() == 100)
        aggiungi(m_suffissoOmaggio);
    return testo;
}

QString RigheOrdinePDF::getNotaSeparata(const RigaOrdine &riga)
{
    if (!m_isNotaSeparata)
        return {};
    if (Preferenze::getPreferenzaBoolean(D::PDF_NOTA_VARIANTE_UNICA)
        && m_articoliVisti.contains(riga.getCodiceArticolo()))
        return {};
    m_articoliVisti.insert(riga.getCodiceArticolo());
    return riga.getNota().isEmpty() ? QString()
                                    : Preferenze::getPreferenzaString(D::PDF_NOTA_PREFISSO) + riga.getNota();
}

RigheOrdinePDF::Riga RigheOrdinePDF::componi(const RigaOrdine &riga)
{
    const CampoRigaPDF::Dati dati{riga, riga.getArticolo().get(), ValoriRiga::getPezziPerConfezione(riga),
                                  getProvvigione(riga)};

    Riga composta;
    composta.celle.reserve(m_campi.size() + 2);
    double fineTesti = 0;
    const auto aggiungi = [&](const QStringList &pezzi, const Colonna &colonna, double passo) {
        fineTesti = std::max(fineTesti, composta.aggiungi(pezzi, colonna, 0, passo));
    };
    if (m_descrizione && m_isMultiriga)
        aggiungi(F::getMultiriga(getDescrizione(dati), m_descrizione->l * m_foglio.caratteriAlMm), *m_descrizione,
                 m_passo);
    else if (m_descrizione)
        aggiungi(F::getPezzi(getDescrizione(dati)), *m_descrizione, F::ALTEZZA_CELLA);
    for (const auto &[colonna, campo] : std::as_const(m_campi))
        aggiungi(F::getPezzi(campo->valore(dati)), colonna, F::ALTEZZA_CELLA);

    if (PreferenzeStatiche::isPdfBarcodeGrafico && dati.articolo)
        composta.codice = CodiceABarre::crea(dati.articolo->getBarcode(),
                                             Preferenze::getPreferenzaString(D::PDF_BARCODE_GRAFICO_CODIFICA));
    // The note is as wide as the row, so it starts below all of its texts, and below the bars that it would cross.
    if (const QString nota = getNotaSeparata(riga); !nota.isEmpty()) {
        constexpr double CARATTERI_MASSIMI_AL_MM = 0.7;
        const Colonna colonna{StampaVirtuale::getMisura(D::PDF_NOTA_RIGA_LEFT, 30),
                              StampaVirtuale::getMisura(D::PDF_NOTA_RIGA_LARGHEZZA, 175), F::Allineamento::Sinistra};
        if (const QRectF barre = getPosto(composta.codice); colonna.x < barre.right())
            fineTesti = std::max(fineTesti, barre.bottom() + 1);
        composta.aggiungi(F::getMultiriga(nota, colonna.l * CARATTERI_MASSIMI_AL_MM), colonna, fineTesti, m_passo);
    }
    if (PreferenzeStatiche::isImmaginiPDF
        && (m_isSpazioFoto || !m_foglio.immagini.foto.value(riga.getImmagine()).isNull()))
        composta.altezza = std::max(composta.altezza, m_altezzaFoto);
    if (PreferenzeStatiche::isPdfBarcodeGrafico)
        composta.altezza = std::max(composta.altezza, 10.0);
    return composta;
}

void RigheOrdinePDF::disegnaFigure(const RigaOrdine &riga, const CodiceABarre &codice)
{
    StampaVirtuale &stampa = m_foglio.stampa;
    if (m_isLinea)
        stampa.addLine(0, 0.1, 5, m_y - 1, F::MAXX, m_y - 1);
    if (PreferenzeStatiche::isImmaginiPDF)
        m_foglio.disegnaFoto(riga.getImmagine(), m_y, m_larghezzaFoto);
    const QRectF posto = getPosto(codice);
    stampa.addBarre(codice.barre, posto.x() + stampa.getOffsetRigaX(), m_y + stampa.getOffsetRigaY(), posto.width(),
                    posto.height());
}

void RigheOrdinePDF::disegnaRiga(const RigaOrdine &riga)
{
    Riga composta = componi(riga);
    if (m_y + composta.altezza > F::MAXY && m_y > F::Y_CORPO)
        voltaPagina();
    disegnaFigure(riga, composta.codice);
    // Line by line and from the left, which is how a reader of the file will copy it.
    std::ranges::stable_sort(composta.celle, {},
                             [](const Riga::Cella &cella) { return std::pair(cella.y, cella.colonna.x); });
    for (const Riga::Cella &cella : std::as_const(composta.celle)) {
        if (m_y + cella.y + F::ALTEZZA_CELLA > F::MAXY) { // higher than a whole page
            voltaPagina();
            m_y -= cella.y;
        }
        m_foglio.scriviCella(cella.testo, cella.colonna, m_y + cella.y);
    }
    m_y += composta.altezza;
}

void RigheOrdinePDF::voltaPagina()
{
    m_foglio.nuovaPagina();
    m_y = F::Y_CORPO;
}
