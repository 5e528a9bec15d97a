#include "objects/articoli/Articolo.h"

#include "common/HelperNumber.h"
#include "common/eccezioni/GestoreEccezioni.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/articoli/DatiArticolo.h"
#include "control/ordini/Ordini.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
double positivoOUno(double step)
{
    return step > 0 ? step : 1;
}
} // namespace

const Tabella &Articolo::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&Articolo::m_codice>("codice", "VARCHAR(50)", XML_CODICE),
        colonna<&Articolo::getDescrizione, &Articolo::setDescrizione>("descrizione", "VARCHAR(255)", XML_DESCRIZIONE),
        colonna<&Articolo::m_categoria>("categoria", "VARCHAR(50)"),
        colonna<&Articolo::m_variante1>("variante1", "VARCHAR(2000)", "va1"),
        colonna<&Articolo::m_prezzo>("prezzo", "FLOAT", "pre"),
        colonna<&Articolo::m_immagine>("immagine", "VARCHAR(255)", XML_IMMAGINE),
        colonna<&Articolo::getOrdinamento, &Articolo::setOrdinamento>("ordinamento", "SMALLINT", "ord"),
        colonnaIntatta("nota", "VARCHAR(255)"),
        colonna<&Articolo::m_variante2>("variante2", "VARCHAR(2000)", "va2"),
        colonna<&Articolo::m_scontomax>("scontomax", "FLOAT"),
        colonna<&Articolo::m_barcode>("barcode", "VARCHAR(50)", XML_BARCODE),
        colonna<&Articolo::m_step>("step", "FLOAT", "ste"),
        colonna<&Articolo::getUnitadimisura, &Articolo::setUnitadimisura>("unitadimisura", "VARCHAR(5)", "um"),
        colonna<&Articolo::m_aliquotaiva>("aliquotaiva", "FLOAT", "iva"),
        colonna<&Articolo::getDisponibilita, &Articolo::setDisponibilita>("disponibilita", "FLOAT"),
        colonna<&Articolo::m_url>("url", "VARCHAR(2000)", "url"),
        colonna<&Articolo::m_offerta>("offerta", "SMALLINT", "off"),
        colonna<&Articolo::m_nota>("nota2", "VARCHAR(2000)", "det"),
        colonna<&Articolo::m_peso>("peso", "FLOAT", "pes"),
        colonna<&Articolo::m_numerico1>("numerico1", "FLOAT", "nu1"),
        colonna<&Articolo::m_numerico2>("numerico2", "FLOAT", "nu2"),
        colonna<&Articolo::m_campo1>("campo1", "VARCHAR(255)", "ca1"),
        colonna<&Articolo::m_campo2>("campo2", "VARCHAR(255)", "ca2"),
        colonna<&Articolo::m_campo3>("campo3", "VARCHAR(255)", "ca3"),
        // Only 0 is visible, as the catalogue's queries have it.
        {"nascosto", "SMALLINT",
         [](Istruzione &istruzione, int posizione, const DBObject &articolo) {
             istruzione.lega(posizione, static_cast<const Articolo &>(articolo).m_nascosto);
         },
         [](DBObject &articolo, const Riga &riga, int colonna) {
             static_cast<Articolo &>(articolo).m_nascosto = riga.isNullo(colonna) || riga.getNumero(colonna) != 0;
         }},
        colonna<&Articolo::m_gruppo>("gruppo", "VARCHAR(50)", "gru"),
        colonna<&Articolo::m_correlato>("correlato", "VARCHAR(50)", "cor"),
        colonna<&Articolo::m_variante3>("variante3", "VARCHAR(2000)", "va3"),
        colonna<&Articolo::m_variante4>("variante4", "VARCHAR(2000)", "va4"),
        colonna<&Articolo::m_variante5>("variante5", "VARCHAR(2000)", "va5"),
        colonna<&Articolo::m_variante6>("variante6", "VARCHAR(2000)", "va6"),
        colonna<&Articolo::m_steps>("steps", "VARCHAR(50)", "sts"),
        colonna<&Articolo::m_codiceiva>("codiceiva", "VARCHAR(20)", XML_CODICE_IVA),
    };
    static const Tabella tabella{"articoli", colonne};
    return tabella;
}

Articolo::Articolo()
    : m_unitadimisura(PreferenzeStatiche::unitaMisuraDefault), m_aliquotaiva(PreferenzeStatiche::aliquotaIvaDefault)
{ }

std::shared_ptr<Articolo> Articolo::getArticoloCodice(const QString &codice)
{
    if (codice.isEmpty())
        return nullptr;
    return ResolverGenerico::getInstance()
        .getLista<Articolo>(u"SELECT * FROM articoli WHERE codice = ? LIMIT 1"_s, {codice})
        .value(0);
}

ListaDi<Articolo> Articolo::getArticoliImmagine(const QString &idArticolo, const QString &codice,
                                                const QString &immagine)
{
    const auto leggi = [](const QString &campo, const QString &valore) {
        return ResolverGenerico::getInstance().getLista<Articolo>(
            "SELECT * FROM articoli WHERE "_L1 + campo + " = ?"_L1, {valore});
    };
    if (PreferenzeStatiche::isRaggruppaImmagini)
        return immagine.isEmpty() ? leggi(u"id"_s, idArticolo) : leggi(u"immagine"_s, immagine);
    return PreferenzeStatiche::isCalcolaOrdinatiPerID || codice.isEmpty() ? leggi(u"id"_s, idArticolo)
                                                                          : leggi(u"codice"_s, codice);
}

QString Articolo::getCodiceDaId(const QString &id)
{
    return DatiArticolo::getCodiceDaIdCache(id);
}

ListaDi<Variante> Articolo::getVarianti() const
{
    return ResolverGenerico::getInstance().getLista<Variante>(u"SELECT * FROM varianti WHERE articolo = ?"_s,
                                                              {getId()});
}

SottolistaDi<Variante> Articolo::getRawVarianti() const
{
    if (m_variantiSalvate)
        return m_variantiSalvate;
    if (m_sottolisteAttese & VARIANTI)
        return m_varianti;
    return PreferenzeStatiche::isVariantiTabella ? SottolistaDi<Variante>(getVarianti()) : std::nullopt;
}

Articolo::Immagini Articolo::getImmagini() const
{
    Immagini immagini{m_immagine, {}};
    for (const std::shared_ptr<ImmagineAggiuntiva> &altra : getImmaginiAggiuntive())
        immagini.altre.append(altra->getImmagine());
    for (const std::shared_ptr<Variante> &variante : getRawVarianti().value_or(ListaDi<Variante>()))
        immagini.altre.append(variante->getImmagine());
    return immagini;
}

template<class T>
void Articolo::salvaAttesa(Sottolista quale, const SottolistaDi<T> &lista)
{
    ResolverGenerico::getInstance().salvaSottolista(*this, getAttesa(quale, lista));
    m_sottolisteAttese &= ~quale;
}

void Articolo::salvaSottoliste()
{
    salvaAttesa(CATEGORIE, m_nascosto ? ListaDi<Categoria>() : m_categorie);
    salvaAttesa(IMMAGINI, m_immagini);
    salvaAttesa(LISTINI, m_listini);
    if (!(m_sottolisteAttese & VARIANTI)
        || !(PreferenzeStatiche::isVariantiTabella || PreferenzeStatiche::isBarcodeMultipli))
        return;
    salvaAttesa(VARIANTI, m_varianti);
    m_variantiSalvate = m_varianti;
}

void Articolo::eliminaSottoliste()
{
    for (const Tabella *tabella :
         {&Categoria::tabella(), &Listino::tabella(), &ImmagineAggiuntiva::tabella(), &Variante::tabella()}) {
        ResolverGenerico::getInstance().getConnection().esegui(
            "DELETE FROM "_L1 + tabella->nome() + " WHERE articolo = ?"_L1, {getId()});
    }
}

void Articolo::nascondi()
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    try {
        Transazioni::Punto punto(resolver.getTransazioni());
        eliminaSottoliste();
        punto.conferma();
    } catch (const std::exception &errore) {
        GestoreEccezioni::gestisciEccezioneNascosta(errore);
    }
    resolver.eseguiQueryUpdate(u"UPDATE articoli SET nascosto = 1 WHERE id = ?"_s, {getId()});
}

double Articolo::getPrezzoListino(const QString &codiceListino) const
{
    const std::shared_ptr<Listino> listino = Listino::getListino(this, codiceListino);
    return listino ? listino->getPrezzo() : 0;
}

double Articolo::getOrdinati() const
{
    double ordinati = 0;
    for (const std::shared_ptr<RigaOrdine> &riga : Ordini::getRigheAttuali()) {
        if (riga->getCodiceArticolo() == getCodice())
            ordinati += riga->getQuantita() + riga->getQuantitaOmaggio();
    }
    return ordinati;
}

QString Articolo::getDescrizioneOrdinati(double quantita)
{
    return getDescrizioneOrdinatiInt(quantita, getStep(), m_unitadimisura, PreferenzeStatiche::descrizioneConfezione);
}

QString Articolo::getDescrizioneOrdinatiInt(double quantita, double step, const QString &unita,
                                            const QString &confezione)
{
    if (quantita == 0)
        return u"0"_s;
    const QString pezzi = HelperNumber::getTestoCalcolato(quantita) + u' ' + unita;
    if (step == 0 || step == 1)
        return pezzi;
    return pezzi + " = "_L1 + HelperNumber::getTestoCalcolato(quantita / step) + u' ' + confezione;
}

void Articolo::setDescrizione(const QString &descrizione)
{
    m_descrizione = descrizione.isNull() ? u""_s : descrizione.left(PreferenzeStatiche::lunghezzaDescrizioneArticolo);
}

void Articolo::setOrdinamento(double ordinamento)
{
    m_ordinamento = uint(HelperNumber::getIntRigoroso(ordinamento));
}

double Articolo::getScontoMax() const
{
    return PreferenzeStatiche::isIgnoraScontomax ? 100 : m_scontomax;
}

double Articolo::getStep()
{
    if (PreferenzeStatiche::articoliStepNumerico == 1)
        return positivoOUno(m_numerico1);
    if (PreferenzeStatiche::articoliStepNumerico == 2)
        return positivoOUno(m_numerico2);
    return m_step = positivoOUno(m_step);
}

void Articolo::setUnitadimisura(const QString &unita)
{
    m_unitadimisura = unita.isNull() ? u""_s : unita.left(PreferenzeStatiche::lunghezzaUnitaMisura);
}

void Articolo::setDisponibilita(double disponibilita)
{
    m_disponibilita = disponibilita < 0 && disponibilita != -1 ? 0 : disponibilita;
}
