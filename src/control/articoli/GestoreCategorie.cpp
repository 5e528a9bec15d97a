#include "control/articoli/GestoreCategorie.h"

#include "common/HelperNumber.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/ColonneTessera.h"
#include "control/articoli/GestoreCategorieDatabase.h"
#include "control/articoli/GestoreCategorieMemoria.h"
#include "control/articoli/OrdineElenco.h"
#include "control/ordini/Ordini.h"
#include "database/ResolverGenerico.h"
#include "objects/articoli/Categoria.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/catalogo/CategoriaDescriptor.h"

#include <QCoreApplication>
#include <QRegularExpression>
#include <QTimer>

#include <map>

using namespace Qt::StringLiterals;

namespace {
using D = Definizioni;
using P = PreferenzeStatiche;

DellAccount<std::shared_ptr<GestoreCategorieInterface>> s_fornitore;
DellAccount<std::optional<QList<CategoriaVirtuale>>> s_categorieVirtuali(Durata::ricarica());

/// "01 Alfa" sorts as "Alfa".
QString senzaCodice(QString azienda)
{
    static const QRegularExpression codice(u"\\d+ (?=.)"_s);
    const QRegularExpressionMatch trovato = codice.match(azienda);
    return azienda.remove(trovato.capturedStart(), trovato.capturedLength());
}

CategoriaVirtuale leggiCategoriaVirtuale(const QString &definizione)
{
    const QStringList campi = definizione.split(u';');
    return {.titolo = campi.value(0),
            .campoTestuale = campi.value(1),
            .campoNumerico = campi.value(2),
            .campoZeroNonzero = campi.value(3),
            .campoVuotoNonvuoto = campi.value(4),
            .campoMaggioreZero = campi.value(5),
            .campoTestualeMaggiore = campi.value(6)};
}
} // namespace

GestoreCategorieInterface &GestoreCategorie::getInstance()
{
    if (!s_fornitore && Preferenze::getPreferenzaBoolean(D::GESTORE_CATEGORIE_MEMORIA))
        s_fornitore = std::make_shared<GestoreCategorieMemoria>();
    else if (!s_fornitore)
        s_fornitore = std::make_shared<GestoreCategorieDatabase>();
    return *s_fornitore;
}

void GestoreCategorie::setInstance(std::shared_ptr<GestoreCategorieInterface> istanza)
{
    s_fornitore = std::move(istanza);
}

void GestoreCategorie::svuotaCache(bool)
{
    s_fornitore.reset(); // the next one starts with nothing
    s_categorieVirtuali.reset();
}

ElencoArticoliPtr GestoreCategorie::getImageDescriptor(const QStringList &selezione, const QString &testo)
{
    const ElencoArticoliPtr elenco = getInstance().getImageDescriptor({selezione, testo});
    const bool isEstesa = P::isArticoliCorrelatiCatalogo && dynamic_cast<GestoreCategorieDatabase *>(&getInstance())
                          && uint(elenco->size()) < Preferenze::getPreferenzaUInt(D::LISTE_DIFFERITE_STEP1);
    return isEstesa ? GestoreCategorieDatabase::estendiRicercaDatabase(elenco, testo) : elenco;
}

void GestoreCategorie::getImageDescriptorAsync(const ProgressListenerPtr &listener, const QStringList &selezione,
                                               const QString &testo)
{
    QTimer::singleShot(20, QCoreApplication::instance(), [=] {
        tenta([&] {
            tenta(listener, [&] { listener->setDati(getInstance().getImageDescriptor({selezione, testo})); });
        });
    });
}

ListaDi<ImageDescriptor> GestoreCategorie::getTessere(const QString &condizione, const Valori &valori)
{
    TestoSql sql{{}, valori};
    sql.testo = "SELECT id FROM articoli WHERE "_L1 + condizione;
    return ElencoArticoli(ColonneTessera::leggiElenco(sql), ColonneTessera().getLettura()).getPrime();
}

QStringList GestoreCategorie::getCategorie(int livello, const QStringList &selezione)
{
    return getInstance().getCategorie(livello, selezione);
}

QStringList GestoreCategorie::getCategorieSpeciali(int livello)
{
    QStringList voci = {getDescrizioneCategoria1(livello)};
    if (livello != 1)
        return voci;
    const std::pair<Chiave, bool> speciali[] = {
        {MCatalogo::CATEGORIA_PROMOZIONE, P::isCategoriaPromozione},
        {MCatalogo::CATEGORIA_NOVITA, P::isCategoriaNovita},
        {MCatalogo::CATEGORIA_CANVASS, P::isCategoriaCanvass},
        {MCatalogo::CATEGORIA_INORDINE, P::isCategoriaInOrdine && Ordini::getOrdine()},
        {MCatalogo::CATEGORIA_RECENTI, P::isCategoriaRecenti && Ordini::getCliente()},
        {MCatalogo::CATEGORIA_SCONTI, P::isCategoriaSconti},
    };
    for (const auto &[chiave, isOfferta] : speciali) {
        if (isOfferta)
            voci.append(M::m(chiave));
    }
    return voci;
}

QStringList GestoreCategorie::getCategorieTutte(int livello, const QStringList &selezione)
{
    return getCategorieSpeciali(livello) + getCategorie(livello, selezione);
}

QString GestoreCategorie::getDescrizioneCategoria1(int livello)
{
    const std::optional<CategoriaVirtuale> virtuale = getCategoriaVirtuale(livello);
    return virtuale ? virtuale->titolo : M::m(MCatalogo::CATEGORIE_TUTTE_PREFISSO + livello);
}

int GestoreCategorie::getNumeroCategorie()
{
    return int(P::categorieAbilitate + getCategorieVirtuali().size());
}

QList<CategoriaVirtuale> GestoreCategorie::getCategorieVirtuali(bool forza)
{
    if (forza || !s_categorieVirtuali) {
        QList<CategoriaVirtuale> &categorie = s_categorieVirtuali.emplace();
        while (true) {
            const QString definizione = Preferenze::getPreferenzaString(D::CATEGORIA_VIRTUALE + int(categorie.size()));
            if (definizione.isEmpty())
                break;
            categorie.append(leggiCategoriaVirtuale(definizione));
        }
    }
    return *s_categorieVirtuali;
}

std::optional<CategoriaVirtuale> GestoreCategorie::getCategoriaVirtuale(int livello)
{
    const QList<CategoriaVirtuale> categorie = getCategorieVirtuali();
    const int indice = livello - int(P::categorieAbilitate) - 1;
    return indice >= 0 && indice < categorie.size() ? std::optional(categorie[indice]) : std::nullopt;
}

CategoriaDescriptor &GestoreCategorie::getSelettore(int livello)
{
    // Screens point at them, so they outlive the account; nobody gets them without their being filled anew.
    static std::map<int, CategoriaDescriptor> selettori;
    CategoriaDescriptor &selettore = selettori[livello];
    selettore.livelloUno = livello;
    return selettore;
}

QList<int> GestoreCategorie::getCategorieGenitrici(int livello)
{
    QList<int> genitrici;
    const QString dipendenze = Preferenze::getPreferenzaString(D::CATEGORIE_DIPENDENZE);
    for (const QString &gruppo : dipendenze.split(u'|')) {
        const QStringList livelli = gruppo.split(u',');
        if (livelli.size() < 2 || livelli.first().toInt() != livello)
            continue;
        genitrici.clear();
        for (const QString &genitrice : livelli.sliced(1)) {
            if (const int numero = genitrice.toInt(); numero > 0 && numero != livello)
                genitrici.append(numero);
        }
    }
    return genitrici;
}

QList<int> GestoreCategorie::getCategorieDipendenti(int livello)
{
    QList<int> dipendenti;
    for (int altro = 1; altro <= int(D::NUMERO_MASSIMO_CATEGORIE); ++altro) {
        if (getCategorieGenitrici(altro).contains(livello))
            dipendenti.append(altro);
    }
    return dipendenti;
}

void GestoreCategorie::selezionaCategoriaUno(const QString &valore, int livello)
{
    if (getCategoriaVirtuale(livello)) {
        Articoli::setCategoriaSenzaAggiornareArticoliZero(valore, livello - 1);
        Articoli::caricaArticoli();
        return;
    }
    const int livelli = int(P::categorieAbilitate);
    Articoli::setCategoriaSenzaAggiornareArticoliZero(valore == getDescrizioneCategoria1(livello) ? u""_s : valore,
                                                      livello - 1);
    for (const int dipendente : getCategorieDipendenti(livello)) {
        if (dipendente > livelli)
            continue;
        Articoli::setCategoriaSenzaAggiornareArticoliZero(u""_s, dipendente - 1);
        getSelettore(dipendente).setTesto(getDescrizioneCategoria1(dipendente));
    }
    const QStringList selezione = Articoli::getCategorieSelezionateInterno();
    const QList<int> genitrici = getCategorieGenitrici(livello);
    for (int altro = 1; altro <= livelli; ++altro) {
        if (altro != livello && !genitrici.contains(altro))
            getSelettore(altro).setListaDifferita([altro, selezione] { return getCategorieTutte(altro, selezione); });
    }
    if (P::isCatalogoAsincrono)
        Articoli::caricaArticoliAsincrono(0, {}, Articoli::getListenerAsincrono());
    else
        Articoli::caricaArticoli();
}

std::shared_ptr<OrdineElenco> GestoreCategorie::ordinaInteraVisualizzazione(const QString &quantita,
                                                                            const ProgressListenerPtr &listener)
{
    return OrdineElenco::avvia(Articoli::getArticoli(), quantita, listener);
}

std::shared_ptr<OrdineElenco> GestoreCategorie::ordinaInteraCategoria(int livello, const QString &categoria,
                                                                      const QString &quantita,
                                                                      const ProgressListenerPtr &listener)
{
    if (!categoria.isEmpty() && categoria != getDescrizioneCategoria1(livello))
        return ordinaInteraVisualizzazione(quantita, listener);
    listener->setDati(M::m(MCatalogo::INTERA_CATEGORIA_NON_CORRETTA));
    return nullptr;
}

void GestoreCategorie::scambiaCategorie(const QStringList &scambi, const ListaDi<Categoria> &categorie)
{
    const auto cerca = [&categorie](const QString &livello) {
        const auto ultima = std::find_if(categorie.rbegin(), categorie.rend(), [&](const auto &categoria) {
            return QString::number(categoria->getLivello()) == livello;
        });
        return ultima == categorie.rend() ? nullptr : *ultima;
    };
    for (const QString &scambio : scambi) {
        const QStringList livelli = scambio.split(u'=');
        if (livelli.size() != 2)
            continue;
        const std::shared_ptr<Categoria> prima = cerca(livelli[0]);
        const std::shared_ptr<Categoria> seconda = cerca(livelli[1]);
        if (prima)
            prima->setLivello(HelperNumber::parseInt(livelli[1]));
        if (seconda)
            seconda->setLivello(HelperNumber::parseInt(livelli[0]));
    }
}

QStringList GestoreCategorie::getAziendePossibili()
{
    QStringList aziende =
        ResolverGenerico::getInstance().getValoriCampoQuery(u"SELECT DISTINCT categoria FROM articoli "
                                                            "WHERE categoria <> '' AND nascosto = 0 "
                                                            "ORDER BY categoria"_s);
    if (Preferenze::getPreferenzaBoolean(D::MULTIAZIENDA_ORDINA_CODICE))
        std::ranges::stable_sort(aziende, {}, senzaCodice);
    return aziende;
}
