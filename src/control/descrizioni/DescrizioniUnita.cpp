#include "control/descrizioni/DescrizioniUnita.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaCondizioni.h"
#include "control/aggiunta/AggiuntaPrezzi.h"
#include "control/aggiunta/AggiuntaQuantita.h"
#include "control/aggiunta/AggiuntaRegole.h"
#include "control/descrizioni/TabellaTag.h"
#include "control/descrizioni/ValoriTag.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/prezzi/GestoreRicarico.h"
#include "control/prezzi/HelperSconto.h"
#include "control/prezzi/PrezziEffettivi.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/articoli/Multiplo.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
/// The names of an article's variants, from the field that the settings name by its getter.
template<class T>
QStringList getNomiDaCampo(const T *articolo)
{
    using Lettore = QString (*)(const T &);
    static const QHash<QString, Lettore> CAMPI{
        {u"getCampo1"_s, [](const T &a) -> QString { return a.getCampo1(); }},
        {u"getCampo2"_s, [](const T &a) -> QString { return a.getCampo2(); }},
        {u"getCampo3"_s, [](const T &a) -> QString { return a.getCampo3(); }},
        {u"getNota"_s, [](const T &a) -> QString { return a.getNota(); }},
        {u"getGruppo"_s, [](const T &a) -> QString { return a.getGruppo(); }},
        {u"getCategoria"_s, [](const T &a) -> QString { return a.getCategoria(); }},
        {u"getDescrizione"_s, [](const T &a) -> QString { return a.getDescrizione(); }},
        {u"getBarcode"_s, [](const T &a) -> QString { return a.getBarcode(); }},
        {u"getUnitadimisura"_s, [](const T &a) -> QString { return a.getUnitadimisura(); }},
    };
    const Lettore leggi = CAMPI.value(Preferenze::getPreferenzaString(Definizioni::VARIANTI_CAMPO_NOMI));
    const QString nomi = leggi && articolo ? leggi(*articolo) : QString();
    return nomi.isEmpty() ? QStringList() : nomi.split(u',');
}

QString getNomeVariante(qsizetype livello)
{
    return Preferenze::getPreferenzaString("Variante"_L1 + QString::number(livello));
}

/// For a unit or an order line, after the given beginning.
template<class T>
QString descriviVarianti(QString testo, const T &oggetto, const QString &separatore, int numero)
{
    const std::array<QString, 6> valori = oggetto.getVarianti();
    std::optional<QStringList> nomi; // most articles have no variants, and needn't be read for their names
    for (int i = 0; i < std::clamp(numero, 1, int(valori.size())); ++i) {
        if (valori[i].isEmpty())
            continue;
        if (!nomi)
            nomi = getNomiDaCampo(oggetto.getArticolo().get());
        const QString nome = i < nomi->size() ? nomi->at(i) : getNomeVariante(i + 1);
        if (!testo.isEmpty())
            testo += separatore;
        if (!nome.isEmpty() && !M::isTestoDi(MCatalogo::OMAGGIO_VARIANTE, valori[i]))
            testo += nome + u' ';
        testo += valori[i];
    }
    return testo;
}

/// The values of the tags of a unit.
struct TagUnita
{
    using U = ArticoloOrdinabile;

    static QString seguito(const QString &testo) { return testo.isEmpty() ? u""_s : testo + u' '; }
    static QString misura(const U &unita)
    {
        return unita.getArticolo() ? unita.getArticolo()->getUnitadimisura() : u""_s;
    }
    static double stepArticolo(const U &unita) { return unita.getArticolo() ? unita.getArticolo()->getStep() : 1; }

    template<int Indice>
    static QString variante(const U &unita)
    {
        return unita.getVarianti()[Indice];
    }
    template<int Indice>
    static QString varianteSeguita(const U &unita, const Tag &tag)
    {
        const QString &valore = unita.getVarianti()[Indice];
        return valore.isEmpty() ? u""_s : tag.filtra(valore + u' ');
    }

    /// "" where stock is not managed.
    static QString disponibile(const U &unita, double pezziPerConfezione = 1)
    {
        const double quantita = unita.getDisponibilita();
        const double massima = PreferenzeStatiche::disponibilitaMostrataMassima;
        if (quantita == -1)
            return u""_s;
        return HelperNumber::rappresentaQuantita(std::min(quantita, massima) / pezziPerConfezione)
               + (quantita > massima ? "+"_L1 : ""_L1);
    }
    static QString disponibileDopoBarra(const U &unita)
    {
        const QString testo = disponibile(unita);
        return testo.isEmpty() ? testo : u'/' + testo;
    }
    static QString disponibileInConfezioni(const U &unita, const Tag &tag)
    {
        const QString testo = disponibile(unita, stepArticolo(unita));
        return testo.isEmpty() ? tag.filtra(testo) : testo;
    }

    static QString confezione(const U &unita)
    {
        if (!unita.getArticolo())
            return u""_s;
        const double step = unita.getStepValido();
        QString nome = unita.getStepDescrizione();
        if (nome.isEmpty())
            nome = step == 1 ? misura(unita) : M::m(MCatalogo::CONFEZIONE_SIGLA);
        if (nome == misura(unita))
            return u""_s;
        return u"(%1 %2 = 1 %3)"_s.arg(HelperNumber::rappresentaQuantitaEsatta(step), misura(unita), nome);
    }
    static QString nomeConfezione(const U &unita, const Tag &)
    {
        const bool isNome = unita.getArticolo() && !unita.getStepDescrizione().isEmpty();
        return Tag::lasciaIntero(isNome ? unita.getStepDescrizione() : misura(unita));
    }
    static QString quantitaInConfezioni(const U &unita)
    {
        if (!unita.getArticolo())
            return u"err articolo"_s;
        const double quantita = unita.getQuantitaAggiunta(), step = unita.getStepValido();
        if (step == 0)
            return u"err step"_s;
        if (unita.getTaglio() > 0)
            return HelperNumber::rappresentaQuantita(Multiplo::getConfezioni(quantita, unita.getTaglio(), step));
        if (step == 1 || step == stepArticolo(unita))
            return HelperNumber::rappresentaQuantita(quantita / step);
        return HelperNumber::rappresenta(quantita / step, int(HelperNumber::getTesto(step).size()));
    }

    static QString prezzo(const U &unita, double netto)
    {
        return HelperNumber::rappresentaIntermedio(DescrizioniUnita::prezzo(netto, nullptr, &unita));
    }
    using Termini = CalcoloPrezzo::Termini;
    /// What its line is charged, also while it is being ordered.
    static Termini termini(const U &unita)
    {
        if (const std::optional<Termini> suoi = AggiuntaRegole::getTermini(unita))
            return *suoi;
        const std::shared_ptr<RigaOrdine> riga = PrezziEffettivi::getRigaEffettiva(nullptr, &unita);
        return riga ? Termini{riga->getPrezzo(), riga->getSconti()} : Termini{unita.getPrezzoApplicabile()};
    }
    static QString prezzoScontato(const U &unita)
    {
        return prezzo(unita, HelperNumber::arrotondaIntermedio(termini(unita).getUnitario()));
    }
    static QString prezzoIntero(const U &unita) { return prezzo(unita, termini(unita).prezzo); }
    static QString prezzoPezzo(const U &unita)
    {
        return PreferenzeStatiche::isNascondiPrezzo ? u""_s : prezzoIntero(unita);
    }
    static QString prezzoConfezione(const U &unita)
    {
        const double pezzi = unita.getStepForzato() == 0 ? 1 : unita.getStepForzato();
        return PreferenzeStatiche::isNascondiPrezzo ? u""_s : prezzo(unita, termini(unita).prezzo * pezzi);
    }
    static QString prezzoRiferimento(const U &unita, const Tag &)
    {
        if (PreferenzeStatiche::isNascondiPrezzo)
            return u""_s;
        const double proprio = HelperDisponibilita::getPrezzoListino(unita.getCodiceForzato());
        return prezzo(unita, proprio != 0 ? proprio : HelperDisponibilita::getPrezzoListino(unita.getCodice()));
    }
    /// Of the unit alone: that which makes it free, or that of its own quantity.
    static double sconto(const U &unita)
    {
        using P = PreferenzeStatiche;
        const bool isPerQuantita = P::isListiniQuantitaVariante && !P::isListiniQuantitaNetto;
        return unita.getScontoForzato() != 0 || !isPerQuantita
                   ? unita.getScontoForzato()
                   : HelperSconto::getScontoSpecifico(termini(unita).sconti, HelperSconto::SCONTO_QUANTITA);
    }
    static QString scontoConMeno(const U &unita, const Tag &tag)
    {
        const double sconto = TagUnita::sconto(unita);
        return sconto == 0 ? u""_s : tag.filtra(u'-' + HelperNumber::rappresentaSconto(sconto));
    }
    template<double (*Lettore)()>
    static QString provvigione(const U &)
    {
        return HelperNumber::rappresentaIntermedio(Lettore());
    }

    static const TabellaTag<U> &tabella()
    {
        using namespace ValoriTag;
        static const TabellaTag<U> tabella{
            // What it is
            {u"barc", &valore<&U::getBarcode>},
            {u"codf", [](const U &unita) { return seguito(unita.getCodiceForzato()); }},
            {u"vars", [](const U &unita,
                         const Tag &) { return Tag::lasciaIntero(DescrizioniUnita::getDescrizioneVarianti(unita)); }},
            {u"varr",
             [](const U &unita, const Tag &) {
                 return Tag::lasciaIntero(DescrizioniUnita::getDescrizioneVarianti(unita, u"\n"_s));
             }},
            {u"var1", &variante<0>},
            {u"var2", &variante<1>},
            {u"var3", &variante<2>},
            {u"var4", &variante<3>},
            {u"var5", &variante<4>},
            {u"var6", &variante<5>},
            {u"va1s", &varianteSeguita<0>},
            {u"va2s", &varianteSeguita<1>},
            {u"va3s", &varianteSeguita<2>},
            {u"va4s", &varianteSeguita<3>},
            {u"va5s", &varianteSeguita<4>},
            {u"va6s", &varianteSeguita<5>},

            // Quantities, packs and stock
            {u"qtyo", &valore<&U::getQuantitaAggiunta, QUANTITA>},
            {u"omag", &valore<&U::getQuantitaOmaggio, QUANTITA>},
            {u"qtyu", &quantitaInConfezioni},
            {u"conf", &confezione},
            {u"unis", &nomeConfezione},
            {u"unit", &misura},
            {u"avai", [](const U &unita) { return disponibile(unita); }},
            {u"avas", &disponibileDopoBarra},
            {u"avau", &disponibileInConfezioni},

            // Prices
            {u"pref", &prezzoScontato},
            {u"prel", &prezzoIntero},
            {u"prir", &prezzoPezzo},
            {u"prii", &prezzoPezzo},
            {u"priu", &prezzoConfezione},
            {u"prui", &prezzoConfezione},
            {u"prle", &prezzoRiferimento},
            {u"prli", &prezzoRiferimento},
            {u"scom", &scontoConMeno},
            {u"scon", &valore<&TagUnita::sconto, SCONTO>},
            {u"prov", &provvigione<&AggiuntaPrezzi::getProvvigioneCorrente>},
            {u"prop", &provvigione<&AggiuntaPrezzi::getProvvigionePercentualeCorrente>},
        };
        return tabella;
    }
};

/// Where the user goes on from what he reads: a quantity is the part that the row or the cell has of its unit's,
/// counted in so many pieces.
QString rendiQuantita(const QString &modello, const ArticoloOrdinabile &unita, double pezzi, bool isConOmaggi = false)
{
    const RegoleQuantita::Quantita parte = AggiuntaQuantita::getParte(unita);
    const auto conta = &HelperNumber::rappresentaQuantitaEsatta;
    const QString omaggio = conta(parte.omaggio / pezzi);
    const double confezione = PreferenzeStatiche::isVariantiGruppo ? pezzi : unita.getStepValido();
    const QString inPiu = isConOmaggi && parte.omaggio != 0 && !modello.contains("[omag"_L1) ? u'+' + omaggio : u""_s;
    return ModelloDescrizione::rendi(modello, [&](const Tag &tag) {
        const QStringView nome = tag.getNome();
        return nome == u"qtyo"   ? tag.filtra(conta(parte.pagata / pezzi)) + inPiu
               : nome == u"qtyu" ? tag.filtra(conta(parte.pagata / confezione))
               : nome == u"omag" ? tag.filtra(omaggio)
                                 : TagUnita::tabella().getValore(unita, tag);
    });
}
} // namespace

QString DescrizioniUnita::interpretaQuantitaAO(const ArticoloOrdinabile &unita)
{
    return rendiQuantita(PreferenzeStatiche::descrizioneQuantitaAO, unita, AggiuntaQuantita::getPezziConfezione(unita));
}

QString DescrizioniUnita::interpretaOmaggioAO(const ArticoloOrdinabile &unita)
{
    return rendiQuantita(PreferenzeStatiche::descrizioneOmaggioAO, unita, AggiuntaQuantita::getPezziConfezione(unita));
}

QString DescrizioniUnita::interpretaLabelAO(const ArticoloOrdinabile &unita)
{
    QString modello = PreferenzeStatiche::descrizioneLabelAO;
    if (TagUnita::misura(unita).isEmpty())
        modello.remove("/[unit]"_L1); // or its price would end with the slash
    return TagUnita::tabella().rendi(modello, unita);
}

QString DescrizioniUnita::interpretaLabelOmaggiAO(const ArticoloOrdinabile &unita)
{
    return TagUnita::tabella().rendi(PreferenzeStatiche::descrizioneLabelOmaggiAO, unita);
}

QString DescrizioniUnita::interpretaOrdinatoTaglieColori(const ArticoloOrdinabile &unita)
{
    return rendiQuantita(PreferenzeStatiche::descrizioneOrdinatoTaglieColori, unita,
                         AggiuntaQuantita::getPezziCella(unita), true);
}

QString DescrizioniUnita::interpretaArticoliOrdinabili(const QString &modello, const ListaDi<ArticoloOrdinabile> &unita)
{
    return ModelloDescrizione::rendi(modello, [&](const Tag &tag) {
        if (unita.isEmpty())
            return u""_s;
        return tag.getNome() == u"cods" ? Tag::lasciaIntero(ArticoloOrdinabile::getCodiciString(unita))
                                        : TagUnita::tabella().getValore(*unita.first(), tag);
    });
}

bool DescrizioniUnita::isQuantitaAOInConfezioni()
{
    const bool isNumero = PreferenzeStatiche::descrizioneQuantitaAO == Definizioni::DESCRIZIONE_QUANTITAAO_DEFAULT;
    return !PreferenzeStatiche::isVariantiGruppo && (isQuantitaAOConfezione() || isNumero);
}

bool DescrizioniUnita::isQuantitaAOConfezione()
{
    const QString &modello = PreferenzeStatiche::descrizioneQuantitaAO;
    return modello.contains("[qtyu]"_L1) && !modello.contains("[qtyo]"_L1);
}

QString DescrizioniUnita::getDescrizioneVarianti(const ArticoloOrdinabile &unita, const QString &separatore, int numero)
{
    return descriviVarianti(TagUnita::seguito(unita.getLabelAggiuntivaVarianti()), unita, separatore, numero);
}

QString DescrizioniUnita::getDescrizioneVarianti(const RigaOrdine &riga, const QString &separatore, int numero)
{
    return descriviVarianti(u""_s, riga, separatore, numero);
}

QString DescrizioniUnita::getDescrizioneVarianteDefault(const ImageDescriptor *articolo, int livello)
{
    QString nome = getNomiDaCampo(articolo).value(livello - 1);
    if (nome.isEmpty())
        nome = getNomeVariante(livello);
    return nome.isEmpty() ? M::m(MCatalogo::VARIANTE_SELEZIONA) : u'<' + nome + u'>';
}

double DescrizioniUnita::prezzo(double netto, const ImageDescriptor *articolo, const ArticoloOrdinabile *unita,
                                double aliquota)
{
    double mostrato = netto;
    if (PreferenzeStatiche::isPrezziIvati) {
        const double iva = articolo ? AggiuntaCondizioni::getAliquotaOppure(articolo->getAliquota())
                           : unita  ? AggiuntaCondizioni::getAliquotaIva(*unita)
                                    : aliquota;
        mostrato += netto * iva / 100;
    }
    const std::shared_ptr<GestoreRicarico> ricarico = GestoreRicarico::getInstance();
    return ricarico ? ricarico->getPrezzoRicaricato(mostrato) : mostrato;
}
