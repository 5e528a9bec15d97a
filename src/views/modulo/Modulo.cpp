#include "views/modulo/Modulo.h"

#include "common/NumeroDigitato.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/Preferenze.h"

#include <QGuiApplication>
#include <QInputMethod>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace {
QString getSalvata(const CampoModulo &campo)
{
    const ImpostazioneCampo &voce = campo.getVoce().impostazione;
    return voce.isGlobale ? Preferenze::getPreferenzaGlobale(voce.chiave)
                          : Preferenze::getPreferenzaString(voce.chiave);
}

QString leggiImpostazione(const CampoModulo &campo)
{
    const ImpostazioneCampo &voce = campo.getVoce().impostazione;
    const QString salvato = getSalvata(campo);
    const QString valore = salvato.isEmpty() ? voce.predefinito.toString() : salvato;
    if (&campo.getVoce().genere != &GenereCampo::INTERRUTTORE)
        return valore;
    // A switch of the device that is on by default takes a "0" to go off.
    const bool isAcceso = voce.isGlobale && voce.predefinito == u"1"_s ? valore != u"0" : valore == u"1";
    return valorecampo::getTesto(isAcceso != voce.isInversa);
}

void scriviImpostazione(const CampoModulo &campo)
{
    const ImpostazioneCampo &voce = campo.getVoce().impostazione;
    if (voce.chiave.isEmpty())
        return;
    const bool isInterruttore = &campo.getVoce().genere == &GenereCampo::INTERRUTTORE;
    const QString valore =
        isInterruttore ? valorecampo::getTesto(campo.isAcceso() != voce.isInversa) : campo.getValore();
    if (voce.isGlobale)
        Preferenze::setPreferenzaGlobale(voce.chiave, valore);
    else
        Preferenze::setPreferenzaString(voce.chiave, valore);
}
} // namespace

Modulo::Modulo(std::span<const VoceModulo> voci)
{
    for (const VoceModulo &voce : voci) {
        auto *campo = new CampoModulo(voce);
        campo->setParent(this);
        m_capigruppo.insert(campo, voce.gruppo || m_campi.isEmpty() ? &voce : m_capigruppo.value(m_campi.last()));
        m_campi.append(campo);
        if (voce.impostazione.scrittura == ImpostazioneCampo::Scrittura::Subito)
            connect(campo, &CampoModulo::modificato, this, [campo] { scriviImpostazione(*campo); });
        connect(campo, &CampoModulo::modificato, this, [this, campo] { Q_EMIT modificato(campo); });
        connect(campo, &CampoModulo::azionato, this, [this, campo] { Q_EMIT azionato(campo); });
        connect(campo, &CampoModulo::lasciato, this, [this] {
            QGuiApplication::inputMethod()->hide();
            Q_EMIT finito();
        });
    }
    for (const VoceModulo &voce : voci) {
        if (const int posizione = voce.posizione.getNumero())
            riposiziona(&getCampo(voce.nome), posizione);
    }
}

CampoModulo &Modulo::getCampo(QStringView nome) const
{
    return **std::ranges::find_if(m_campi, [nome](const CampoModulo *campo) { return campo->getVoce().nome == nome; });
}

QList<QObject *> Modulo::getCampi() const
{
    QList<QObject *> presenti;
    std::ranges::copy_if(m_campi, std::back_inserter(presenti), &CampoModulo::isPresente);
    return presenti;
}

QVariantList Modulo::getGruppi() const
{
    QVariantList gruppi;
    QVariantList campi;
    for (qsizetype i = 0; i < m_campi.size(); ++i) {
        if (m_campi.at(i)->isPresente())
            campi += QVariant::fromValue(m_campi.at(i));
        const VoceModulo *capo = m_capigruppo.value(m_campi.at(i));
        if (!campi.isEmpty() && capo != m_capigruppo.value(m_campi.value(i + 1)))
            gruppi += QVariantMap{{u"titolo"_s, capo->gruppo.value_or(u"").toString()},
                                  {u"campi"_s, std::exchange(campi, {})}};
    }
    return gruppi;
}

void Modulo::setModificabile(bool modificabile)
{
    for (CampoModulo *campo : m_campi)
        campo->setModificabile(modificabile);
}

void Modulo::leggi(const DBObject &record)
{
    for (CampoModulo *campo : m_campi)
        campo->leggi(record);
}

void Modulo::ricomincia(const DBObject &record)
{
    for (CampoModulo *campo : m_campi) {
        if (campo->isDaCorreggere())
            campo->leggi(record);
        else if (const auto leggi = campo->getVoce().valore.leggi)
            campo->inizia(leggi(record));
    }
}

void Modulo::scrivi(DBObject &record) const
{
    for (const CampoModulo *campo : m_campi)
        campo->scrivi(record);
}

void Modulo::conserva(DBObject &record) const
{
    const auto errato = std::ranges::find_if(m_campi, &CampoModulo::isDaCorreggere);
    if (errato != m_campi.end())
        throw EccezioneCampo(NumeroDigitato::getRifiuto((*errato)->getEtichetta()), (*errato)->getNome());
    scrivi(record);
    for (const CampoModulo *campo : m_campi) {
        const ValoreCampo &valore = campo->getVoce().valore;
        if (campo->isCambiato() && valore.leggi && valore.scrivi)
            campo->controllaTenuto(valore.leggi(record));
    }
}

void Modulo::leggiImpostazioni()
{
    for (CampoModulo *campo : m_campi) {
        const ImpostazioneCampo &voce = campo->getVoce().impostazione;
        m_salvate.insert(campo, getSalvata(*campo));
        if (voce.mostrata)
            campo->inizia(voce.mostrata());
        else if (!voce.chiave.isEmpty())
            campo->inizia(leggiImpostazione(*campo));
    }
}

void Modulo::scriviImpostazioni() const
{
    for (const CampoModulo *campo : m_campi) {
        // What the user can't change is not his choice.
        const bool isSempre =
            campo->getVoce().impostazione.scrittura == ImpostazioneCampo::Scrittura::Sempre && campo->isModificabile();
        if (campo->isCambiato() || (isSempre && getSalvata(*campo) == m_salvate.value(campo)))
            scriviImpostazione(*campo);
    }
}

void Modulo::controlla(const std::function<void()> &passo)
{
    for (CampoModulo *campo : m_campi)
        campo->setErrato(false);
    try {
        passo();
    } catch (const EccezioneCampo &errore) {
        for (CampoModulo *campo : m_campi) {
            if (campo->getVoce().etichetta == errore.campo() || campo->getVoce().nome == errore.campo())
                campo->segnala();
        }
        throw;
    }
}

/// The field joins the group that it comes to. A place inside another field is the one after it. Past the end the field
/// leaves the form.
void Modulo::riposiziona(CampoModulo *campo, int posizione)
{
    m_campi.removeOne(campo);
    qsizetype prima = 0;
    int posto = 0;
    for (; prima < m_campi.size() && posto < posizione; ++prima)
        posto += m_campi.at(prima)->getVoce().conSpazio ? 3 : 2;
    if (!m_campi.isEmpty())
        m_capigruppo.insert(campo, m_capigruppo.value(m_campi.at(std::max<qsizetype>(prima - 1, 0))));
    m_campi.insert(prima, campo);
    if (posto < posizione)
        campo->togli();
}
