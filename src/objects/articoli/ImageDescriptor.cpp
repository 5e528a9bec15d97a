#include "objects/articoli/ImageDescriptor.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaRighe.h"
#include "control/articoli/DatiArticolo.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/RegoleSconto.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/Categoria.h"
#include "objects/clienti/Soggetto.h"
#include "objects/prezzi/Sconto.h"

using namespace Qt::StringLiterals;

namespace {
/// The columns of the list's query are never written.
template<auto Membro>
constexpr Colonna letta(const char *nome)
{
    return colonna<Membro>(nome, "");
}

/// A column that only counts while a setting is on.
template<auto Membro, const bool &Attiva>
constexpr Colonna lettaSe(const char *nome)
{
    return {nome, "", nullptr, [](DBObject &oggetto, const Riga &riga, int indice) {
                if (Attiva)
                    riga.leggi(indice, static_cast<ImageDescriptor &>(oggetto).*Membro);
            }};
}

/// The key under which the open order counts an article.
QString getChiaveOrdinati(const QString &id, const QString &codice)
{
    return PreferenzeStatiche::isCalcolaOrdinatiPerID || codice.isEmpty() ? id : codice;
}

std::shared_ptr<Listino> getScelta(const QString &descrizione, double prezzo, double aliquota)
{
    const auto scelta = std::make_shared<Listino>();
    scelta->setDescrizione(descrizione);
    scelta->setPrezzo(prezzo);
    scelta->setAliquota(aliquota);
    return scelta;
}
} // namespace

const Tabella &ImageDescriptor::colonneLette()
{
    using P = PreferenzeStatiche;
    static constexpr auto piena = []<int Indice>(const char *nome) -> Colonna {
        return {nome, "", nullptr, [](DBObject &oggetto, const Riga &riga, int indice) {
                    if (!riga.getTesto(indice).isEmpty())
                        static_cast<ImageDescriptor &>(oggetto).m_variantiPiene |= 1U << Indice;
                }};
    };
    static constexpr Colonna colonne[] = {
        letta<&ImageDescriptor::m_aliquota>("aliquotaiva"),
        letta<&ImageDescriptor::m_idArticolo>("idarticolo"),
        letta<&ImageDescriptor::m_codice>("codice"),
        letta<&ImageDescriptor::m_prezzoMin>("minimo"),
        letta<&ImageDescriptor::m_prezzoMax>("massimo"),
        lettaSe<&ImageDescriptor::m_barcode, P::isBarcodeImageDescriptor>("barcode"),
        letta<&ImageDescriptor::m_descrizione>("descrizione"),
        letta<&ImageDescriptor::m_immagine>("immagine"),
        letta<&ImageDescriptor::m_nota>("nota"),
        letta<&ImageDescriptor::m_categoria>("categoria"),
        letta<&ImageDescriptor::m_disponibilita>("disponibilita"),
        letta<&ImageDescriptor::m_step>("step"),
        letta<&ImageDescriptor::m_unitadimisura>("unitadimisura"),
        letta<&ImageDescriptor::m_numerico1>("numerico1"),
        letta<&ImageDescriptor::m_numerico2>("numerico2"),
        letta<&ImageDescriptor::m_isFisso>("fisso"),
        lettaSe<&ImageDescriptor::m_campo1, P::isCampiLiberi>("campo1"),
        lettaSe<&ImageDescriptor::m_campo2, P::isCampiLiberi>("campo2"),
        lettaSe<&ImageDescriptor::m_campo3, P::isCampiLiberi>("campo3"),
        lettaSe<&ImageDescriptor::m_gruppo, P::isGruppoImageDescriptor>("gruppo"),
        letta<&ImageDescriptor::m_numeroArticoli>("numeroarticoli"),
        {"scaglioni", "", nullptr,
         [](DBObject &oggetto, const Riga &riga, int indice) {
             static_cast<ImageDescriptor &>(oggetto).m_scaglioni = riga.getTesto(indice);
         }},
        piena.operator()<0>("variante1"),
        piena.operator()<1>("variante2"),
        piena.operator()<2>("variante3"),
        piena.operator()<3>("variante4"),
        piena.operator()<4>("variante5"),
        piena.operator()<5>("variante6"),
    };
    static const Tabella tabella{"", colonne};
    return tabella;
}

void ImageDescriptor::getFromRS(const Riga &riga)
{
    m_variantiPiene = 0;
    colonneLette().leggi(*this, riga);
    if (PreferenzeStatiche::isListiniMultipliFallback) // it names the list that gave the price
        m_campo3 = riga.getTesto("campo3");
    m_isPrezzoZero = getPrezzoMin() == 0 && getPrezzoMax() == 0;
    m_isPrezziMultipli = getPrezzoMin() != getPrezzoMax();
    // A picture's tile may stand for any number of articles; it never offers them directly.
    if (PreferenzeStatiche::isRaggruppaImmagini)
        m_numeroArticoli = 0;
    else
        m_isVarianti =
            PreferenzeStatiche::isVariantiTabella ? DatiArticolo::isArticoloVarianti(*this) : m_variantiPiene != 0;
    if (PreferenzeStatiche::isImagedescriptorCategorie)
        leggiCategorie(riga);
}

double ImageDescriptor::getPrezzoOrdinatoOppure(double prezzo) const
{
    const double ordinato = PreferenzeStatiche::isMostraPrezzoOrdinato
                                ? Ordini::getPrezzoArticolo(getChiaveOrdinati(m_idArticolo, m_codice))
                                : 0;
    return ordinato != 0 ? ordinato : prezzo;
}

std::optional<double> ImageDescriptor::getScaglione(double quantita) const
{
    if (!m_scaglioni)
        return {};
    double minore = 0;
    for (const QStringView scaglione : QStringView(*m_scaglioni).tokenize(u';', Qt::SkipEmptyParts)) {
        const qsizetype uguale = scaglione.indexOf(u'=');
        const double prezzo = scaglione.sliced(uguale + 1).toDouble();
        if (scaglione.first(uguale).toDouble() <= quantita && prezzo != 0 && (minore == 0 || prezzo < minore))
            minore = prezzo;
    }
    return minore;
}

void ImageDescriptor::leggiCategorie(const Riga &riga)
{
    if (PreferenzeStatiche::isCategoriaDaArticolo) {
        m_categorie = {m_categoria};
        return;
    }
    m_categorie.clear();
    for (uint livello = 0; livello < PreferenzeStatiche::categorieAbilitate; ++livello)
        m_categorie.append(riga.getTesto(("categoria" + std::to_string(livello)).c_str()));
}

void ImageDescriptor::caricaCategorie()
{
    if (!m_categorie.isEmpty())
        return;
    ResolverGenerico::getInstance().perOgniRiga(
        u"SELECT livello, categoria FROM categorie WHERE articolo = ? AND livello BETWEEN 1 AND ? ORDER BY rowid"_s,
        {m_idArticolo, Categoria::LIVELLO_MASSIMO}, [this](const Riga &riga) {
            const qint64 livello = riga.getIntero(0);
            while (m_categorie.size() < livello)
                m_categorie.append(u""_s);
            m_categorie[livello - 1] = riga.getTesto(1);
        });
}

QString ImageDescriptor::ordinaDirettamenteIncrementa(int quantita)
{
    return AggiuntaRighe::aggiungiID(std::static_pointer_cast<ImageDescriptor>(shared_from_this()), quantita);
}

double ImageDescriptor::getNumeroOrdinati() const
{
    if (!PreferenzeStatiche::isRaggruppaImmagini)
        return Ordini::getQuantitaOrdinata(getChiaveOrdinati(m_idArticolo, m_codice));
    if (!Ordini::getOrdine())
        return 0;
    double ordinati = 0;
    for (const std::shared_ptr<Articolo> &articolo : getArticoli())
        ordinati += Ordini::getQuantitaOrdinata(getChiaveOrdinati(articolo->getId(), articolo->getCodice()));
    return ordinati;
}

QString ImageDescriptor::getOrdinatiStringa() const
{
    return Articolo::getDescrizioneOrdinatiInt(getNumeroOrdinati(), m_step, m_unitadimisura,
                                               PreferenzeStatiche::descrizioneConfezione);
}

ListaDi<Articolo> ImageDescriptor::getArticoli() const
{
    return Articolo::getArticoliImmagine(m_idArticolo, m_codice, m_immagine);
}

bool ImageDescriptor::isVariantiDueLivelli() const
{
    constexpr uint PRIME_DUE = 3;
    if (!PreferenzeStatiche::isVariantiTabella)
        return m_variantiPiene == PRIME_DUE && m_isVarianti;
    QString condizione = u"IFNULL(variante1, '') <> '' AND IFNULL(variante2, '') <> ''"_s;
    if (!Preferenze::getPreferenzaBoolean(Definizioni::TAGLIE_COLORI_IGNORA3456)) {
        condizione += " AND IFNULL(variante3, '') = '' AND IFNULL(variante4, '') = ''"
                      " AND IFNULL(variante5, '') = '' AND IFNULL(variante6, '') = ''"_L1;
    }
    // The least of its rows' answers: true when all say so, none without rows.
    return ResolverGenerico::getInstance().eseguiQueryUpdate(
               "SELECT MIN("_L1 + condizione + ") AS numero FROM varianti WHERE articolo = ?"_L1, {m_idArticolo})
           == 1;
}

QString ImageDescriptor::getListino() const
{
    const QString dellOrdine = Ordini::getCodiceListinoCorrente();
    if (!PreferenzeStatiche::isListiniMultipliFallback)
        return dellOrdine;
    // Where none of several did, that field is the article's own text.
    const QStringList codici = dellOrdine.split(Listino::LISTINI_MULTIPLI_FALLBACK_SEPARATORE, Qt::SkipEmptyParts);
    return codici.contains(m_campo3) ? m_campo3 : dellOrdine;
}

ListaDi<Listino> ImageDescriptor::getListiniCompleti() const
{
    ListaDi<Listino> scelte;
    if (m_isPrezziMultipli || m_prezzoMin != m_prezzoMax) {
        scelte.append(getScelta(M::m(MCatalogo::IMAGE_DESCRIPTOR_PREZZO_MINIMO), m_prezzoMin, m_aliquota));
        scelte.append(getScelta(M::m(MCatalogo::IMAGE_DESCRIPTOR_PREZZO_MASSIMO), m_prezzoMax, m_aliquota));
    } else {
        scelte.append(getScelta(M::m(MCatalogo::IMAGE_DESCRIPTOR_PREZZO_STANDARD), m_prezzoMin, m_aliquota));
    }
    const ListaDi<Articolo> articoli = getArticoli();
    if (articoli.size() == 1)
        aggiungiListiniArticolo(scelte, *articoli.first());
    return scelte;
}

void ImageDescriptor::aggiungiListiniArticolo(ListaDi<Listino> &scelte, const Articolo &articolo) const
{
    // Whoever orders for himself would write his next price by a draft of a thousand pieces.
    const std::shared_ptr<Soggetto> cliente = Modalita::isModalitaCliente() ? nullptr : Ordini::getCliente();
    if (cliente && Preferenze::getPreferenzaBoolean(Definizioni::LISTINI_MOSTRA_ULTIMO_PREZZO)) {
        if (const auto ultimo = Listino::getUltimoPrezzoCliente(cliente->getId(), articolo.getId())) {
            ultimo->setDescrizione(M::m(MCatalogo::PREZZO_ULTIMO_PRATICATO));
            scelte.append(ultimo);
        }
    }

    const bool isSoloSuo = Modalita::isModalitaCliente() && PreferenzeStatiche::isListiniBloccati;
    for (const std::shared_ptr<Listino> &listino : Listino::getListini(&articolo)) {
        const bool isCosto = listino->getCodice() == Listino::CODICE_COSTO_ULTIMO;
        if ((isCosto && !Modalita::isModalitaTitolare())
            || (isSoloSuo && listino->getCodice() != Ordini::getCodiceListinoCorrente()))
            continue;
        if (listino->getQuantita() > 0) {
            listino->setCodice(u""_s);
            listino->setDescrizione(HelperNumber::rappresentaQuantitaEsatta(listino->getQuantita()) + u' '
                                    + articolo.getUnitadimisura());
        } else if (isCosto) {
            listino->setDescrizione(M::m(MCatalogo::LISTINO_COSTO));
        } else {
            listino->setDescrizione(M::m(MCatalogo::LISTINO) + u' ' + listino->getCodice());
        }
        scelte.append(listino);
    }

    if (!PreferenzeStatiche::isListiniMostraScontiQuantita)
        return;
    for (const std::shared_ptr<Sconto> &sconto : RegoleSconto::getScontiQuantitaTutti(articolo.getCodice())) {
        const double percentuale = sconto->getScontoLegacy();
        const double prezzo =
            percentuale > 0 ? HelperNumber::calcolaPrezzoScontato(m_prezzoMin, percentuale) : sconto->getPrezzo();
        QString descrizione = M::m(MCatalogo::LISTINO_SCONTO_QUANTITA);
        const double massimo = sconto->getMassimo(); // 0 for none
        for (const auto &[segnaposto, testo] : {std::pair("[da]"_L1, HelperNumber::getTesto(sconto->getMinimo())),
                                                {"[a]"_L1, massimo == 0 ? u"…"_s : HelperNumber::getTesto(massimo)},
                                                {"[prezzo]"_L1, HelperNumber::getTesto(sconto->getPrezzo())}})
            descrizione = HelperString::rimpiazzaPrimo(descrizione, segnaposto, testo);
        const auto scelta = getScelta(descrizione, prezzo, m_aliquota);
        scelta->setCodice(Listino::CODICE_SCONTO_QUANTITA);
        scelta->setQuantita(sconto->getMinimo());
        scelte.append(scelta);
    }
}

QStringList ImageDescriptor::getURLImmaginiAggiuntive() const
{
    QStringList indirizzi;
    if (PreferenzeStatiche::isImmaginiAggiuntivePrincipale)
        indirizzi.append(GestoreImmaginiArticoli::getUrlImmaginePrincipale(*this, false));
    const ListaDi<ImmagineAggiuntiva> immagini = m_codice.isEmpty()
                                                     ? ImmagineAggiuntiva::getImmaginiAggiuntiveID(m_idArticolo)
                                                     : ImmagineAggiuntiva::getImmaginiAggiuntive(m_codice, m_categoria);
    for (const std::shared_ptr<ImmagineAggiuntiva> &immagine : immagini)
        indirizzi.append(GestoreImmaginiArticoli::getUrlImmagineNome(immagine->getImmagine(), false, false));
    if (PreferenzeStatiche::isVariantiTabella
        && Preferenze::getPreferenzaBoolean(Definizioni::IMMAGINI_AGGIUNTIVE_VARIANTI)) {
        for (const std::shared_ptr<ArticoloOrdinabile> &unita : ArticoloOrdinabile::getArticoliOrdinabili(*this)) {
            if (!unita->getImmagineRaw().isEmpty())
                indirizzi.append(unita->getImmagine());
        }
    }
    indirizzi.removeAll(QString());
    indirizzi.removeDuplicates();
    return indirizzi;
}

std::shared_ptr<const ElencoArticoli> ImageDescriptor::getCorrelati() const
{
    return GestoreCategorie::getCorrelati(m_idArticolo);
}

double ImageDescriptor::getDisponibilita() const
{
    return HelperDisponibilita::getDisponibilita(*this);
}

double ImageDescriptor::getStep() const
{
    const uint campo = PreferenzeStatiche::articoliStepNumerico;
    const double step = campo == 1 ? m_numerico1 : campo == 2 ? m_numerico2 : m_step;
    return step > 0 ? step : 1;
}

QString ImageDescriptor::getNota() const
{
    const QString &valuta = PreferenzeStatiche::valuta;
    const bool isConPrezzo = !valuta.isEmpty() && m_nota.contains(valuta);
    return isConPrezzo && Modalita::isModalitaPubblico() ? u""_s : m_nota;
}

QString ImageDescriptor::getCampoNumero(uint numero) const
{
    return numero == 1 ? m_campo1 : numero == 2 ? m_campo2 : numero == 3 ? m_campo3 : u""_s;
}

void ImageDescriptor::riprendiDatiPropri()
{
    auto dati = std::tie(m_step, m_campo1, m_campo2, m_campo3);
    if (!m_datiPropri)
        m_datiPropri = dati;
    dati = *m_datiPropri;
}
