// Random clicks, drags, keys and resizes on every screen that the navigator knows, with the example company and its
// service. Now and then it starts again, with other features switched on and another screen to go to.
//   misura_caso [SECONDS [SEED]]
// It fails when a line comes on the error output. What the application itself logs (a way to a screen that does not
// exist, a server that is not there) is listed apart. The same seed makes the same choices, though not the same timing.
#include "AziendaEsempio.h"
#include "CasaProva.h"
#include "IndirizziProva.h"
#include "InstallazioneProva.h"
#include "OrdineProva.h"
#include "ServizioEsempio.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "backup/GestoreBackupHTTP.h"
#include "common/processi/Esito.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/Modalita.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ordini/Ordini.h"
#include "objects/articoli/ImageDescriptor.h"
#include "views/FinestraProva.h"
#include "views/FotocameraProva.h"

#include <QGuiApplication>
#include <QRandomGenerator>
#include <QTimer>

#include <cstdio>

using namespace Qt::StringLiterals;

namespace {
using Navigatore = StackScreenNavigatorCatalogo;

constexpr QSize MISURE[] = {{320, 480}, {390, 844}, {844, 390}, {500, 800}, {800, 1280}, {1280, 800}};
constexpr Qt::Key TASTI[] = {Qt::Key_Tab,  Qt::Key_Tab,    Qt::Key_Backtab,  Qt::Key_Return, Qt::Key_Space,
                             Qt::Key_Down, Qt::Key_Up,     Qt::Key_Left,     Qt::Key_Right,  Qt::Key_PageDown,
                             Qt::Key_End,  Qt::Key_PageUp, Qt::Key_Backspace};
constexpr const char *TESTI[] = {"a", "o'", "0", "3", "-1", "12,5", "1e308", "99999999999", "%_", "<b>&", "x@y"};
constexpr const char *ARTICOLI[] = {"UO001", "UO002", "AC001", "AC009", "CA001"};
constexpr Chiave STATI[] = {Definizioni::ORDINE_STATO_BOZZA, Definizioni::ORDINE_STATO_COMPLETATO,
                            Definizioni::ORDINE_STATO_INVIATO};
constexpr int PASSI_PER_GIRO = 120;
/// Each is on in two rounds of three.
constexpr auto FUNZIONI =
    "ACCONTO_DURANTE_ORDINE ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE ARTICOLI_VIEW_NUOVA BARCODE_ABILITATO FIDO_ABILITATO "
    "FUORI_MAGAZZINO GEO_ABILITATA GIRO_VISITE_ABILITATO INCASSI_ABILITATI INCASSI_FOTOCAMERA_ABILITATA "
    "INVIA_PREVENTIVO INVIOVIEW2 INVIO_AUTOMATICO_SALVATAGGIO OMAGGI_ABILITATI ORDINE_DATA_FINE_ABILITATA "
    "ORDINE_FOTO_ABILITATA ORDINE_SCONTO_PREDEFINITO_MODIFICABILE ORDINE_SCONTO_PREDEFINITO_VISIBILE "
    "ORDINE_SECONDA_FIRMA ORDINE_STAMPA ORDINE_TRACKING_ABILITATO ORDINI_RIEPILOGO_ABILITATO PICKING_ABILITATO "
    "STORICO_ARTICOLO_ABILITATO SYNC_STORICO_ABILITATO TAGLIE_COLORI_POPUP TIPI_DOCUMENTO_ABILITA "
    "VISITE_VIEW_ABILITATO"_L1;
/// These stand in the way of an order, and are on in one round of six.
constexpr auto FUNZIONI_RARE = "MULTIAZIENDA_ABILITATO TENTATA_VENDITA_ABILITATA TIPI_DOCUMENTO_CHIEDI_PRIMA"_L1;

QMutex s_mutex;
QMap<QString, int> s_righe;
QMap<QString, int> s_diario;

void annota(QtMsgType tipo, const QMessageLogContext &contesto, const QString &testo)
{
    const QMutexLocker blocco(&s_mutex);
    const bool isNostra = QLatin1StringView(contesto.category).startsWith("zelvo."_L1);
    if ((++(isNostra ? s_diario : s_righe)[testo] == 1 && !isNostra) || tipo == QtFatalMsg)
        fprintf(stderr, "%s: %s\n", qPrintable(Navigatore::getInstance().getActiveScreenID()), qPrintable(testo));
}

class Caso
{
public:
    explicit Caso(quint32 seme) : m_caso(seme) { }

    /// Starts again from a home, and takes the shortest way to one of the screens that have had the fewest steps.
    void ricomincia()
    {
        while (Popup *popup = GestorePopup::getInstance().getUltimo()) {
            popup->close();
            QTest::qWait(Popup::DURATA_CHIUSURA);
        }
        Ordini::setOrdine(nullptr);
        if (!TrasferimentoInCorso::isAttivo())
            preparaAccount();
        const bool isAgente = m_caso.bounded(8);
        Modalita::setModalita(isAgente ? Modalita::MODALITA_AGENTE : Modalita::MODALITA_CLIENTE);
        cambiaFunzioni();
        Navigatore &navigatore = Navigatore::getInstance();
        navigatore.avvia(isAgente ? Navigatore::HOME_VIEW : Navigatore::HOME_CLIENTI_VIEW);

        const QMap<QString, QList<const Via *>> strade = getStrade(navigatore.getActiveScreenID());
        const QStringList mete = strade.keys();
        const QString meta = std::min({uno(mete), uno(mete), uno(mete), uno(mete)},
                                      [this](auto &a, auto &b) { return passi.value(a) < passi.value(b); });
        for (const Via *via : strade.value(m_caso.bounded(4) ? meta : u"ordineView"_s))
            prendi(*via);
    }

    void passo()
    {
        const QString schermata = Navigatore::getInstance().getActiveScreenID();
        if (++passi[schermata] == 1)
            printf("%s\n", qPrintable(schermata)); // after a crash, the last lines tell where it has been
        const int dado = m_caso.bounded(100);
        if (dado < 50)
            tocca();
        else if (dado < 72)
            m_finestra.premi(uno(TASTI));
        else if (dado < 82)
            m_finestra.scrivi(QLatin1StringView(uno(TESTI)));
        else if (dado < 89)
            trascina();
        else if (dado < 93)
            m_finestra.premi(Qt::Key_Escape);
        else if (dado < 95)
            m_finestra.finestra->resize(uno(MISURE));
        else if (!GestorePopup::getInstance().getUltimo())
            prosegui(schermata);
        QTest::qWait(m_caso.bounded(30));
    }

    QMap<QString, int> passi; ///< by screen

private:
    template<class Voci>
    std::ranges::range_value_t<Voci> uno(const Voci &voci)
    {
        return voci[m_caso.bounded(int(std::size(voci)))];
    }
    QPoint getPunto()
    {
        return {m_caso.bounded(m_finestra.finestra->width()), m_caso.bounded(m_finestra.finestra->height())};
    }

    /// Mostly on something that takes a touch; now and then twice.
    void tocca()
    {
        QList<QPoint> punti{getPunto()};
        for (const QQuickItem *voce : PagineProva::getVisibili(m_finestra.finestra->contentItem())) {
            const QPoint centro = voce->mapToScene(voce->boundingRect().center()).toPoint();
            if (voce->isEnabled() && voce->acceptedMouseButtons()
                && QRect({}, m_finestra.finestra->size()).contains(centro) && !centro.isNull())
                punti += centro;
        }
        const QPoint punto = uno(punti);
        for (int volte = m_caso.bounded(8) ? 1 : 2; volte > 0; --volte)
            QTest::mouseClick(m_finestra.finestra, Qt::LeftButton, {}, punto);
    }

    void trascina()
    {
        const QPoint da = getPunto();
        const QPoint a = getPunto();
        QTest::mousePress(m_finestra.finestra, Qt::LeftButton, {}, da);
        for (int i = 1; i <= 5; ++i)
            QTest::mouseMove(m_finestra.finestra, da + (a - da) * i / 5);
        QTest::mouseRelease(m_finestra.finestra, Qt::LeftButton, {}, a);
    }

    /// Takes a way from here, rather to a screen that has had few steps: settings hide the buttons of many. From a
    /// screen without ways it goes back.
    void prosegui(const QString &schermata)
    {
        QList<const Via *> vie;
        for (const Via &via : Schermate::getVie())
            if (via.da == schermata && isRegistrata(via.a))
                vie += &via;
        if (vie.isEmpty())
            return Navigatore::getInstance().goBack();
        prendi(*std::min({uno(vie), uno(vie)},
                         [this](const Via *a, const Via *b) { return passi.value(a->a) < passi.value(b->a); }));
    }

    /// With what the way's own button would have left for the next screen.
    void prendi(const Via &via)
    {
        common::CatalogoView *vista = Navigatore::getInstance().getActiveView();
        if (via.da != Navigatore::getInstance().getActiveScreenID())
            return;
        const std::shared_ptr<Soggetto> cliente = AziendaEsempio::cliente(u"C001"_s);
        if (cliente && via.a == u"clienteView"_s)
            Navigatore::getInstance().getData()->set(NavigatorData::ID_CLIENTE, cliente->getId());
        if (cliente && via.da == u"ordineView"_s)
            Navigatore::getInstance().getData()->set(NavigatorData::CLIENTE, cliente);
        if (via.a == u"pickingOrdineView"_s)
            Navigatore::getInstance().getData()->set(NavigatorData::ORDINE_PICKING, creaOrdine());
        if (!Ordini::getOrdine() && (via.a == u"ordineView"_s || via.a == u"articoliView"_s))
            Ordini::setOrdine(creaOrdine());
        if (via.a == u"productView"_s || via.a == u"ordinaArticoloView"_s) {
            const QString codice = QLatin1StringView(uno(ARTICOLI));
            Navigatore::getInstance().getData()->set(NavigatorData::IMAGE_DESCRIPTOR,
                                                     GestoreCategorie::getTessere(u"codice = ?"_s, {codice}).value(0));
        }
        if (via.a == u"impostazioniBackupView"_s)
            Navigatore::getInstance().getData()->set<std::shared_ptr<GestoreBackup>>(
                NavigatorData::GESTORE_BACKUP, std::make_shared<GestoreBackupHTTP>());
        vista->dispatchEvent(via.evento);
    }

    static QMap<QString, QList<const Via *>> getStrade(const QString &partenza)
    {
        QMap<QString, QList<const Via *>> strade{{partenza, {}}};
        for (QStringList daVedere{partenza}; !daVedere.isEmpty(); daVedere.removeFirst()) {
            for (const Via &via : Schermate::getVie()) {
                if (via.da != daVedere.first() || strade.contains(via.a) || !isRegistrata(via.a))
                    continue;
                strade.insert(via.a, strade.value(via.da) << &via);
                daVedere += via.a.toString();
            }
        }
        return strade;
    }

    std::shared_ptr<Ordine> creaOrdine()
    {
        ListaDi<RigaOrdine> righe;
        if (const std::shared_ptr<Articolo> zaino = AziendaEsempio::articolo(u"AC009"_s))
            righe += OrdineProva::riga(zaino, 1 + m_caso.bounded(20));
        righe += OrdineProva::rigaFuoriMagazzino(u"Campionario"_s, 12.5);
        return OrdineProva::ordine(righe, AziendaEsempio::cliente(u"C001"_s));
    }

    /// The steps may have logged out, changed the account or emptied it.
    void preparaAccount()
    {
        const auto login = OperazioniPianificateZelvoCatalog::getInstance().getFornitoreLogin();
        if (!login->isLoginMemorizzato()) {
            QEventLoop attesa;
            const auto fine = [&attesa] { QTimer::singleShot(0, &attesa, &QEventLoop::quit); };
            login->setListener(Esito(&attesa).completato(fine).errore([fine](const Errore &) { fine(); }));
            login->login(ServizioEsempio::LOGIN, ServizioEsempio::PASSWORD);
            attesa.exec();
        }
        AziendaEsempio::carica(AziendaEsempio::SenzaImpostazioni);
        const std::shared_ptr<Ordine> ordine = creaOrdine();
        ordine->setStato(uno(STATI));
        ordine->salva();
    }

    void cambiaFunzioni()
    {
        QString voci;
        for (const QString &chiave : QString(FUNZIONI).split(u' '))
            voci += chiave + (m_caso.bounded(3) ? "=1 "_L1 : "=0 "_L1);
        for (const QString &chiave : QString(FUNZIONI_RARE).split(u' '))
            voci += chiave + (m_caso.bounded(6) ? "=0 "_L1 : "=1 "_L1);
        OrdineProva::imposta(voci);
    }

    static bool isRegistrata(Chiave id)
    {
        return std::ranges::any_of(Schermate::getSchermate(), [id](const VoceSchermata &voce) {
            return voce.id == id && (Schermate::trova(voce.classe) || Schermate::trova(voce.altraClasse));
        });
    }

    QRandomGenerator m_caso;
    FinestraProva m_finestra;
};

void elenca(const char *titolo, const QMap<QString, int> &voci)
{
    printf("\n%s\n", titolo);
    for (auto voce = voci.begin(); voce != voci.end(); ++voce)
        printf("%6d  %s\n", voce.value(), qPrintable(voce.key()));
}
} // namespace

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    setvbuf(stdout, nullptr, _IOLBF, 0);
    const QGuiApplication applicazione(argc, argv);
    const QStringList argomenti = QCoreApplication::arguments();
    const quint32 seme = argc > 2 ? argomenti.at(2).toUInt() : QRandomGenerator::global()->generate();
    printf("seed %u\n", seme);

    qInstallMessageHandler(annota);
    const IndirizziProva indirizzi;
    QCoreApplication::setApplicationVersion(u"1.0.0"_s);
    const ServizioEsempio servizio;
    installa(servizio.getInstallazione());
    OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
    FotocameraProva::installa();

    Caso caso(seme);
    const AvvisiProva avvisi([](const QString &) {}); // they are counted with all other lines
    PagineProva::accelera(5);
    for (const QDeadlineTimer fine(argomenti.value(1, u"600"_s).toInt() * 1000); !fine.hasExpired();) {
        caso.ricomincia();
        for (int i = 0; i < PASSI_PER_GIRO; ++i)
            caso.passo();
    }

    const QMutexLocker blocco(&s_mutex);
    elenca("Steps on each screen", caso.passi);
    elenca("The application's own log", s_diario);
    elenca("Lines on the error output", s_righe);
    return s_righe.isEmpty() ? 0 : 1;
}
