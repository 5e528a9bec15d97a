#include "export/pdf/FoglioOrdine.h"

#include "common/HelperNumber.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/GestoreDocumenti.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
constexpr double LEFT_INTESTAZIONE = 10;
constexpr double TOP_INTESTAZIONE = 15;
constexpr double TOP_LOGO = 12; ///< the company's name stands right below it
constexpr double TOP_SOTTOINTESTAZIONE = 57;

using ModelloTestata = std::pair<Chiave, Chiave>; // a setting and its default
constexpr ModelloTestata RIGHE_CLIENTE[] = {
    {D::DESCRIZIONE_PDF_CLI1, D::DESCRIZIONE_PDF_CLI1_DEFAULT},
    {D::DESCRIZIONE_PDF_CLI2, D::DESCRIZIONE_PDF_CLI2_DEFAULT},
    {D::DESCRIZIONE_PDF_CLI3, D::DESCRIZIONE_PDF_CLI3_DEFAULT},
    {D::DESCRIZIONE_PDF_CLI4, D::DESCRIZIONE_PDF_CLI4_DEFAULT},
    {D::DESCRIZIONE_PDF_CLI5, D::DESCRIZIONE_PDF_CLI5_DEFAULT},
    {D::DESCRIZIONE_PDF_CLI6, D::DESCRIZIONE_PDF_CLI6_DEFAULT},
};
constexpr ModelloTestata RIGHE_DESTINAZIONE[] = {
    {D::DESCRIZIONE_PDF_DEN1, D::DESCRIZIONE_PDF_DEN1_DEFAULT},
    {D::DESCRIZIONE_PDF_DEN2, D::DESCRIZIONE_PDF_DEN2_DEFAULT},
    {D::DESCRIZIONE_PDF_DEN3, D::DESCRIZIONE_PDF_DEN3_DEFAULT},
};

double getLeftCliente()
{
    static DellAccount<std::optional<double>> x;
    if (!x)
        x = StampaVirtuale::getMisura(D::PDF_LEFT_CLIENTE, 95);
    return *x;
}
} // namespace

FoglioOrdine::FoglioOrdine(StampaVirtuale &stampa, const Ordine &ordine, const ImmaginiPDF &immagini,
                           const Opzioni &opzioni, int &numeroPagina)
    : stampa(stampa), ordine(ordine), cliente(ordine.getCliente()), immagini(immagini),
      fontTesto(StampaVirtuale::getMisura(D::PDF_FONT_TESTO, 9)),
      maxYUltima(StampaVirtuale::getMisura(D::PDF_MAXY_RIGHE, 230)),
      caratteriAlMm(StampaVirtuale::getMisura(D::PDF_MOLTIPLICATORE_MULTIRIGA, 0.55)), m_opzioni(opzioni),
      m_numeroPagina(numeroPagina)
{
    componiTestata();
}

void FoglioOrdine::nuovaPagina()
{
    constexpr double LARGHEZZA = 35;
    constexpr double X_PAGINA = MAXX - 45;
    stampa.addPage();
    ++m_numeroPagina;
    disegnaLogo();
    if (const double fontDitta = StampaVirtuale::getMisura(D::PDF_FONT_DITTA, 18); fontDitta > 0) {
        stampa.setFontSize(fontDitta);
        stampa.setGrassetto(true);
        stampa.addText(m_ditta.testo, m_ditta.x, m_ditta.y, m_ditta.larghezza);
        stampa.setGrassetto(false);
    }
    stampa.setFontSize(fontTesto);
    for (const Riga &riga : std::as_const(m_testata))
        stampa.addText(riga.testo, riga.x, riga.y, riga.larghezza);
    scriviTestoLibero(m_tipoDocumento + u':', LEFT_INTESTAZIONE, TOP_SOTTOINTESTAZIONE + 10, LARGHEZZA);
    scriviTestoLibero(M::m(T::ORDINEPDF_PAGINA) + u':', X_PAGINA, TOP_SOTTOINTESTAZIONE + 10, LARGHEZZA,
                      Allineamento::Destra);
    stampa.setGrassetto(true);
    scriviTestoLibero(m_numero, LEFT_INTESTAZIONE, TOP_SOTTOINTESTAZIONE + 15, LARGHEZZA);
    stampa.setGrassetto(false);
    scriviTestoLibero(QString::number(m_numeroPagina), X_PAGINA, TOP_SOTTOINTESTAZIONE + 15, LARGHEZZA,
                      Allineamento::Destra);
    inserisciTestiLiberiAzienda(true);

    stampa.setGrassetto(true);
    for (const auto &[colonna, titolo] : std::as_const(m_titoli)) {
        // A caption of several lines grows upwards: the first row is right below.
        scriviTesto(titolo, colonna, Y_TITOLI - double(getPezzi(titolo).size() - 1) * ALTEZZA_CELLA);
    }
    stampa.setGrassetto(false);
}

std::optional<FoglioOrdine::Colonna> FoglioOrdine::getColonnaRelativa(QStringView campo) const
{
    std::optional<Colonna> colonna = ColonnePDF::getColonna(campo);
    if (!colonna)
        return {};
    // Photos and bar codes each take 20 mm on the left, and a tenth of every column.
    const int aggiunte = int(PreferenzeStatiche::isImmaginiPDF) + int(PreferenzeStatiche::isPdfBarcodeGrafico);
    colonna->x += aggiunte * (20 - 0.1 * colonna->x);
    colonna->l = (colonna->l - 1) * (1 - 0.1 * aggiunte);
    return colonna;
}

std::optional<FoglioOrdine::Colonna> FoglioOrdine::getColonnaScritta(QStringView campo) const
{
    return m_opzioni.colonneIgnorate.contains(campo) ? std::nullopt : getColonnaRelativa(campo);
}

QStringList FoglioOrdine::getPezzi(QString testo)
{
    if (std::ranges::none_of(std::as_const(testo), [](QChar c) { return c == u'\\' || c == u'\n' || c == u'\r'; }))
        return {testo};
    return testo.replace("\r\n"_L1, "\n"_L1).replace(u'\r', u'\n').replace("\\n"_L1, "\n"_L1).split(u'\n');
}

QStringList FoglioOrdine::getMultiriga(const QString &testo, double caratteri)
{
    const qsizetype lunghezza = caratteri >= 1 ? qsizetype(std::min(caratteri, 1e6)) : 1;
    QStringList pezzi;
    for (const QString &parte : getPezzi(testo)) {
        QStringView resto = parte;
        while (resto.size() > lunghezza) {
            qsizetype fine = resto.lastIndexOf(u' ', lunghezza);
            if (fine < 0 || resto.first(fine).trimmed().isEmpty())
                fine = lunghezza + resto[lunghezza].isLowSurrogate(); // never half a character
            pezzi.append(resto.first(fine).toString());
            resto = resto.sliced(fine).trimmed();
        }
        if (!resto.isEmpty())
            pezzi.append(resto.toString());
    }
    return pezzi;
}

void FoglioOrdine::scriviCella(const QString &testo, const Colonna &colonna, double y)
{
    stampa.setXY(colonna.x, y);
    stampa.addCell(colonna.l, ALTEZZA_CELLA, testo, {.allineamento = colonna.align, .isContenuta = true});
}

double FoglioOrdine::scriviTesto(const QString &testo, const Colonna &colonna, double y)
{
    double altezza = 0;
    for (const QString &pezzo : getPezzi(testo)) {
        scriviCella(pezzo, colonna, y + altezza);
        altezza += ALTEZZA_CELLA;
    }
    return altezza;
}

void FoglioOrdine::scriviTestoLibero(const QString &testo, double x, double y, double larghezza,
                                     Allineamento allineamento)
{
    stampa.setXY(x, y);
    stampa.addCell(larghezza, ALTEZZA_CELLA, testo, {.allineamento = allineamento});
}

void FoglioOrdine::inserisciTestiLiberiAzienda(bool isOgniPagina)
{
    if (isOgniPagina != Preferenze::getPreferenzaBoolean(D::PDF_TESTI_LIBERI_OGNI_PAGINA))
        return;
    for (const QString &voce : Preferenze::getPreferenzeNumerate(D::PDF_TESTO_LIBERO)) {
        if (const QStringList parti = voce.split(u';'); parti.size() >= 4)
            scriviTestoLibero(parti[0], HelperNumber::parse(parti[1]), HelperNumber::parse(parti[2]),
                              HelperNumber::parse(parti[3]));
    }
}

void FoglioOrdine::disegnaFoto(const QString &nome, double y, double larghezzaMassima)
{
    const QImage foto = immagini.foto.value(nome);
    if (foto.isNull())
        return;
    QSizeF misure = QSizeF(foto.size()) / PreferenzeStatiche::pdfMoltiplicatoreFoto;
    misure *= std::min(1.0, larghezzaMassima / misure.width());
    stampa.addImage(foto, X_FOTO + stampa.getOffsetRigaX(), y + stampa.getOffsetRigaY(), misure.width(),
                    misure.height());
}

QString FoglioOrdine::getTipoDocumento() const
{
    // Where the company names no types, an order has a text in every language.
    const bool isSoloOrdine = ordine.getTipoDocumento() == D::TIPODOCUMENTO_ORDINE
                              && Preferenze::getPreferenzaString(D::TIPI_DOCUMENTO).isEmpty();
    QString tipo = m_opzioni.tipoDocumentoForzato;
    if (tipo.isEmpty() && !isSoloOrdine)
        tipo = GestoreDocumenti::getDescrizione(ordine.getTipoDocumento());
    if (tipo.isEmpty())
        tipo = M::m(T::ORDINEPDF_TIPO_DOCUMENTO_DEFAULT);
    const bool isBozza = ordine.getStato() == D::ORDINE_STATO_BOZZA && Preferenze::getPreferenzaBoolean(D::PDF_BOZZA);
    return isBozza ? M::m(T::ORDINE_STATO_BOZZA) + u' ' + tipo : tipo;
}

void FoglioOrdine::componiTestata()
{
    using S = PreferenzeStatiche;
    const std::shared_ptr<Soggetto> sede = ordine.getSede();
    const double xCliente = getLeftCliente();
    // The company's lines end before the block that stands beside them.
    const auto finoAlBlocco = [xCliente](bool isAccanto) {
        return isAccanto && xCliente > 50 ? xCliente - LEFT_INTESTAZIONE - 3 : 0;
    };

    const bool isAziendaOrdine = S::isMultiazienda && !ordine.getAzienda().isEmpty()
                                 && Preferenze::getPreferenzaBoolean(D::PDF_NOME_DITTA_MULTIAZIENDA);
    m_ditta = {isAziendaOrdine ? ordine.getAzienda() : Preferenze::getPreferenzaString(D::NOME_DITTA),
               LEFT_INTESTAZIONE, 33, finoAlBlocco(cliente || sede)};
    for (double y = 33; const Chiave chiave : {D::DITTA_RIGA1, D::DITTA_RIGA2, D::DITTA_RIGA3})
        m_testata.append(
            {Preferenze::getPreferenzaString(chiave), LEFT_INTESTAZIONE, y += 5, finoAlBlocco(bool(sede))});

    const auto aggiungiBlocco = [&](const Soggetto &soggetto, const auto &modelli, double y) {
        for (const auto &[chiave, predefinito] : modelli) {
            const QString modello = Preferenze::getPreferenzaString(chiave, predefinito);
            m_testata.append({GestoreDescrizioni::interpreta(modello, &soggetto), xCliente, y});
            y += ALTEZZA_CELLA;
        }
    };
    if (cliente)
        aggiungiBlocco(*cliente, RIGHE_CLIENTE, TOP_INTESTAZIONE);
    if (sede)
        aggiungiBlocco(*sede, RIGHE_DESTINAZIONE, TOP_INTESTAZIONE + (cliente ? 28 : 8));

    const QString &agente = Modalita::isModalitaCliente() ? S::descrizionePdfAgenteB2B : S::descrizionePdfAgente;
    m_testata.append({M::m(T::ORDINEPDF_AGENTE) + u':', LEFT_INTESTAZIONE, TOP_SOTTOINTESTAZIONE});
    m_testata.append(
        {GestoreDescrizioni::interpretaOrdineStringa(ordine, agente), LEFT_INTESTAZIONE, TOP_SOTTOINTESTAZIONE + 5});

    m_tipoDocumento = getTipoDocumento();
    m_numero = GestoreDescrizioni::interpretaOrdineStringa(ordine, S::descrizionePdfNumero);
    if (S::isMultiazienda)
        m_numero += u' ' + M::m(T::ORDINEPDF_AZIENDA) + u' ' + ordine.getAzienda();
}

void FoglioOrdine::disegnaLogo()
{
    const double x = StampaVirtuale::getMisura(D::LOGO_X);
    const double y = StampaVirtuale::getMisura(D::LOGO_Y);
    const bool isSpostato = x > 0 && y > 0;
    stampa.addImage(immagini.logo, isSpostato ? x : LEFT_INTESTAZIONE, isSpostato ? y : TOP_LOGO,
                    StampaVirtuale::getMisura(D::LOGO_LARGHEZZA, 18), StampaVirtuale::getMisura(D::LOGO_ALTEZZA, 18));
}
