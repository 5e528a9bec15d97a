#include "export/pdf/VarianteVirtuale.h"

#include "common/HelperNumber.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/ordini/HelperVarianti.h"
#include "objects/articoli/Articolo.h"
#include "objects/ordini/RigaOrdine.h"

QList<VarianteVirtuale> VarianteVirtuale::getVariantiVirtuali(const ListaDi<RigaOrdine> &righe)
{
    QList<VarianteVirtuale> griglie; // in pairs: what is paid, what is free
    QHash<QStringList, qsizetype> posizioni;
    for (const auto &riga : righe) {
        QStringList chiave{riga->getCodiceArticolo(), HelperNumber::getTesto(riga->getPrezzoUnitarioScontato())};
        if (!riga->getArticolo())
            chiave << riga->getCodiceForzato() << riga->getDescrizioneArticolo();
        const qsizetype posizione = posizioni.value(chiave, griglie.size());
        if (posizione == griglie.size()) {
            posizioni.insert(chiave, posizione);
            griglie << VarianteVirtuale(*riga, false) << VarianteVirtuale(*riga, true);
        }
        if (riga->getQuantita() != 0) {
            VarianteVirtuale &pagata = griglie[posizione];
            pagata.aggiungi(*riga, riga->getQuantita());
            pagata.m_prezzoScontato = riga->getPrezzoUnitarioScontato();
            pagata.m_totaleScontato += riga->getPrezzoTotaleScontato();
        }
        if (riga->getQuantitaOmaggio() != 0)
            griglie[posizione + 1].aggiungi(*riga, riga->getQuantitaOmaggio());
    }
    griglie.removeIf([](const VarianteVirtuale &griglia) { return griglia.m_varianti1.isEmpty(); });
    return griglie;
}

VarianteVirtuale::VarianteVirtuale(const RigaOrdine &riga, bool isOmaggi)
    : m_codice(riga.getArticolo() ? riga.getCodiceArticolo() : riga.getCodiceForzato()),
      m_barcode(riga.getArticolo() ? riga.getArticolo()->getBarcode() : QString()),
      m_descrizione(riga.getDescrizioneArticolo()), m_immagine(riga.getImmagine())
{
    if (isOmaggi)
        m_descrizione += u' ' + M::m(MCatalogo::OMAGGIO_VARIANTE);
}

void VarianteVirtuale::aggiungi(const RigaOrdine &riga, double quantita)
{
    QString taglia = riga.getVariante1();
    QString colore = riga.getVariante2();
    if (PreferenzeStatiche::isPdfAbbigliamentoInverti)
        taglia.swap(colore);

    // Sizes that sort alike, such as 30/32 and 30/34, are other goods.
    const QString chiave = PreferenzeStatiche::isOrdinamentoTaglie
                               ? HelperVarianti::getNumeroTaglia(taglia) + QChar::Null + taglia.toLower()
                               : taglia;
    auto colonna = std::ranges::find_if(m_varianti1, [&chiave](const Taglia &altra) { return altra.chiave >= chiave; });
    if (colonna == m_varianti1.end() || colonna->chiave != chiave)
        colonna = m_varianti1.insert(colonna, Taglia{chiave, taglia, {}});
    if (!m_varianti2.contains(colore))
        m_varianti2.append(colore);
    const qsizetype posizione = m_varianti2.indexOf(colore);
    colonna->quantita.resize(std::max(colonna->quantita.size(), posizione + 1));
    colonna->quantita[posizione] += quantita;
    m_totaleQuantita += quantita;
}

QList<QStringList> VarianteVirtuale::getMatriceString() const
{
    QList<QStringList> matrice{QStringList{PreferenzeStatiche::pdfAbbigliamentoAngolo}};
    for (const QString &colore : m_varianti2)
        matrice.append(QStringList{colore});
    for (const Taglia &taglia : m_varianti1) {
        matrice[0].append(taglia.titolo);
        for (qsizetype colore = 0; colore < m_varianti2.size(); ++colore)
            matrice[colore + 1].append(HelperNumber::rappresentaQuantitaEsatta(taglia.quantita.value(colore)));
    }
    return matrice;
}
