#include "control/descrizioni/TagGlobali.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/preferenze/Segreti.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
QString getPreferenza(QStringView chiave)
{
    return Preferenze::getPreferenzaString(chiave);
}

/// A text may go anywhere, so what opens a door stays out of it.
QString getPreferenzaPubblica(QStringView chiave)
{
    constexpr QStringView SEGNI[] = {u"PASSWORD", u"TOKEN", u"BEARER", u"_KEY"};
    const bool isRiservata = Segreti::isSegreta(chiave) || std::ranges::any_of(SEGNI, [chiave](QStringView segno) {
                                 return chiave.contains(segno, Qt::CaseInsensitive);
                             });
    return isRiservata ? u""_s : getPreferenza(chiave);
}

QString getNomeAgente(QStringView)
{
    const QString nome = getPreferenza(D::NOME_AGENTE);
    return nome.isEmpty() ? getPreferenza(D::CODICE_AGENTE_DANEA) : nome;
}

QString getCodiceObbligatorio(QStringView)
{
    const QString codice = Modalita::getCodiceAgenteOppureCliente();
    if (codice.isEmpty())
        throw EccezioneUtente(M::m(MCatalogo::AGENTE_NON_INSERITO));
    return codice;
}

qint64 getAdesso()
{
    return QDateTime::currentMSecsSinceEpoch();
}

constexpr TagGlobali::Voce VOCI[] = {
    {u"curr", [](QStringView) { return PreferenzeStatiche::valuta; }},
    {.nome = u"null", .valore = [](QStringView) { return u""_s; }, .isGrezzo = true},

    // The company
    {u"ditt", &getPreferenza, D::NOME_DITTA},
    {u"ditn", &getPreferenza, D::NOME_DITTA},
    {u"dit1", &getPreferenza, D::DITTA_RIGA1},
    {u"dit2", &getPreferenza, D::DITTA_RIGA2},
    {u"dit3", &getPreferenza, D::DITTA_RIGA3},
    {u"idaz", &getPreferenza, D::CIFRATURA_ID_AZIENDA},
    {u"alip", [](QStringView) { return HelperNumber::getTesto(Preferenze::getPreferenzaNumber(D::ALIQUOTA_IVA)); }},

    // The user
    {u"agec", &getPreferenza, D::CODICE_AGENTE_DANEA},
    {u"coda", &getPreferenza, D::CODICE_AGENTE_DANEA},
    {u"agee", &getPreferenza, D::EMAIL_AGENTE},
    {u"agen", &getNomeAgente},
    {u"cagd", [](QStringView) { return Modalita::getCodiceAgenteOppureCliente(); }},
    {u"cagf", &getCodiceObbligatorio},
    {u"moda", [](QStringView) { return Modalita::getModalitaLettera(); }},
    {u"modb", [](QStringView) { return Modalita::getModalitaLettera(true); }},
    {u"user", &getPreferenza, D::LOGIN_NOME_UTENTE, true},

    // Today
    {u"ogge", [](QStringView) { return HelperDate::getDMY(getAdesso()); }},
    {u"oggi", [](QStringView) { return HelperDate::getDMYnumerico(getAdesso()); }},

    // Any text, any setting
    {.nome = u"m_", .valore = &M::m, .isPrefisso = true},
    {.nome = u"p_", .valore = &getPreferenzaPubblica, .isPrefisso = true},
};
} // namespace

const TagGlobali::Voce *TagGlobali::cerca(QStringView nome)
{
    const auto *voce = std::ranges::find_if(VOCI, [nome](const Voce &voce) {
        return voce.isPrefisso ? nome.size() > voce.nome.size() && nome.startsWith(voce.nome) : nome == voce.nome;
    });
    return voce == std::end(VOCI) ? nullptr : voce;
}

QString TagGlobali::getValore(const Voce &voce, QStringView nome)
{
    return voce.isPrefisso ? voce.valore(nome.sliced(voce.nome.size())) : voce.valore(voce.argomento);
}
