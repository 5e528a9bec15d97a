#include "views/modulo/CampoModulo.h"

#include "common/HelperString.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "views/Schermate.h"
#include "views/common/TentaGui.h"
#include "views/modulo/SceltaCampo.h"

using namespace Qt::StringLiterals;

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
    setLunghezza(voce.lunghezza.getNumero());
    if (PreferenzeStatiche::isTabelleGeneriche && voce.tabella.preferenza.isAccesa())
        m_scelta = [this](QObject *) { SceltaCampo::daTabella(*this); };
    else if (voce.opzioni)
        m_scelta = [this](QObject *origine) { SceltaCampo::daOpzioni(*this, origine); };
    else if (const auto scegli = voce.genere.scegli)
        m_scelta = [this, scegli](QObject *origine) { scegli(*this, origine); };
}

void CampoModulo::leggi(const DBObject &record)
{
    if (!m_voce.valore.leggi)
        return;
    const QString valore = m_voce.valore.leggi(record);
    if (!isCambiato() && !m_isDaCorreggere)
        return inizia(valore);
    m_valoreLetto = valore;
    m_testoLetto = mostra(valore);
    if (m_isDaCorreggere)
        m_valore = m_valorePrima = valore;
}

void CampoModulo::scrivi(DBObject &record) const
{
    if (isCambiato() && m_voce.valore.scrivi)
        m_voce.valore.scrivi(record, m_valore);
}

void CampoModulo::inizia(const QString &valore, const QString &testo)
{
    m_valoreLetto = valore;
    m_testoLetto = testo.isNull() ? mostra(valore) : testo;
    m_isInScrittura = m_isDaCorreggere = false;
    Q_EMIT statoChanged(); // the control must hold a longer text before it gets it
    imposta(m_valoreLetto, m_testoLetto);
}

void CampoModulo::segnaScritto()
{
    m_valoreLetto = m_valore;
    m_testoLetto = m_isDaCorreggere ? mostra(m_valore) : m_testo;
}

void CampoModulo::controllaTenuto(const QString &tenuto) const
{
    if (tenuto.trimmed() == m_valore.trimmed())
        return;
    const QString rifiuto =
        HelperString::rimpiazzaPrimo(M::m(MCatalogo::CLIENTE_DATI_LUNGHI), "[campo]"_L1, getEtichetta());
    throw EccezioneCampo(HelperString::rimpiazzaPrimo(rifiuto, "[n]"_L1, QString::number(tenuto.size())), m_voce.nome);
}

void CampoModulo::setTesto(const QString &testo)
{
    if (testo == m_testo)
        return;
    if (!std::exchange(m_isInScrittura, true))
        m_valorePrima = m_valore;
    const auto interpreta = m_voce.genere.interpreta;
    const auto isFrainteso = m_voce.genere.isFrainteso;
    m_isDaCorreggere = testo != m_testoLetto && isFrainteso && isFrainteso(testo);
    const QString valore = testo == m_testoLetto ? m_valoreLetto
                           : m_isDaCorreggere    ? m_valorePrima
                           : m_voce.limiti       ? entroLimiti(HelperNumber::parse(QString(testo).remove(u'%')))
                           : interpreta          ? interpreta(testo)
                                                 : testo;
    imposta(valore, testo);
}

void CampoModulo::conferma()
{
    if (!std::exchange(m_isInScrittura, false))
        return;
    if (m_voce.limiti)
        imposta(m_valore, mostra(m_valore));
    if (m_isDaCorreggere)
        setErrato(true);
    Q_EMIT modificato();
}

void CampoModulo::setValore(const QString &valore, const QString &testo)
{
    m_isInScrittura = m_isDaCorreggere = false;
    imposta(valore, testo.isNull() ? mostra(valore) : testo);
    Q_EMIT modificato();
}

void CampoModulo::setAcceso(bool acceso)
{
    if (acceso != isAcceso())
        setValore(valorecampo::getTesto(acceso));
}

void CampoModulo::conta(int passi)
{
    const double passo = m_voce.limiti ? m_voce.limiti->passo : 1;
    setValore(entroLimiti(HelperNumber::parse(m_valore) + passi * passo));
}

bool CampoModulo::isModificabile() const
{
    return m_isModificabile && m_isAttivo && (m_voce.valore.scrivi || !m_voce.valore.leggi);
}

void CampoModulo::setModificabile(bool modificabile)
{
    cambia(m_isModificabile, modificabile);
    if (m_isDaCorreggere && !isModificabile()) // nobody can, any more
        inizia(m_valore);
}

void CampoModulo::setScelta(Scelta scelta, bool isTestoLibero)
{
    m_scelta = std::move(scelta);
    m_isTestoLibero = isTestoLibero;
    Q_EMIT statoChanged();
}

int CampoModulo::getLunghezza() const
{
    return isScelta() ? SENZA_LIMITE : std::max(m_lunghezza, int(m_testoLetto.size()));
}

void CampoModulo::setLunghezza(int lunghezza)
{
    cambia(m_lunghezza, lunghezza > 0 ? lunghezza : SENZA_LIMITE);
}

void CampoModulo::segnala()
{
    setErrato(true);
    Q_EMIT fuoco();
}

QUrl CampoModulo::getPagina() const
{
    return Schermate::getPagina(m_voce.genere.pagina);
}

QString CampoModulo::getEtichetta() const
{
    return m_etichetta.isNull() ? M::m(m_voce.etichetta) : m_etichetta;
}

QString CampoModulo::getSpiegazione() const
{
    return M::m(m_voce.spiegazione);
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
    if (m_voce.opzioni) {
        for (const OpzioneCampo &opzione : m_voce.opzioni())
            if (opzione.valore == valore)
                return opzione.testo;
    }
    return m_voce.genere.mostra ? m_voce.genere.mostra(valore) : valore;
}

QString CampoModulo::entroLimiti(double numero) const
{
    constexpr double PRECISIONE = 1e6; // steps of a tenth must not add up to 0.30000000000000004
    if (const auto &limiti = m_voce.limiti) {
        numero = std::clamp(numero, limiti->minimo, limiti->massimo);
        if (limiti->isIntero)
            numero = std::trunc(numero);
    }
    return HelperNumber::getTesto(std::floor(numero * PRECISIONE + 0.5) / PRECISIONE);
}

void CampoModulo::imposta(const QString &valore, const QString &testo)
{
    if (valore != m_valore || testo != m_testo)
        setErrato(false);
    m_valore = valore;
    m_testo = testo;
    Q_EMIT testoChanged();
}
