#pragma once

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "views/modulo/VoceModulo.h"

/// The rows of which the tables of the settings screens are made: a name, a caption, the setting, when it is shown.
namespace vociimpostazioni {
using D = Definizioni;
using T = MCatalogo;
using PS = PreferenzeStatiche;
using Presenza = bool (*)();
using Scrittura = ImpostazioneCampo::Scrittura;

/// A switch's default.
constexpr Chiave acceso(bool isAcceso = true)
{
    return isAcceso ? Chiave(u"1") : Chiave(u"0");
}

/// For a switch that only tells how the application always works. It stores nothing.
constexpr ImpostazioneCampo SEMPRE_ACCESO{.mostrata = [] { return acceso().toString(); }};

/// Shows what the application goes by at the moment, which may not be what is stored.
template<auto &variabile>
QString inUso()
{
    return valorecampo::getTesto(variabile);
}

/// Shows the setting as a whole number.
template<const auto &chiave, uint predefinito>
QString intero()
{
    return QString::number(Preferenze::getPreferenzaUInt(chiave, predefinito));
}

constexpr VoceModulo campo(Chiave nome, Chiave etichetta, ImpostazioneCampo impostazione,
                           const GenereCampo &genere = GenereCampo::TESTO, Presenza isPresente = nullptr)
{
    return {
        .nome = nome, .etichetta = etichetta, .genere = genere, .isPresente = isPresente, .impostazione = impostazione};
}

constexpr VoceModulo interruttore(Chiave nome, Chiave etichetta, ImpostazioneCampo impostazione,
                                  Presenza isPresente = nullptr)
{
    return campo(nome, etichetta, impostazione, GenereCampo::INTERRUTTORE, isPresente);
}

constexpr VoceModulo contatore(Chiave nome, Chiave etichetta, ImpostazioneCampo impostazione, LimitiCampo limiti,
                               Presenza isPresente = nullptr)
{
    VoceModulo voce = campo(nome, etichetta, impostazione, GenereCampo::CONTATORE, isPresente);
    voce.limiti = limiti;
    return voce;
}

constexpr VoceModulo scelta(Chiave nome, Chiave etichetta, ImpostazioneCampo impostazione,
                            QList<OpzioneCampo> (*opzioni)(), Presenza isPresente = nullptr)
{
    VoceModulo voce = campo(nome, etichetta, impostazione, GenereCampo::TESTO, isPresente);
    voce.opzioni = opzioni;
    return voce;
}

constexpr VoceModulo azione(Chiave nome, Chiave etichetta, Presenza isPresente = nullptr)
{
    return campo(nome, etichetta, {}, GenereCampo::AZIONE, isPresente);
}

/// The row opens a group of this title.
constexpr VoceModulo gruppo(Chiave titolo, VoceModulo voce)
{
    voce.gruppo = titolo;
    return voce;
}

/// The row has this sentence below it.
constexpr VoceModulo spiegata(Chiave spiegazione, VoceModulo voce)
{
    voce.spiegazione = spiegazione;
    return voce;
}

/// Options that read as they are stored.
inline QList<OpzioneCampo> opzioniDa(const QStringList &valori)
{
    QList<OpzioneCampo> opzioni;
    for (const QString &valore : valori)
        opzioni.append({valore, valore});
    return opzioni;
}

// What the settings of both catalogues have
constexpr VoceModulo DETTAGLI = interruttore(u"dettagli", T::IMPOSTAZIONI_GENERALI_DETTAGLIO_SCHEDA,
                                             {D::DETTAGLI_SCHEDA, acceso(D::DETTAGLI_SCHEDA_DEFAULT)});
constexpr Chiave IMMAGINE_INTERA = u"showAll";
constexpr Chiave IMMAGINE_RITAGLIATA = u"noBorder";

inline QString getScala(const QString &salvata)
{
    return salvata == IMMAGINE_INTERA ? IMMAGINE_INTERA : IMMAGINE_RITAGLIATA;
}

inline QList<OpzioneCampo> getScale()
{
    return {{IMMAGINE_INTERA, M::m(T::IMPOSTAZIONI_GENERALI_SCALE_LETTERBOX)},
            {IMMAGINE_RITAGLIATA, M::m(T::IMPOSTAZIONI_GENERALI_SCALE_ZOOM)}};
}
} // namespace vociimpostazioni
