#include "export/formati/FornitoreFileExcel.h"

#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "export/fogli/HelperExcel.h"
#include "export/formati/DatiExport.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;
using namespace DatiExport;
using D = Definizioni;

namespace {
/// The pieces of a setting that lists columns; none when it is empty.
QStringList getColonneFoglio(Chiave chiave)
{
    const QString elenco = Preferenze::getPreferenzaString(chiave);
    return elenco.isEmpty() ? QStringList() : elenco.split(elenco.contains(u'|') ? u'|' : u';');
}

QDate getGiornoFoglio(qint64 momento)
{
    return momento == 0 ? QDate() : QDateTime::fromMSecsSinceEpoch(momento).date();
}
} // namespace

QString FornitoreFileExcel::componiNome(const Ordine &ordine)
{
    const QString predefinito = "[nume]."_L1 + HelperExcel::getNewInstance()->getEstensione();
    return GestoreDescrizioni::elaboraOrdine(
        Preferenze::getPreferenzaString(D::DESCRIZIONE_EXPORTEXCEL_NOMEFILE, predefinito), &ordine);
}

void FornitoreFileExcel::scrivi(const Ordine &ordine, const QString &file)
{
    constexpr quint32 VUOTE_MASSIME = 10'000;
    const QStringList standard{u"Codice"_s,        u"Variante1"_s, u"Variante2"_s, u"Descrizione"_s,   u"Quantità"_s,
                               u"Prezzo"_s,        u"Sconto"_s,    u"Nota"_s,      u"Numero ordine"_s, u"Data ordine"_s,
                               u"Data prevista"_s, u"Cliente"_s,   u"Agente"_s};
    const ListaDi<RigaOrdine> righe = getRighe(ordine);
    int posizione = int(std::min(Preferenze::getPreferenzaUInt(D::EXCEL_RIGHE_VUOTE_CORPO), VUOTE_MASSIME));
    const std::unique_ptr<HelperExcel> foglio = HelperExcel::getNewInstance();
    foglio->setDimensione(int(righe.size()) + posizione + 1, int(standard.size()));

    const QStringList proprie = getColonneFoglio(D::EXCEL_INTESTAZIONE);
    for (int colonna = 0; const QString &titolo : proprie.isEmpty() ? standard : proprie)
        foglio->setValore(0, colonna++, titolo);

    const QStringList modelli = getColonneFoglio(D::EXCEL_RIGA);
    const std::shared_ptr<Soggetto> cliente = ordine.getCliente();
    const QString nomeCliente = cliente ? cliente->getDenominazione() : M::m(MCatalogo::EXCEL_CLIENTE_ELIMINATO);
    const QString agente = Preferenze::getPreferenzaString(D::NOME_AGENTE);
    const QString eliminato = M::m(MCatalogo::EXCEL_ARTICOLO_ELIMINATO);
    const QDate giorno = getGiornoFoglio(ordine.getData());
    const QDate previsto = getGiornoFoglio(ordine.getDataPrevista());
    for (const auto &riga : righe) {
        ++posizione;
        int colonna = 0;
        const auto metti = [&](const auto &...valori) { (foglio->setValore(posizione, colonna++, valori), ...); };
        for (const QString &modello : modelli)
            metti(GestoreDescrizioni::elaboraRigaOrdine(modello, *riga, riga == righe.last()));
        if (!modelli.isEmpty())
            continue;
        const Articolo *articolo = riga->getArticolo().get();
        metti(articolo ? riga->getCodiceForzato() : eliminato, riga->getVariante1(), riga->getVariante2(),
              articolo ? articolo->getDescrizione() : eliminato, riga->getQuantita(), riga->getPrezzo(),
              riga->getScontoLegacy(), riga->getNota(), double(ordine.getNumeroOrdine()), giorno, previsto, nomeCliente,
              agente);
    }
    foglio->salvaSuFile(file);
}
