#include "control/manutenzione/DatiDiProva.h"

#include "control/scarico/RegoleSync.h"
#include "objects/ResolverCatalogo.h"
#include "objects/articoli/Articolo.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QRandomGenerator>

using namespace Qt::StringLiterals;

namespace {
QString conZeri(int numero, int cifre)
{
    return QString::number(numero).rightJustified(cifre, u'0');
}

void creaArticoloDiProva(int indice, int numeroCategorie, int numeroListini)
{
    QRandomGenerator &caso = *QRandomGenerator::global();
    Articolo articolo;
    articolo.setCodice("COD"_L1 + conZeri(indice, 6));
    articolo.setDescrizione("Prodotto "_L1 + conZeri(indice, 6));
    articolo.setAliquotaiva(Definizioni::ALIQUOTA_IVA_DEFAULT);
    articolo.setPrezzo(caso.bounded(100.0));
    articolo.setDisponibilita(caso.bounded(1000.0));
    articolo.setOfferta(caso.bounded(10) == 0);
    articolo.setStep(caso.bounded(12));

    ListaDi<Listino> listini;
    for (int k = 0; k < numeroListini; ++k) {
        listini.append(std::make_shared<Listino>());
        listini.last()->setPrezzo(articolo.getPrezzo() * (1 + 0.1 * k));
        listini.last()->setCodice(u"Listino %1"_s.arg(k + 1));
    }
    ListaDi<Categoria> categorie;
    for (int livello = 1; livello <= numeroCategorie; ++livello) {
        categorie.append(std::make_shared<Categoria>());
        categorie.last()->setCategoria(u"Cat%1_%2"_s.arg(livello).arg(conZeri(indice / 50, 5)));
        categorie.last()->setLivello(livello);
    }
    articolo.setListini(listini);
    articolo.setCategorieEsterne(categorie);
    articolo.salva();
}

QString estraiACaso(const QStringList &id, QLatin1StringView tabella)
{
    if (id.isEmpty())
        throw Errore(u"La tabella %1 è vuota"_s.arg(tabella));
    return id.at(QRandomGenerator::global()->bounded(id.size()));
}
} // namespace

void DatiDiProva::creaArticoli(int numero, int categorie, int listini)
{
    Transazioni::Punto punto(ResolverCatalogo::getInstance().getTransazioni());
    for (int i = 0; i < numero; ++i)
        creaArticoloDiProva(i, categorie, listini);
    punto.conferma();
    RegoleSync::svuotaCache();
}

void DatiDiProva::creaOrdini(int numero, int righe)
{
    constexpr int PRIMO_NUMERO = 10'000;
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    const QStringList clienti = resolver.getValoriCampoQuery(u"SELECT id FROM soggetti"_s);
    const QStringList articoli = resolver.getValoriCampoQuery(u"SELECT id FROM articoli"_s);
    Transazioni::Punto punto(resolver.getTransazioni());
    for (int i = 0; i < numero; ++i) {
        const auto ordine = std::make_shared<Ordine>();
        ordine->setIdCliente(estraiACaso(clienti, "soggetti"_L1));
        ordine->setNumeroOrdine(PRIMO_NUMERO + i);
        ordine->setStato(Definizioni::ORDINE_STATO_BOZZA);
        ListaDi<RigaOrdine> lista;
        for (int j = 0; j < righe; ++j) {
            lista.append(std::make_shared<RigaOrdine>());
            lista.last()->setArticolo(resolver.getOggetto<Articolo>(estraiACaso(articoli, "articoli"_L1)));
            lista.last()->setQuantita(QRandomGenerator::global()->bounded(10));
        }
        ordine->setRighe(lista);
        ordine->salva();
    }
    punto.conferma();
}
