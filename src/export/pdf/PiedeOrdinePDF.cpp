#include "export/pdf/PiedeOrdinePDF.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "export/formati/DatiExport.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/Spedizione.h"
#include "objects/ordini/TipoPagamento.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using F = FoglioOrdine;
using T = MCatalogo;

PiedeOrdinePDF::PiedeOrdinePDF(FoglioOrdine &foglio, double totaleProvvigioni)
    : m_foglio(foglio), m_ordine(foglio.ordine), m_provvigioni(totaleProvvigioni)
{
    double x = 15;
    const auto prossima = [&x](Chiave chiave, quint32 predefinita, F::Allineamento allineamento) {
        const F::Colonna colonna{x, double(Preferenze::getPreferenzaUInt(chiave, predefinita)), allineamento};
        x += colonna.l + 1;
        return colonna;
    };
    m_titoliSinistra = prossima(D::PDF_PIEDE_LARGHEZZA_TITOLI_SX, 34, F::Allineamento::Destra);
    m_valoriSinistra = prossima(D::PDF_PIEDE_LARGHEZZA_VALORI_SX, 74, F::Allineamento::Sinistra);
    m_titoliDestra = prossima(D::PDF_PIEDE_LARGHEZZA_TITOLI_DX, 34, F::Allineamento::Destra);
    m_valoriDestra = prossima(D::PDF_PIEDE_LARGHEZZA_VALORI_DX, 30, F::Allineamento::Destra);
    aggiungiNota();
    aggiungiColonne();
    aggiungiChiusura();
}

void PiedeOrdinePDF::disegna(double fineCorpo)
{
    constexpr double DISTACCO = 1.5; // else the frame of a last grid would run through the note
    const double altezza = m_strisce.isEmpty() ? 0 : m_strisce.last().y + m_strisce.last().altezza;
    const double minimo = fineCorpo > F::Y_CORPO ? fineCorpo + DISTACCO : F::Y_CORPO;
    double inizio = std::max(std::min(m_foglio.maxYUltima + 10, F::MAXY - altezza), F::Y_CORPO);
    if (inizio >= fineCorpo && minimo + altezza <= F::MAXY)
        inizio = std::max(inizio, minimo);
    if (inizio < minimo)
        m_foglio.nuovaPagina();
    for (const Striscia &striscia : std::as_const(m_strisce)) {
        if (inizio + striscia.y + striscia.altezza > F::MAXY + 0.01) { // higher than a whole page
            m_foglio.nuovaPagina();
            inizio = F::Y_CORPO - striscia.y;
        }
        striscia.disegna(inizio + striscia.y);
    }
    m_foglio.inserisciTestiLiberiAzienda(false);
}

bool PiedeOrdinePDF::isVisibile(const QString &campo, bool isNascostoSenzaImpostazione,
                                const QString &tipoDocumento) const
{
    return !Preferenze::getPreferenzaBoolean(D::PDF_NASCONDICAMPO + campo, isNascostoSenzaImpostazione, false,
                                             tipoDocumento);
}

QString PiedeOrdinePDF::getPagamento() const
{
    const QString codice = DatiExport::oppure(m_ordine.getTipoPagamento(),
                                              m_foglio.cliente ? m_foglio.cliente->getPagamento() : QString());
    if (codice.isEmpty() || !PreferenzeStatiche::isPagamentiAbilitati || !isVisibile(u"TIPOPAGAMENTO"_s))
        return {};
    const std::shared_ptr<TipoPagamento> tipo = TipoPagamento::getTipoPagamento(codice);
    return !tipo || tipo->getDescrizione() == tipo->getCodice() ? codice
                                                                : tipo->getCodice() + u' ' + tipo->getDescrizione();
}

QList<PiedeOrdinePDF::Voce> PiedeOrdinePDF::getDettagli() const
{
    const Ordine &o = m_ordine;
    const auto giorno = [](qint64 momento) { return momento != 0 ? HelperDate::getDMY(momento) : QString(); };
    const auto delCliente = [this](auto campo) { return m_foglio.cliente ? (*m_foglio.cliente.*campo)() : QString(); };
    const auto sconto = [](double valore, QLatin1StringView unita) {
        return valore != 0 ? HelperNumber::rappresentaTotale(valore) + unita : QString();
    };
    const std::pair<Chiave, QString> fissi[] = {
        {T::ORDINEPDF_DATA_PREVISTA, giorno(o.getDataPrevista())},
        {T::ORDINEPDF_DATA_FINE, giorno(o.getDataFine())},
        {T::ORDINEPDF_GIORNO_CHIUSURA, delCliente(&Soggetto::getChiusura)},
        {T::ORDINEPDF_LUOGO_CONSEGNA, o.getLuogoConsegna()},
        {T::ORDINEPDF_LISTINO, Preferenze::getPreferenzaBoolean(D::PDF_LISTINO) ? o.getListino() : QString()},
        {T::ORDINEPDF_METODO_PAGAMENTO, getPagamento()},
        {T::ORDINEPDF_BANCA, delCliente(&Soggetto::getBanca)},
        {T::ORDINEPDF_IBAN, delCliente(&Soggetto::getIban)},
        {T::ORDINEPDF_TIPO_SPEDIZIONE,
         o.getSpedizione().isEmpty() ? QString() : Spedizione::getDescrizione(o.getSpedizione())},
        {T::ORDINE_SCONTO_IMPORTO, sconto(o.getScontoImporto(), {})},
        {T::ORDINE_SCONTO_PERCENTUALE, sconto(o.getScontoPercentuale(), " %"_L1)},
    };
    QList<Voce> voci;
    for (const auto &[titolo, valore] : fissi) {
        if (!valore.isEmpty())
            voci.append({M::m(titolo) + u':', valore});
    }
    for (int numero = 0; const QString &titolo : Preferenze::getPreferenzeNumerate(D::PDF_CAMPO_SINISTRA_))
        voci.append({titolo, Preferenze::getPreferenzaString(D::PDF_VALORE_SINISTRA_ + ++numero)});
    for (const QString &numero : {u"1"_s, u"2"_s, u"3"_s, u"4"_s}) {
        const QString campo = "ORDINE_CAMPO"_L1 + numero; // names both its text and its flag
        const QString valore = o.getCampo(numero).value_or(QString());
        if (!valore.isEmpty() && isVisibile(campo, true, o.getTipoDocumento()))
            voci.append({M::m(campo), valore});
    }
    return voci;
}

QList<PiedeOrdinePDF::Voce> PiedeOrdinePDF::getTotali() const
{
    using N = HelperNumber;
    using P = Preferenze;
    constexpr bool A_RICHIESTA = true;
    const Ordine &o = m_ordine;
    QList<Voce> voci;
    const auto testo = [&voci](Chiave titolo, const QString &valore) {
        voci.append({M::m(titolo) + u':', valore, titolo == T::ORDINEPDF_TOTALE_CON_IVA});
    };
    const auto importo = [&testo](Chiave titolo, double valore, bool isScritto) {
        if (isScritto)
            testo(titolo, N::rappresentaTotale(valore));
    };

    if (isVisibile(u"DATARIGHE"_s, A_RICHIESTA))
        testo(T::ORDINEPDF_DATA_RIGHE, HelperDate::getDMYHMnumerico(o.getTsRighe()));
    if (isVisibile(u"TOTALEPEZZI"_s, A_RICHIESTA))
        testo(T::ORDINEPDF_TOTALE_PEZZI, N::rappresentaQuantitaEsatta(o.getTotalePezzi()));
    if (isVisibile(u"TOTALEOMAGGI"_s, A_RICHIESTA)) {
        const double omaggi = o.getTotaleOmaggi();
        QString valore = N::rappresentaQuantitaEsatta(omaggi);
        if (omaggi > 0 && o.getTotalePezzi() != 0)
            valore += " ("_L1 + N::getTesto(N::arrotonda(omaggi / o.getTotalePezzi() * 100, 2)) + "%)"_L1;
        testo(T::ORDINEPDF_TOTALE_OMAGGI, valore);
    }
    importo(T::ORDINEPDF_TOTALE_IMPORTO_OMAGGI, o.getTotaleImportoOmaggi(),
            o.getTotaleImportoOmaggi() != 0 && isVisibile(u"TOTALEIMPORTOOMAGGI"_s, A_RICHIESTA));
    importo(T::ORDINEPDF_TOTALE_LISTINO, o.getTotaleListino(), P::getPreferenzaBoolean(D::PDF_MOSTRA_TOTALE_LISTINO));
    importo(T::ORDINEPDF_TOTALE_SCONTATO, o.getTotaleScontato(), isVisibile(u"TOTALESCONTATO"_s));
    if (isVisibile(u"SCONTO_MEDIO_RIGHE"_s, A_RICHIESTA))
        testo(T::ORDINEPDF_SCONTO_MEDIO_RIGHE, N::rappresentaSconto(o.getScontoMedioRighe()));
    if (o.getTotaleFatturabile() != 0) {
        const bool isIvato = P::getPreferenzaBoolean(D::PDF_FATTURABILI_IVATI);
        const double fatturabile = isIvato ? o.getTotaleFatturabileIvato() : o.getTotaleFatturabile();
        importo(T::ORDINEPDF_TOTALEFATTURABILE, fatturabile, true);
        importo(T::ORDINEPDF_TOTALENONFATTURABILE, (isIvato ? o.getTotaleIvato() : o.getTotaleScontato()) - fatturabile,
                isVisibile(u"TOTALENONFATTURABILE"_s));
    }
    importo(T::ORDINEPDF_SPESE_SPEDIZIONE, o.getSpeseSpedizione(),
            P::getPreferenzaBoolean(D::SPESE_SPEDIZIONE_ABILITATE));
    importo(T::ORDINEPDF_SPESE_INCASSO, o.getSpesePagamento(),
            PreferenzeStatiche::isPagamentiAbilitati
                && (o.getSpesePagamento() > 0 || isVisibile(u"SPESEPAGAMENTO"_s, A_RICHIESTA)));
    importo(T::ORDINEPDF_TOTALEIMPONIBILEOMAGGI, o.getTotaleImponibileOmaggi(),
            o.getTotaleImponibileOmaggi() != 0 && isVisibile(u"TOTALEIMPONIBILEOMAGGI"_s));
    importo(T::ORDINEPDF_TOTALEIMPONIBILE, o.getTotaleImponibile(),
            N::arrotondaTotale(o.getTotaleImponibile()) != N::arrotondaTotale(o.getTotaleScontato())
                && isVisibile(u"TOTALEIMPONIBILE"_s));
    importo(T::ORDINEPDF_TOTALEIVA, o.getTotaleIva(), P::getPreferenzaBoolean(D::PDF_MOSTRA_TOTALE_IVA));
    importo(T::ORDINEPDF_TOTALE_CON_IVA, o.getTotaleIvato(), isVisibile(u"TOTALEIVATO"_s));
    importo(T::ORDINEPDF_TOTALE_PROVVIGIONE, m_provvigioni, isVisibile(T::ORDINEPDF_TOTALE_PROVVIGIONE, A_RICHIESTA));
    if (isVisibile(T::ORDINEPDF_ACCONTO, A_RICHIESTA))
        importo(T::ORDINEPDF_ACCONTO, DatiExport::getAcconto(o), true);
    return voci;
}

void PiedeOrdinePDF::aggiungiNota()
{
    if (!Preferenze::getPreferenzaBoolean(D::PDF_STAMPA_NOTA_ORDINE))
        return;
    m_strisce.append({m_y, F::ALTEZZA_CELLA, [this](double y) {
                          m_foglio.scriviCella(M::m(T::ORDINEPDF_NOTA_ORDINE) + u':', m_titoliSinistra, y);
                      }});
    if (!Preferenze::getPreferenzaBoolean(D::PDF_NOTA_ABILITATA))
        return;
    const F::Colonna colonna{m_valoriSinistra.x, m_valoriDestra.x + m_valoriDestra.l - m_valoriSinistra.x,
                             F::Allineamento::Sinistra};
    const QString nota = HelperString::rimuoviReturn(GestoreDescrizioni::interpretaNotaOrdine(m_ordine));
    for (const QString &pezzo : F::getMultiriga(nota, colonna.l * m_foglio.caratteriAlMm)) {
        m_strisce.append({m_y, F::ALTEZZA_CELLA, [=, this](double y) { m_foglio.scriviCella(pezzo, colonna, y); }});
        m_y += F::ALTEZZA_CELLA;
    }
}

void PiedeOrdinePDF::aggiungiColonne()
{
    const auto aggiungi = [this](const Voce &voce, const F::Colonna &titoli, const F::Colonna &valori) {
        m_strisce.append({m_y, F::ALTEZZA_CELLA, [=, this](double y) {
                              m_foglio.stampa.setGrassetto(voce.isEvidenziata);
                              m_foglio.scriviCella(DatiExport::suUnaRiga(voce.titolo), titoli, y);
                              m_foglio.scriviCella(DatiExport::suUnaRiga(voce.valore), valori, y);
                              m_foglio.stampa.setGrassetto(false);
                          }});
    };
    const QList<Voce> dettagli = getDettagli();
    const QList<Voce> totali = getTotali();
    m_y += F::ALTEZZA_CELLA;
    for (qsizetype i = 0; i < std::max(dettagli.size(), totali.size()); ++i, m_y += F::ALTEZZA_CELLA) {
        if (i < dettagli.size())
            aggiungi(dettagli[i], m_titoliSinistra, m_valoriSinistra);
        if (i < totali.size())
            aggiungi(totali[i], m_titoliDestra, m_valoriDestra);
    }
}

void PiedeOrdinePDF::aggiungiChiusura()
{
    constexpr QSizeF FIRMA(38, 19);
    StampaVirtuale &stampa = m_foglio.stampa;
    const F::Colonna colonna{m_titoliSinistra.x, m_valoriDestra.x + m_valoriDestra.l - m_titoliSinistra.x,
                             F::Allineamento::Sinistra};
    m_y += 6;
    double fineNote = 0;
    for (const Chiave chiave : {D::NOTA_PIE_ORDINE, D::NOTA_PIE_ORDINE2}) {
        const QString nota = Preferenze::getPreferenzaString(chiave);
        const double altezza = F::ALTEZZA_CELLA + stampa.getDiscesa(nota);
        if (!nota.isEmpty()) {
            m_strisce.append({m_y, altezza, [=, this](double y) { m_foglio.scriviCella(nota, colonna, y); }});
            fineNote = m_y + altezza;
        }
        m_y += altezza;
    }
    if (m_foglio.immagini.firma.isNull())
        return;
    // A picture may start above its point, but not on the notes.
    m_strisce.append(
        {std::max(m_y - stampa.getOffsetRigaY(), fineNote), FIRMA.height(), [&stampa, this, FIRMA](double y) {
             stampa.addImageProporzionata(m_foglio.immagini.firma, 20, y + stampa.getOffsetRigaY(), FIRMA.width(),
                                          FIRMA.height());
         }});
}
