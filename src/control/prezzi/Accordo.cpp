#include "control/prezzi/Accordo.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "control/prezzi/GestoreCanvass.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/ordini/RigaOrdine.h"

#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

namespace {
constexpr auto TIPO = "tipo"_L1, GENERE = "genere"_L1;
/// By place in the enumeration; what stands in stored orders never changes.
constexpr QLatin1StringView TIPI[] = {""_L1,       "prezzo"_L1,      "netto"_L1,    "vuoto"_L1,
                                      "sconto"_L1, "scontounico"_L1, "quantita"_L1, "acquisto"_L1};

constexpr std::pair<QLatin1StringView, double Accordo::*> NUMERI[] = {
    {"prezzo"_L1, &Accordo::prezzo},     {"minimo"_L1, &Accordo::minimo}, {"prezzolistino"_L1, &Accordo::prezzoListino},
    {"quantita"_L1, &Accordo::quantita}, {"pezzi"_L1, &Accordo::pezzi},   {"regole"_L1, &Accordo::daSole},
    {"digitato"_L1, &Accordo::digitato}, {"prima"_L1, &Accordo::prima},   {"scaglione"_L1, &Accordo::scaglione},
};
constexpr std::pair<QLatin1StringView, QString Accordo::*> TESTI[] = {
    {"sconti"_L1, &Accordo::sconti},
    {"listino"_L1, &Accordo::listino},
    {"risultato"_L1, &Accordo::risultato},
};
constexpr std::pair<QLatin1StringView, bool Accordo::*> SEGNI[] = {
    {"massimo"_L1, &Accordo::isAlMassimo}, {"offerto"_L1, &Accordo::isOfferto}, {"dasolo"_L1, &Accordo::isDaSolo},
    {"unita"_L1, &Accordo::isDiUna},       {"proprio"_L1, &Accordo::isProprio},
};

Accordo leggi(const QString &testo)
{
    const QJsonObject dati = QJsonDocument::fromJson(testo.toUtf8()).object();
    Accordo accordo;
    const auto tipo = std::ranges::find(TIPI, dati[TIPO].toString());
    if (tipo != std::end(TIPI))
        accordo.tipo = Accordo::Tipo(tipo - std::begin(TIPI));
    accordo.genere = dati[GENERE].toString(accordo.genere);
    for (const auto &[nome, campo] : NUMERI)
        accordo.*campo = dati[nome].toDouble();
    for (const auto &[nome, campo] : TESTI)
        accordo.*campo = dati[nome].toString();
    for (const auto &[nome, campo] : SEGNI)
        accordo.*campo = dati[nome].toBool();
    return accordo;
}

/// By the discounts that a line has.
Accordo deduci(const RigaOrdine &riga)
{
    using Tipo = Accordo::Tipo;
    const QString sconti = HelperSconto::setSconto(riga.getSconti(), {}, HelperSconto::SCONTO_GESTORE_RIGHE);
    const QStringList termini = HelperSconto::getScontiNormalizzati(sconti, false); // with a letter each
    const QString tipi = HelperSconto::getTipiSconti(sconti);
    const bool isSolo = tipi.size() == 1;
    const double prezzo = GestoreCanvass::getPrezzoOriginario(riga);
    Accordo accordo;
    if (tipi.contains(HelperSconto::SCONTO_NETTO)) {
        accordo.tipo = isSolo ? Tipo::PrezzoNetto : Tipo::Acquisto;
        accordo.prezzo = prezzo;
        accordo.sconti = isSolo ? QString() : HelperSconto::parse(sconti);
    } else if (tipi.contains(HelperSconto::SCONTO_MASSIMO) || tipi.contains(HelperSconto::SCONTO_MANUALE)) {
        accordo.tipo = isSolo ? Tipo::Prezzo : Tipo::Sconto;
        accordo.isAlMassimo = tipi.contains(HelperSconto::SCONTO_MASSIMO);
        accordo.prezzo = isSolo ? HelperSconto::getPrezzoScontato(prezzo, sconti) : 0;
        accordo.sconti = isSolo ? QString() : HelperSconto::getScontiSpecifici(termini.join(u'+'), accordo.getGenere());
    }
    return accordo;
}
} // namespace

QString Accordo::getGenere() const
{
    return isAlMassimo ? HelperSconto::SCONTO_MASSIMO.toString() : genere;
}

bool Accordo::isCedevole() const
{
    return tipo == Tipo::Prezzo || tipo == Tipo::Sconto || tipo == Tipo::PrezzoQuantita
           || (tipo == Tipo::ScontoUnico && HelperSconto::getSconto(sconti) != 0);
}

bool Accordo::isDigitato() const
{
    return (tipo == Tipo::Prezzo || tipo == Tipo::PrezzoNetto || tipo == Tipo::Sconto) && !isOfferto && !isProprio;
}

bool Accordo::isLoStesso(const Accordo &altro) const
{
    const auto dato = [](const Accordo &a) {
        return std::tie(a.tipo, a.prezzo, a.sconti, a.genere, a.isAlMassimo, a.isProprio, a.minimo, a.listino);
    };
    return dato(*this) == dato(altro);
}

QString Accordo::getTesto() const
{
    QJsonObject dati;
    if (tipo != Tipo::Niente) {
        dati[TIPO] = TIPI[int(tipo)];
        dati[GENERE] = genere;
    }
    for (const auto &[nome, campo] : NUMERI) {
        if (this->*campo != 0)
            dati[nome] = this->*campo;
    }
    for (const auto &[nome, campo] : TESTI) {
        if (!(this->*campo).isEmpty())
            dati[nome] = this->*campo;
    }
    for (const auto &[nome, campo] : SEGNI) {
        if (this->*campo)
            dati[nome] = true;
    }
    return QString::fromUtf8(QJsonDocument(dati).toJson(QJsonDocument::Compact));
}

Accordo Accordo::di(const RigaOrdine &riga, const QString &listinoOrdine)
{
    Accordo accordo = riga.getAccordo().isEmpty() ? deduci(riga) : leggi(riga.getAccordo());
    if (riga.getAccordo().isEmpty() && PreferenzeStatiche::isListiniAbilitati && !PreferenzeStatiche::isListiniBloccati
        && riga.getListino() != listinoOrdine)
        accordo.listino = riga.getListino();
    if (accordo.prezzoListino == 0)
        accordo.prezzoListino = GestoreCanvass::getPrezzoOriginario(riga);
    return accordo;
}
