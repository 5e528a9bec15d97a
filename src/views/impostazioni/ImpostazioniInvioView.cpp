#include "control/account/GestoreServer.h"
#include "invio/email/OpzioniEmail.h"
#include "views/Schermate.h"
#include "views/impostazioni/ImpostazioniModuloView.h"
#include "views/impostazioni/VociImpostazioni.h"

using namespace Qt::StringLiterals;
using namespace vociimpostazioni;

namespace {
constexpr GenereCampo PORTA_SMTP{.tastiera = Qt::ImhPreferNumbers};
constexpr GenereCampo NOME_IN_RETE{.tastiera = int(Qt::ImhNoAutoUppercase | Qt::ImhNoPredictiveText)};

/// One whose key is out of reach at the moment reads as empty, and must not be stored so.
constexpr VoceModulo passwordSMTP(Chiave nome, Chiave chiave)
{
    return campo(nome, T::IMPOSTAZIONI_MAIL_PASSWORD, {.chiave = chiave, .scrittura = Scrittura::SeCambiata},
                 GenereCampo::PASSWORD);
}

QString getIndiceServerInvio()
{
    const QString salvato = Preferenze::getPreferenzaString(D::INVIO_HTTP2_INDICESERVER);
    return salvato.isEmpty() ? u"1"_s : QString::number(HelperNumber::parseInt(salvato));
}

constexpr Chiave PRIMA_VOCE_SMTP = u"mittente";

constexpr VoceModulo VOCI_INVIO[] = {
    gruppo(T::BOTTONI_IMPOSTAZIONI_INVIO, interruttore(u"http", T::IMPOSTAZIONI_MAIL_HTTP, {D::INVIO_HTTP})),
    interruttore(u"http2", T::IMPOSTAZIONI_MAIL_HTTP2, {D::INVIO_HTTP2}),
    interruttore(u"regex", T::IMPOSTAZIONI_MAIL_REGEX, {D::EMAIL_REGEX}),
    scelta(u"serverHTTP2", T::IMPOSTAZIONI_MAIL_SERVERHTTP2,
           {.chiave = D::INVIO_HTTP2_INDICESERVER, .mostrata = getIndiceServerInvio},
           [] { return opzioniDa(GestoreServer::getVectorServerInvio()); }),

    gruppo(T::IMPOSTAZIONI_GRUPPO_SMTP,
           campo(PRIMA_VOCE_SMTP, T::IMPOSTAZIONI_MAIL_MITTENTE, {OpzioniEmail::MITTENTE}, GenereCampo::EMAIL)),
    campo(u"server", T::IMPOSTAZIONI_MAIL_SERVER, {OpzioniEmail::SERVER}, NOME_IN_RETE),
    campo(u"utente", T::IMPOSTAZIONI_MAIL_NOME_UTENTE, {OpzioniEmail::UTENTE}, NOME_IN_RETE),
    passwordSMTP(u"password", OpzioniEmail::PASSWORD),
    campo(u"porta", T::IMPOSTAZIONI_MAIL_PORTA, {OpzioniEmail::PORTA}, PORTA_SMTP),
    interruttore(u"ssl", T::IMPOSTAZIONI_MAIL_USA_SSL, {OpzioniEmail::SSL}),
    interruttore(u"tls", T::IMPOSTAZIONI_MAIL_TLSSOCKET, SEMPRE_ACCESO),

    gruppo(T::IMPOSTAZIONI_MAIL_ALTERNATIVA,
           campo(u"mittente2", T::IMPOSTAZIONI_MAIL_MITTENTE, {OpzioniEmail::MITTENTE2}, GenereCampo::EMAIL)),
    campo(u"server2", T::IMPOSTAZIONI_MAIL_SERVER, {OpzioniEmail::SERVER2}, NOME_IN_RETE),
    campo(u"utente2", T::IMPOSTAZIONI_MAIL_NOME_UTENTE, {OpzioniEmail::UTENTE2}, NOME_IN_RETE),
    passwordSMTP(u"password2", OpzioniEmail::PASSWORD2),
    campo(u"porta2", T::IMPOSTAZIONI_MAIL_PORTA, {OpzioniEmail::PORTA2}, PORTA_SMTP),
    interruttore(u"ssl2", T::IMPOSTAZIONI_MAIL_USA_SSL, {OpzioniEmail::SSL2}),
};

/// How orders leave the device: through the service, or by one of two mail servers.
class ImpostazioniInvioView : public ImpostazioniModuloView
{
public:
    ImpostazioniInvioView() : ImpostazioniModuloView(T::IMPOSTAZIONI_MAIL_TITLE, VOCI_INVIO, Ricarica::No) { }

protected:
    void carica() override
    {
        const auto esclude = [this](QStringView nome, Chiave altro) {
            quando(nome, [=, this](CampoModulo &scelto) {
                if (scelto.isAcceso())
                    getCampo(altro).setAcceso(false);
                nascondiSMTP();
            });
        };
        esclude(u"http", u"http2");
        esclude(u"http2", u"http");
        getCampo(u"tls").setAttivo(false); // the mail client has no other, and only "ssl" makes it encipher
        nascondiSMTP();
    }

private:
    /// Mail servers matter only while nothing goes by HTTP.
    void nascondiSMTP()
    {
        const bool isHTTP = getCampo(u"http").isAcceso() || getCampo(u"http2").isAcceso();
        for (auto *voce = std::ranges::find(VOCI_INVIO, PRIMA_VOCE_SMTP, &VoceModulo::nome);
             voce != std::end(VOCI_INVIO); ++voce)
            getCampo(voce->nome).setVisibile(!isHTTP);
    }
};
} // namespace

SCHERMATA(ImpostazioniInvioView, "ImpostazioniModuloPage");
