// The customer list of an agent at work.
#include "Scene.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "control/clienti/Clienti.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "views/FinestraProva.h"
#include "views/StackScreenNavigatorCatalogo.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {
struct ClienteEsempio
{
    const char16_t *nome;
    const char16_t *indirizzo;
    const char16_t *comune;
    const char16_t *gruppo;
    bool isScaduto = false;
    int giorni = 0; ///< to the next visit
    const char16_t *nota = u"";
};
constexpr ClienteEsempio ESEMPI[] = {
    {u"Alimentari Bianchi e figli", u"Via Garibaldi 12", u"Napoli", u"Alimentari"},
    {u"Antica Osteria dell'Orologio", u"Piazza del Popolo 3", u"Ascoli Piceno", u"Ristoranti", true, 2,
     u"Vuole vedere il listino nuovo, passare dopo le 15"},
    {u"Bar Centrale", u"Corso Vittorio Emanuele II 118", u"Torino", u"Bar", false, 5},
    {u"Bottega del Caffè", u"Via dei Mille 7", u"Reggio nell'Emilia", u"Bar"},
    {u"Cantina Sociale Cooperativa dei Colli Euganei S.c.a.r.l.", u"Strada Provinciale per Battaglia Terme 45",
     u"Galzignano Terme", u"Vini"},
    {u"D'Angelo Giuseppe", u"Via Roma 1", u"Casoria", u"Alimentari", true},
    {u"Enoteca L'Angolo Divino", u"Via dei Balestrari 12", u"Roma", u"Vini", false, 9},
    {u"Ferramenta Esposito", u"Viale Kennedy 210", u"Pozzuoli", u"Ferramenta"},
    {u"Gastronomia Greco", u"Via Etnea 301", u"Catania", u"Alimentari"},
    {u"Hotel Miramare", u"Lungomare Cristoforo Colombo 28", u"Rimini", u"Alberghi"},
    {u"Macelleria Rossi", u"Via San Lorenzo 5", u"Perugia", u"Alimentari"},
    {u"Panificio Sant'Anna", u"Via della Repubblica 66", u"Parma", u"Alimentari"},
    {u"Pasticceria Marchetti", u"Via Manzoni 19", u"Milano", u"Bar"},
    {u"Trattoria da Nunzia", u"Vico Lungo Gelso 92", u"Napoli", u"Ristoranti"},
};

void salva(const ClienteEsempio &esempio)
{
    const QDateTime visita(QDate::currentDate().addDays(esempio.giorni), QTime(9, 30));
    Soggetto cliente;
    cliente.setDenominazione(QString::fromUtf16(esempio.nome));
    cliente.setIndirizzo(QString::fromUtf16(esempio.indirizzo));
    cliente.setComune(QString::fromUtf16(esempio.comune));
    cliente.setGruppo(QString::fromUtf16(esempio.gruppo));
    cliente.setDataVisita(esempio.giorni ? visita.toMSecsSinceEpoch() : 0);
    if (esempio.isScaduto) {
        const auto sospeso = std::make_shared<Sospeso>();
        sospeso->setImporto(180);
        sospeso->setDataScadenza(1);
        cliente.setSospesi({sospeso});
    }
    cliente.salva();
    if (*esempio.nota)
        Clienti::setVisitato(cliente, QString::fromUtf16(esempio.nota));
}

void apri(const QStringList &impostazioni)
{
    for (const ClienteEsempio &esempio : ESEMPI)
        salva(esempio);
    Modalita::setModalita(Modalita::MODALITA_AGENTE);
    for (const QString &chiave : impostazioni)
        Preferenze::setPreferenzaBoolean(chiave, true);
    PreferenzeStatiche::inizializza();
    StackScreenNavigatorCatalogo::getInstance().avvia(u"clientiView"_s);
}
} // namespace

SCENA(clienti_elenco)
{
    apri({});
}

SCENA(clienti_da_scaricare)
{
    Modalita::setModalita(Modalita::MODALITA_AGENTE);
    Preferenze::setPreferenzaString(Definizioni::LOGIN_NOME_UTENTE, u"mario"_s);
    Preferenze::setPreferenzaString(Definizioni::LOGIN_PASSWORD, u"esempio"_s);
    StackScreenNavigatorCatalogo::getInstance().avvia(u"clientiView"_s);
}

SCENA(clienti_visite)
{
    apri({u"GIRO_VISITE_ABILITATO"_s, u"SOGGETTO_NOTA_VISITA"_s, u"NOTIFICA_APPUNTAMENTI"_s, u"CLIENTI_IS_FILTRI"_s});
    Scene::premi(u"apriVisite"_s, 1);
}

SCENA(clienti_ordina)
{
    apri({u"CLIENTI_IS_FILTRI"_s, u"CLIENTI_FILTRO_AGENTI"_s});
    Scene::premi(u"ordina"_s);
}

SCENA(clienti_menu)
{
    apri({u"GIRO_VISITE_ABILITATO"_s, u"SOGGETTO_NOTA_VISITA"_s});
    Scene::premi(u"menu"_s, 2);
}

SCENA(clienti_nessun_risultato)
{
    apri({});
    Scene::trova(u"testoRicerca"_s)->forceActiveFocus();
    Scene::getFinestra().scrivi(u"zzz"_s);
    Scene::getFinestra().premi(Qt::Key_Return);
}
