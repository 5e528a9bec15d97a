#include "views/clienti/ClienteView.h"
#include "Prova.h"
#include "common/NumeroDigitato.h"
#include "common/preferenze/PreferenzeManager.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/GanciCatalogo.h"
#include "control/InvioProva.h"
#include "control/account/Modalita.h"
#include "control/clienti/Clienti.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/Listino.h"
#include "objects/catalogo/TabellaGenerica.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/TipoPagamento.h"
#include "views/PopupProva.h"
#include "views/clienti/AzioniCliente.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/CalloutGenerico.h"
#include "views/popups/PopupListaGenerico.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;
using T = MCatalogo;

namespace {
void imposta(const QString &valori)
{
    for (const QString &voce : valori.split(u' ', Qt::SkipEmptyParts))
        Preferenze::setPreferenzaString(voce.section(u'=', 0, 0), voce.section(u'=', 1));
    PreferenzeStatiche::inizializza();
}

/// The record screen, opened for a customer.
struct Aperta
{
    explicit Aperta(const QString &id = {})
    {
        const auto data = std::make_shared<NavigatorData>();
        data->set(NavigatorData::ID_CLIENTE, id);
        vista.setData(data);
        vista.inizializza();
        vista.mostrata();
    }
    CampoModulo &campo(const QString &nome) const { return vista.getScheda()->getCampo(nome); }
    /// Whether the screen was left.
    bool salva()
    {
        QSignalSpy eventi(&vista, &ClienteView::evento);
        QMetaObject::invokeMethod(&vista, "salva"); // as the page does
        return eventi.size() == 1 && eventi.first().first().toString() == common::CatalogoView::COMPLETE;
    }

    ClienteView vista;
};

std::shared_ptr<Soggetto> nuovoCliente(const QString &nome, const QString &codice = {})
{
    const auto cliente = std::make_shared<Soggetto>();
    cliente->setDenominazione(nome);
    cliente->setCodice(codice);
    cliente->salva();
    return cliente;
}

/// What the database holds of a customer, column by column.
QMap<QString, QString> getColonne(const QString &id)
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    QMap<QString, QString> valori;
    for (const QString &colonna : resolver.getValoriCampoQuery(u"SELECT name FROM pragma_table_info('soggetti')"_s)) {
        valori.insert(
            colonna,
            resolver.getValoriCampoQuery(u"SELECT quote(%1) FROM soggetti WHERE id = ?"_s.arg(colonna), {id}).value(0));
    }
    return valori;
}

/// The fields as the user finds them: one that is locked has a "-" before it, one that is picked a "*".
QString getCampi(const Modulo *modulo)
{
    QStringList nomi;
    for (const QObject *voce : modulo->getCampi()) {
        const auto *campo = qobject_cast<const CampoModulo *>(voce);
        nomi += (!campo->isModificabile() ? u"-"_s : campo->isScelta() ? u"*"_s : u""_s) + campo->getNome();
    }
    return nomi.join(u' ');
}

/// The buttons; one that is dead has a "-" before it.
QString getAzioni(const ClienteView &vista)
{
    QStringList nomi;
    for (const QVariant &valore : vista.property("azioni").toList()) {
        const auto azione = valore.value<AzioneCliente>();
        nomi += (azione.isAttiva ? u""_s : u"-"_s) + azione.nome;
    }
    return nomi.join(u' ');
}
} // namespace

/// The customer record's rules, without a window.
class ClienteViewTest : public QObject
{
    Q_OBJECT

    static PopupListaGenerico *lista()
    {
        return qobject_cast<PopupListaGenerico *>(GestorePopup::getInstance().getUltimo());
    }

private Q_SLOTS:
    void initTestCase()
    {
        CicloConInvio::getInstance();
        PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
    }
    void init()
    {
        PreferenzeManager::getInstance()->clear();
        GanciCatalogo::get() = GanciCatalogo();
        apriCatalogoNuovo();
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        leggiPopup();
    }

    void aSaveChangesOnlyWhatWasTyped()
    {
        imposta(u"ListiniAbilitati=1 FIDO_ABILITATO=1 GIRO_VISITE_ABILITATO=1 CLIENTI_GRUPPO_MODIFICABILE=1 "
                "CLIENTE_LUNGHEZZA_provincia=2"_s);
        const auto cliente = nuovoCliente(u"Caffè dell'Orologio"_s);
        cliente->setNote(u"Suonare due volte\r\nchiuso il lunedì"_s);
        cliente->setSconti(u"S10+S5"_s);
        cliente->setListino(u"L1"_s);
        cliente->setProvincia(u"Napoli"_s);
        cliente->setFidomax(1234.567);
        cliente->setPagamento(u"RB30"_s);
        cliente->setDataVisita(1'700'000'012'345);
        cliente->setIntervalloVisita(7);
        cliente->salva();
        QMap<QString, QString> attese = getColonne(cliente->getId());

        Aperta aperta(cliente->getId());
        QCOMPARE(aperta.campo(u"note"_s).getTesto(), u"Suonare due volte chiuso il lunedì"_s);
        QCOMPARE(aperta.campo(u"sconto"_s).getTesto(), u"10+5"_s);
        aperta.campo(u"sconto"_s).setTesto(u"10+"_s);
        aperta.campo(u"sconto"_s).setTesto(u"10+5"_s); // typed, and back again
        aperta.campo(u"telefono"_s).setTesto(u"081 555"_s);
        QVERIFY(aperta.salva());

        QMap<QString, QString> salvate = getColonne(cliente->getId());
        attese[u"telefono"_s] = u"'081 555'"_s;
        attese.remove(u"ts"_s);
        salvate.remove(u"ts"_s);
        QCOMPARE(salvate, attese);
    }

    void whatWasTypedIsStored()
    {
        imposta(u"FIDO_ABILITATO=1 GIRO_VISITE_ABILITATO=1"_s);
        Aperta aperta;
        aperta.campo(u"denominazione"_s).setTesto(u"D'Amico"_s);
        aperta.campo(u"sconto"_s).setTesto(u"10+5%"_s);
        aperta.campo(u"fido"_s).setTesto(u"1500,5"_s);
        aperta.vista.getVisite()->getCampo(u"intervallo").setTesto(u"2,5"_s);
        QVERIFY(aperta.salva());
        const auto salvato = Clienti::getFromId(
            ResolverGenerico::getInstance().getValoriCampoQuery(u"SELECT id FROM soggetti"_s).value(0));
        QCOMPARE(salvato->getDenominazione(), u"D'Amico"_s);
        QCOMPARE(salvato->getSconti(), u"10+5"_s);
        QCOMPARE(salvato->getFidomax(), 1500.5);
        QCOMPARE(salvato->getIntervalloVisita(), 2);
    }

    void aRefusedSaveCanBeRepeated()
    {
        imposta(u"CLIENTE_CAMPO_OBBLIGATO_CLIENTI_COMUNE=1 FIDO_ABILITATO=1"_s);
        Aperta aperta;
        QVERIFY(!aperta.salva());
        QCOMPARE(leggiPopup(), QStringList{M::m(T::CLIENTI_DENOMINAZIONE_NECESSARIA)});
        aperta.campo(u"denominazione"_s).setTesto(u"Bar Sport"_s);
        aperta.campo(u"fido"_s).setTesto(u"1.500"_s); // which would be one euro and a half
        QVERIFY(!aperta.salva());
        QCOMPARE(leggiPopup(), QStringList{NumeroDigitato::getRifiuto(M::m(T::CLIENTI_FIDOMAX))});
        aperta.campo(u"fido"_s).setTesto(u"1500"_s);
        QVERIFY(!aperta.salva());
        QCOMPARE(leggiPopup(), QStringList{M::m(T::CLIENTE_DATI_MANCANTI) + u": "_s + M::m(T::CLIENTI_COMUNE)});
        QCOMPARE(contaRighe(u"soggetti"_s), 0U);
        aperta.campo(u"comune"_s).setTesto(u"Napoli"_s);
        QVERIFY(aperta.salva());
        QCOMPARE(contaRighe(u"soggetti"_s), 1U);
    }

    void fieldsFollowModeAndSettings_data()
    {
        QTest::addColumn<QString>("modalita");
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("codice");
        QTest::addColumn<QString>("attesi");
        const QString agente = Modalita::MODALITA_AGENTE;
        const QString fine = u" banca iban chiusura"_s;
        const QString inizio =
            u"partitaiva codicefiscale indirizzo comune cap provincia nazione telefono cellulare email fax "_s;
        QTest::newRow("agent") << agente << u""_s << u""_s
                               << u"denominazione "_s + inizio + u"pec codicefattura *pagamento sconto"_s + fine
                                      + u" note"_s;
        QTest::newRow("owner, everything")
            << QString(Modalita::MODALITA_TITOLARE)
            << u"CLIENTE_NASCONDI_codice=0 ListiniAbilitati=1 FIDO_ABILITATO=1 SCONTI_BLOCCATI_ANAGRAFICA=1 "
               "PAGAMENTI_TESTO_LIBERO=1"_s
            << u""_s
            << u"-codice denominazione -agente "_s + inizio + u"pec codicefattura pagamento -listino -sconto fido"_s
                   + fine + u" note"_s;
        QTest::newRow("lists of the company, hidden fields")
            << agente
            << u"TABELLE_GENERICHE_ABILITATE=1 CLIENTE_NASCONDI_fax=1 CLIENTE_NASCONDI_pec=1 CLIENTE_NASCONDI_sconto=1 "
               "CLIENTE_NASCONDI_pagamento=1 CLIENTE_NASCONDI_banca=1 CLIENTE_NASCONDI_iban=1 CLIENTE_NASCONDI_note=1 "
               "CLIENTE_RIPOSIZIONA_chiusura=3 CLIENTE_RIPOSIZIONA_campo1=900 "
               "LANG_0=CLIENTE_CAMPO1=Zona LANG_1=CLIENTE_CAMPO3=Giro"_s
            << u""_s
            << u"chiusura denominazione partitaiva codicefiscale indirizzo comune cap *provincia *nazione telefono "
               "cellulare email codicefattura campo3"_s;
        QTest::newRow("the company's customer keeps his payment")
            << agente << u"CLIENTE_NASCONDI_note=1"_s << u"C1"_s
            << u"denominazione "_s + inizio + u"pec codicefattura -pagamento sconto"_s + fine;
        QTest::newRow("a discount of the company's")
            << agente << u"SCONTO_CLIENTE_MODIFICABILE=0 ListiniAbilitati=1 CLIENTE_NASCONDI_note=1"_s << u""_s
            << u"denominazione "_s + inizio + u"pec codicefattura *pagamento *listino -sconto"_s + fine;
        QTest::newRow("customer") << QString(Modalita::MODALITA_CLIENTE) << u"ListiniAbilitati=1"_s << u""_s
                                  << u"denominazione "_s + inizio + u"pec codicefattura -pagamento -sconto"_s + fine;
        QTest::newRow("a customer's shipping costs")
            << QString(Modalita::MODALITA_CLIENTE)
            << u"SPEDIZIONE_GESTORE_CAMPO_NUMERO=1 LANG_0=CLIENTE_CAMPO1=Porto LANG_1=CLIENTE_CAMPO2=Giro"_s << u""_s
            << u"denominazione "_s + inizio + u"pec codicefattura -pagamento -sconto"_s + fine + u" -campo1 campo2"_s;
        QTest::newRow("public") << QString(Modalita::MODALITA_PUBBLICO) << u"ListiniAbilitati=1"_s << u""_s
                                << u"denominazione "_s + inizio + u"codicefattura"_s + fine + u" note"_s;
    }
    void fieldsFollowModeAndSettings()
    {
        QFETCH(QString, modalita);
        QFETCH(QString, impostazioni);
        QFETCH(QString, codice);
        Modalita::setModalita(modalita);
        imposta(impostazioni);
        const Aperta aperta(nuovoCliente(u"Bar Sport"_s, codice)->getId());
        QTEST(getCampi(aperta.vista.getScheda()), "attesi");
        QVERIFY(!aperta.vista.getVisite());
    }

    void aLockedCustomerCantBeChanged()
    {
        imposta(u"CLIENTI_MODIFICA_PERMESSA=0 GIRO_VISITE_ABILITATO=1 TABELLE_GENERICHE_ABILITATE=1 "
                "ListiniAbilitati=1"_s);
        const Aperta nuovo;
        QVERIFY(nuovo.campo(u"denominazione"_s).isModificabile());
        const Aperta aperta(nuovoCliente(u"Bar Sport"_s)->getId());
        for (const Modulo *modulo : {aperta.vista.getScheda(), aperta.vista.getVisite()}) {
            for (const QString &campo : getCampi(modulo).split(u' '))
                QVERIFY2(campo.startsWith(u'-'), qPrintable(campo));
        }
        aperta.campo(u"provincia"_s).scegli(nullptr);
        QVERIFY(!GestorePopup::getInstance().getUltimo());
    }

    void aCustomersProfileIsHisOwnOnce()
    {
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        imposta(u"CLIENTI_MODIFICA_PERMESSA=0"_s);
        Aperta primo(u"77"_s); // nobody has this id
        primo.campo(u"denominazione"_s).setTesto(M::m(T::CLIENTI_DENOMINAZIONE_PREDEFINITA));
        QVERIFY(primo.salva());
        QVERIFY(Clienti::getFromId(u"1"_s));

        M::setLingua(u"en"_s);
        Aperta ancora;
        QVERIFY(ancora.campo(u"denominazione"_s).isModificabile());
        M::setLingua(u"it"_s);
        ancora.campo(u"denominazione"_s).setTesto(u"Ferramenta Esposito"_s);
        QVERIFY(ancora.salva());
        const Aperta poi;
        QCOMPARE(poi.campo(u"denominazione"_s).getTesto(), u"Ferramenta Esposito"_s);
        QVERIFY(!poi.campo(u"denominazione"_s).isModificabile());
        QCOMPARE(poi.vista.property("titolo").toString(), M::m(T::BOTTONI_PROFILO));
    }

    void paymentsArePickedOrTyped()
    {
        const auto cliente = nuovoCliente(u"Bar Sport"_s);
        Aperta aperta(cliente->getId());
        CampoModulo &campo = aperta.campo(u"pagamento"_s);
        campo.scegli(nullptr);
        QCOMPARE(leggiPopup(), QStringList{M::m(T::CLIENTE_NESSUN_PAGAMENTO)});
        imposta(u"PAGAMENTI_LISTA=RB30|Ricevuta;CO|Contanti"_s);
        campo.scegli(nullptr);
        QVERIFY(lista());
        lista()->scegli(1);
        QCOMPARE(campo.getTesto(), u"Contanti"_s);
        QVERIFY(aperta.salva());
        QCOMPARE(Clienti::getFromId(cliente->getId())->getPagamento(), u"CO"_s);

        imposta(u"PAGAMENTI_TESTO_LIBERO=1"_s);
        Aperta libera(cliente->getId());
        QCOMPARE(libera.campo(u"pagamento"_s).getTesto(), u"Contanti"_s);
        libera.campo(u"pagamento"_s).setTesto(u"Contanti domani"_s);
        QVERIFY(libera.salva());
        QCOMPARE(Clienti::getFromId(cliente->getId())->getPagamento(), u"Contanti domani"_s);
    }

    void whatWasPickedCanBeTakenBack()
    {
        imposta(u"ListiniAbilitati=1 PAGAMENTI_LISTA=CO|Contanti"_s);
        const auto cliente = nuovoCliente(u"Bar Sport"_s);
        cliente->setPagamento(u"CO"_s);
        cliente->setListino(u"L1"_s);
        cliente->salva();
        Aperta aperta(cliente->getId());
        aperta.campo(u"pagamento"_s).scegli(nullptr);
        QVERIFY(lista());
        lista()->scegli(0);
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
        aperta.campo(u"listino"_s).scegli(nullptr);
        auto *listini = qobject_cast<ListaFumetto *>(GestorePopup::getInstance().getUltimo());
        QVERIFY(listini);
        Q_EMIT listini->scelta(0);
        QVERIFY(aperta.salva());
        const auto salvato = Clienti::getFromId(cliente->getId());
        QCOMPARE(salvato->getPagamento(), u""_s);
        QCOMPARE(salvato->getListino(), u""_s);
    }

    /// The company has the lists NEGOZI, Bar and BAR.
    void aPriceListIsStoredAsTheCompanyWritesIt_data()
    {
        QTest::addColumn<QString>("salvato");
        for (const auto &[digitato, salvato] : {std::pair{"negozi", "NEGOZI"},
                                                {" Negozi ", "NEGOZI"},
                                                {"Bar", "Bar"},
                                                {"BAR", "BAR"},
                                                {"bar", "bar"}, // nobody knows which
                                                {"negozi,Bar", "NEGOZI,Bar"},
                                                {"_CU,Bar", "Bar"}, // what the company pays
                                                {"Nuovo", "Nuovo"}})
            QTest::newRow(digitato) << QString::fromLatin1(salvato);
    }
    void aPriceListIsStoredAsTheCompanyWritesIt()
    {
        imposta(u"ListiniAbilitati=1"_s);
        Articolo articolo;
        articolo.salva();
        for (const QString &codice : {u"NEGOZI"_s, u"Bar"_s, u"BAR"_s}) {
            Listino listino;
            listino.setIdArticolo(articolo.getId());
            listino.setCodice(codice);
            listino.salva();
        }
        const auto cliente = nuovoCliente(u"Bar Sport"_s);
        Aperta aperta(cliente->getId());
        aperta.campo(u"listino"_s).setTesto(QString::fromLatin1(QTest::currentDataTag()));
        QVERIFY(aperta.salva());
        QTEST(Clienti::getFromId(cliente->getId())->getListino(), "salvato");
    }

    void aListOfTheCompanyGivesItsCode()
    {
        imposta(u"TABELLE_GENERICHE_ABILITATE=1 TABELLE_GENERICHE_COMUNE=1 CLIENTE_LUNGHEZZA_provincia=2"_s);
        for (const auto &[tipo, codice, descrizione] :
             {std::tuple{u"pro"_s, u"NA"_s, u"Napoli"_s}, {u"com"_s, u"F839"_s, u"Napoli"_s}}) {
            TabellaGenerica riga;
            riga.setTipo(tipo);
            riga.setCodice(codice);
            riga.setDescrizione(descrizione);
            riga.salva();
        }
        const auto cliente = nuovoCliente(u"Bar Sport"_s);
        Aperta aperta(cliente->getId());
        aperta.campo(u"nazione"_s).scegli(nullptr);
        QCOMPARE(leggiPopup(), QStringList{M::m(T::TABELLA_GENERICA_NESSUN_DATO)});
        for (const QString &nome : {u"provincia"_s, u"comune"_s}) {
            aperta.campo(nome).scegli(nullptr);
            QVERIFY(lista());
            lista()->scegli(0);
            QTRY_VERIFY(!lista());
            QCOMPARE(aperta.campo(nome).getTesto(), u"Napoli"_s);
            QVERIFY(aperta.campo(nome).getLunghezza() >= 6); // a control cuts what it shows, too
        }
        QVERIFY(aperta.salva());
        const auto salvato = Clienti::getFromId(cliente->getId());
        QCOMPARE(salvato->getProvincia(), u"NA"_s);
        QCOMPARE(salvato->getComune(), u"Napoli"_s); // an address names the town
        QCOMPARE(Aperta(cliente->getId()).campo(u"provincia"_s).getTesto(), u"NA"_s);
    }

    void whoComesBackFindsWhatHeTyped()
    {
        const auto cliente = nuovoCliente(u"Bar Sport"_s);
        Aperta aperta(cliente->getId());
        aperta.campo(u"telefono"_s).setTesto(u"081 555"_s);
        cliente->setComune(u"Napoli"_s); // by another screen
        cliente->salva();
        aperta.vista.mostrata();
        QCOMPARE(aperta.campo(u"comune"_s).getTesto(), u"Napoli"_s);
        cliente->setCoordinate(u"40.8 14.2"_s); // behind the open form
        cliente->salva();
        QVERIFY(aperta.salva());
        const auto salvato = Clienti::getFromId(cliente->getId());
        QCOMPARE(salvato->getTelefono(), u"081 555"_s);
        QCOMPARE(salvato->getComune(), u"Napoli"_s);
        QCOMPARE(salvato->getCoordinate(), u"40.8 14.2"_s);
    }

    void theOpenOrderGetsTheCustomer()
    {
        Ordini::nuovoOrdine({});
        Aperta aperta;
        aperta.campo(u"denominazione"_s).setTesto(u"Bar Sport"_s);
        QVERIFY(aperta.salva());
        QCOMPARE(QStringList{Ordini::getOrdine()->getIdCliente()},
                 ResolverGenerico::getInstance().getValoriCampoQuery(u"SELECT id FROM soggetti"_s));
    }

    void theUserIsWarned()
    {
        imposta(u"CLIENTE_CAMPO_AVVISO=2"_s);
        const auto cliente = nuovoCliente(u"Bar Sport"_s);
        cliente->setCampo2(u"Paga in ritardo"_s);
        cliente->salva();
        const Aperta aperta(cliente->getId());
        QCOMPARE(leggiPopup(), QStringList{u"Paga in ritardo"_s});
        cliente->setBloccato(true);
        cliente->salva();
        const Aperta bloccata(cliente->getId());
        QCOMPARE(leggiPopup(), QStringList{M::m(T::CLIENTE_BLOCCATO)});
    }

    void buttonsFollowModeAndSettings_data()
    {
        QTest::addColumn<QString>("modalita");
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("nuovo");
        QTest::addColumn<QString>("salvato");
        const QString tutto = u"ESTRATTI_CONTO_ABILITATI=1 SEDI_ABILITATE=1 CLIENTI_ALLEGATI=1 CLIENTI_IMPORTA_WEB=1 "
                              "RAPPORTI_ABILITATO=1"_s;
        QTest::newRow("agent") << QString(Modalita::MODALITA_AGENTE)
                               << u"ESTRATTI_CONTO_ABILITATI=0 RAPPORTI_ABILITATO=0"_s << u"-ordine -scheda"_s
                               << u"ordine scheda"_s;
        QTest::newRow("agent, everything")
            << QString(Modalita::MODALITA_AGENTE) << tutto << u"-ordine -estratto -sedi allegati web -scheda"_s
            << u"ordine estratto rapporti sedi allegati scheda"_s;
        QTest::newRow("customer") << QString(Modalita::MODALITA_CLIENTE) << tutto << u"-ordine -estratto allegati"_s
                                  << u"ordine estratto rapporti allegati"_s;
        QTest::newRow("public") << QString(Modalita::MODALITA_PUBBLICO) << tutto << u"allegati"_s << u"allegati"_s;
    }
    void buttonsFollowModeAndSettings()
    {
        QFETCH(QString, modalita);
        QFETCH(QString, impostazioni);
        Modalita::setModalita(modalita);
        imposta(impostazioni);
        QTEST(getAzioni(Aperta().vista), "nuovo");
        const auto cliente = nuovoCliente(u"Bar Sport"_s);
        cliente->setStatisticheStringa(u"<xstat/>"_s);
        cliente->salva();
        QTEST(getAzioni(Aperta(cliente->getId()).vista), "salvato");
    }

    void aRegistrationIsSentNotStored()
    {
        Modalita::setModalita(Modalita::MODALITA_PUBBLICO);
        ProgressListenerPtr invio;
        GanciCatalogo::get().scriviFoglio = [](const QList<QStringList> &, const QString &percorso) {
            HelperFile::scriviByteSuFile(percorso, "foglio");
            return percorso;
        };
        InvioProva::rispondi = [&](const ProgressListenerPtr &listener) { invio = listener; };
        Aperta aperta;
        aperta.campo(u"denominazione"_s).setTesto(u"Bar Sport"_s);
        QVERIFY(!aperta.salva()); // without a contact
        QCOMPARE(leggiPopup(), QStringList{M::m(T::CLIENTE_DATI_MANCANTI) + u": "_s + M::m(T::REGISTRAZIONE_CONTATTI)});
        aperta.campo(u"telefono"_s).setTesto(u"081 555"_s);
        QVERIFY(!aperta.salva() && invio);
        QVERIFY(!aperta.campo(u"telefono"_s).isModificabile());
        QSignalSpy eventi(&aperta.vista, &ClienteView::evento);
        aperta.vista.goBack(); // a failure would need what he typed
        QCOMPARE(eventi.size(), 0);
        invio->completato();
        QCOMPARE(leggiPopup(), QStringList{M::m(T::REGISTRAZIONE_INVIATA)});
        QCOMPARE(eventi.size(), 1);
        QCOMPARE(contaRighe(u"soggetti"_s), 0U);
    }
};

PROVA(ClienteViewTest);
#include "ClienteViewTest.moc"
