#include "views/modulo/CampoModulo.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "views/common/TentaGui.h"
#include "views/modulo/SceltaCampo.h"

namespace {
constexpr int SENZA_LIMITE = 32767; // of a text field

bool isPrevisto(const VoceModulo &voce)
{
    return (!voce.isPresente || voce.isPresente()) && !voce.nascondi.isAccesa();
}
} // namespace

CampoModulo::CampoModulo(const VoceModulo &voce)
    : m_voce(voce), m_isPresente(isPrevisto(voce)), m_isAttivo(!voce.disabilita.isAccesa())
{
    const int lunghezza = voce.lunghezza.getNumero();
    m_lunghezza = lunghezza > 0 ? lunghezza : SENZA_LIMITE;
    if (PreferenzeStatiche::isTabelleGeneriche && voce.tabella.preferenza.isAccesa())
        m_scelta = [this](QObject *) { SceltaCampo::daTabella(*this); };
    else if (const auto scegli = voce.genere.scegli)
        m_scelta = [this, scegli](QObject *origine) { scegli(*this, origine); };
}

void CampoModulo::leggi(const DBObject &record)
{
    const bool isCambiato = m_valore != m_valoreLetto;
    m_valoreLetto = m_voce.valore.leggi(record);
    m_testoLetto = mostra(m_valoreLetto);
    if (!isCambiato)
        imposta(m_valoreLetto, m_testoLetto);
}

void CampoModulo::scrivi(DBObject &record) const
{
    if (m_valore != m_valoreLetto && m_voce.valore.scrivi)
        m_voce.valore.scrivi(record, m_valore);
}

void CampoModulo::setTesto(const QString &testo)
{
    if (testo == m_testo)
        return;
    const auto interpreta = m_voce.genere.interpreta;
    imposta(testo == m_testoLetto ? m_valoreLetto : interpreta ? interpreta(testo) : testo, testo);
}

void CampoModulo::setValore(const QString &valore, const QString &testo)
{
    imposta(valore, testo.isNull() ? mostra(valore) : testo);
}

void CampoModulo::setModificabile(bool modificabile)
{
    m_isModificabile = modificabile;
    Q_EMIT statoChanged();
}

void CampoModulo::setScelta(Scelta scelta)
{
    m_scelta = std::move(scelta);
    Q_EMIT statoChanged();
}

QString CampoModulo::getEtichetta() const
{
    return M::m(m_voce.etichetta);
}

int CampoModulo::getLunghezza() const
{
    return isScelta() ? SENZA_LIMITE : std::max(m_lunghezza, int(m_testoLetto.size()));
}

void CampoModulo::scegli(QObject *origine)
{
    if (m_scelta && isModificabile())
        tentaGui(this, [=, this] { m_scelta(origine); });
}

void CampoModulo::agisci()
{
    if (m_voce.azione.esegui)
        tentaGui(this, [this] { m_voce.azione.esegui(m_testo); });
    Q_EMIT azionato();
}

QString CampoModulo::mostra(const QString &valore) const
{
    return m_voce.genere.mostra ? m_voce.genere.mostra(valore) : valore;
}

void CampoModulo::imposta(const QString &valore, const QString &testo)
{
    m_valore = valore;
    m_testo = testo;
    Q_EMIT testoChanged();
}
