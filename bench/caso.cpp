// Random clicks, drags, keys and resizes on every screen that the navigator knows, with the example company:
//   misura_caso [SECONDS [SEED]]
// It fails when a line comes on the error output. What the application itself logs (a way to a screen that does not
// exist, a server that is not there) is listed apart. The same seed makes the same choices, though not the same timing.
#include "AziendaEsempio.h"
#include "CasaProva.h"
#include "IndirizziProva.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/preferenze/Preferenze.h"
#include "control/account/Modalita.h"
#include "views/FinestraProva.h"

#include <QGuiApplication>
#include <QRandomGenerator>

#include <cstdio>

using namespace Qt::StringLiterals;

namespace {
using Navigatore = StackScreenNavigatorCatalogo;

constexpr QSize MISURE[] = {{320, 480}, {390, 844}, {844, 390}, {500, 800}, {800, 1280}, {1280, 800}};
constexpr Qt::Key TASTI[] = {Qt::Key_Tab,  Qt::Key_Tab,    Qt::Key_Backtab,  Qt::Key_Return, Qt::Key_Space,
                             Qt::Key_Down, Qt::Key_Up,     Qt::Key_Left,     Qt::Key_Right,  Qt::Key_PageDown,
                             Qt::Key_End,  Qt::Key_PageUp, Qt::Key_Backspace};
constexpr const char *TESTI[] = {"a", "o'", "0", "3", "-1", "12,5", "1e308", "99999999999", "%_", "<b>&", "x@y"};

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
    /// screen without ways it goes back, or starts again from a home.
    void prosegui(const QString &schermata)
    {
        QList<const Via *> vie;
        for (const Via &via : Schermate::getVie())
            if (via.da == schermata && isRegistrata(via.a))
                vie += &via;
        if (m_caso.bounded(12) == 0) {
            const bool isAgente = m_caso.bounded(5);
            Modalita::setModalita(isAgente ? Modalita::MODALITA_AGENTE : Modalita::MODALITA_CLIENTE);
            Navigatore::getInstance().avvia(isAgente ? Navigatore::HOME_VIEW : Navigatore::HOME_CLIENTI_VIEW);
        } else if (vie.isEmpty()) {
            Navigatore::getInstance().goBack();
        } else {
            const Via *via = std::min({uno(vie), uno(vie)}, [this](const Via *a, const Via *b) {
                return passi.value(a->a) < passi.value(b->a);
            });
            Navigatore::getInstance().getActiveView()->dispatchEvent(via->evento);
        }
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
    OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
    Preferenze::setPreferenzaBoolean(Definizioni::GIRO_VISITE_ABILITATO, true);
    AziendaEsempio::carica();
    Modalita::setModalita(Modalita::MODALITA_AGENTE);

    Caso caso(seme);
    const AvvisiProva avvisi([](const QString &) {}); // they are counted with all other lines
    PagineProva::accelera(5);
    Navigatore::getInstance().avvia(Navigatore::HOME_VIEW);
    for (const QDeadlineTimer fine(argomenti.value(1, u"600"_s).toInt() * 1000); !fine.hasExpired();)
        caso.passo();

    const QMutexLocker blocco(&s_mutex);
    elenca("Steps on each screen", caso.passi);
    elenca("The application's own log", s_diario);
    elenca("Lines on the error output", s_righe);
    return s_righe.isEmpty() ? 0 : 1;
}
