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

/// The columns while the company names none: the title of each, and what it says of a line.
std::vector<std::pair<QString, std::variant<QString, double, QDate>>>
getColonne(const Ordine &ordine, const QString &cliente, const RigaOrdine &riga)
{
    const Articolo *articolo = riga.getArticolo().get();
    const QString eliminato = M::m(MCatalogo::EXCEL_ARTICOLO_ELIMINATO);
    return {
        {u"Codice"_s, articolo ? riga.getCodiceForzato() : eliminato},
        {u"Variante1"_s, riga.getVariante1()},
        {u"Variante2"_s, riga.getVariante2()},
        {u"Descrizione"_s, articolo ? articolo->getDescrizione() : eliminato},
        {u"Quantità"_s, riga.getQuantita()},
        {u"Prezzo"_s, riga.getPrezzo()},
        {u"Sconto"_s, riga.getScontoLegacy()},
        {u"Nota"_s, riga.getNota()},
        {u"Numero ordine"_s, double(ordine.getNumeroOrdine())},
        {u"Data ordine"_s, getGiornoFoglio(ordine.getData())},
        {u"Data prevista"_s, getGiornoFoglio(ordine.getDataPrevista())},
        {u"Cliente"_s, cliente},
        {u"Agente"_s, Preferenze::getPreferenzaString(D::NOME_AGENTE)},
    };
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
    const std::shared_ptr<Soggetto> cliente = ordine.getCliente();
    const QString nomeCliente = cliente ? cliente->getDenominazione() : M::m(MCatalogo::EXCEL_CLIENTE_ELIMINATO);
    const auto standard = getColonne(ordine, nomeCliente, RigaOrdine());
    const ListaDi<RigaOrdine> righe = getRighe(ordine);
    int posizione = int(std::min(Preferenze::getPreferenzaUInt(D::EXCEL_RIGHE_VUOTE_CORPO), VUOTE_MASSIME));
    const std::unique_ptr<HelperExcel> foglio = HelperExcel::getNewInstance();
    foglio->setDimensione(int(righe.size()) + posizione + 1, int(standard.size()));

    QStringList titoli = getColonneFoglio(D::EXCEL_INTESTAZIONE);
    if (titoli.isEmpty()) {
        for (const auto &[titolo, valore] : standard)
            titoli += titolo;
    }
    for (int colonna = 0; const QString &titolo : titoli)
        foglio->setValore(0, colonna++, titolo);

    const QStringList modelli = getColonneFoglio(D::EXCEL_RIGA);
    for (const auto &riga : righe) {
        ++posizione;
        int colonna = 0;
        const auto metti = [&](const auto &valore) { foglio->setValore(posizione, colonna++, valore); };
        for (const QString &modello : modelli)
            metti(GestoreDescrizioni::elaboraRigaOrdine(modello, *riga, riga == righe.last()));
        if (!modelli.isEmpty())
            continue;
        for (const auto &[titolo, valore] : getColonne(ordine, nomeCliente, *riga))
            std::visit(metti, valore);
    }
    foglio->salvaSuFile(file);
}
