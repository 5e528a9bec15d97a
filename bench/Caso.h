/*
 * Drives the application's window with random input. getMeta() proposes a screen, vai() reaches it
 * along the shortest chain of ways, and passo() does one weighted action. The draws come from
 * m_caso, while m_passi counts the steps by screen and steers getMeta() and prosegui() to the less
 * visited ones. vai() and prosegui() both go through prendi(), which lays down data for the next
 * screen before it sends the event.
 */
#pragma once

#include "AziendaEsempio.h"
#include "OrdineProva.h"
#include "backup/GestoreBackupHTTP.h"
#include "control/account/Modalita.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ordini/Ordini.h"
#include "control/rapporti/HelperRapporti.h"
#include "objects/articoli/ImageDescriptor.h"
#include "views/BrowserProva.h"
#include "views/FinestraProva.h"

#include <QRandomGenerator>

using namespace Qt::StringLiterals;

/// A user who clicks, drags, types and resizes at random in the application's window.
class Caso
{
public:
    explicit Caso(quint32 seme) : m_caso(seme) { }

    // Restarts the draws but keeps m_passi, so the same seed given again later can lead getMeta()
    // and prosegui() to other screens.
    void semina(quint32 seme) { m_caso.seed(seme); }

    static void chiudiPopup()
    {
        // Several popups may be open, so it goes on until getUltimo() finds none. The wait lets
        // the event loop run for the length of a closing; without it getUltimo() could answer the
        // same popup again.
        while (Popup *popup = GestorePopup::getInstance().getUltimo()) {
            popup->close();
            QTest::qWait(Popup::DURATA_CHIUSURA);
        }
    }

    /// Starts again from the mode's home, and takes the shortest way to a screen. One that no way leads to opens alone.
    void vai(const QString &meta)
    {
        chiudiPopup();
        Navigatore &navigatore = Navigatore::getInstance();
        const QString home = Modalita::isModalitaCliente() ? Navigatore::HOME_CLIENTI_VIEW : Navigatore::HOME_VIEW;
        // Whether ways lead there is asked from HOME_VIEW in both modes. A screen opened alone is
        // its own start, so its list of ways is empty and the loop below does nothing.
        navigatore.avvia(getStrade(Navigatore::HOME_VIEW).contains(meta) ? home : meta);
        for (const Via *via : getStrade(navigatore.getActiveScreenID()).value(meta))
            prendi(*via);
    }

    /// Rather one of those that have had the fewest steps.
    QString getMeta()
    {
        QStringList mete;
        for (const VoceSchermata &voce : Schermate::getSchermate())
            if (isRegistrata(voce.id))
                mete += voce.id.toString();
        // Six draws, of which the least stepped wins: counts of 9, 4, 0, 7, 4 and 12 give the
        // third. A screen not yet seen counts 0. The braces draw from left to right, so the order
        // is fixed.
        return std::min({uno(mete), uno(mete), uno(mete), uno(mete), uno(mete), uno(mete)},
                        [this](auto &a, auto &b) { return m_passi.value(a) < m_passi.value(b); });
    }

    void passo()
    {
        const QString schermata = Navigatore::getInstance().getActiveScreenID();
        ++m_passi[schermata];
        ++passi[schermata + u' '
                + QLatin1StringView(Navigatore::getInstance().getActiveView()->metaObject()->className())];
        if (const Popup *popup = GestorePopup::getInstance().getUltimo())
            ++passi["with the popup "_L1 + QLatin1StringView(popup->metaObject()->className())];
        // Out of 100: touch 50, key 22, text 10, drag 7, Escape 4, resize 2, way 5. A 74 types a
        // text, for example. With a popup open the last share just waits.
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

    std::shared_ptr<Ordine> creaOrdine()
    {
        ListaDi<RigaOrdine> righe;
        if (const std::shared_ptr<Articolo> zaino = AziendaEsempio::articolo(u"AC009"_s))
            righe += OrdineProva::riga(zaino, 1 + m_caso.bounded(20));
        // Added in any case, so the order has a row even when AC009 is not found.
        righe += OrdineProva::rigaFuoriMagazzino(u"Campionario"_s, 12.5);
        return OrdineProva::ordine(righe, AziendaEsempio::cliente(u"C001"_s));
    }

    // Takes lists and plain arrays alike, and answers a copy. They must not be empty: the drawn
    // index is used unchecked.
    template<class Voci>
    std::ranges::range_value_t<Voci> uno(const Voci &voci)
    {
        return voci[m_caso.bounded(int(std::size(voci)))];
    }
    QQuickWindow *getFinestra() const { return m_finestra.finestra; }

    QMap<QString, int> passi; ///< by screen and class, and by popup

private:
    using Navigatore = StackScreenNavigatorCatalogo;

    static constexpr QSize MISURE[] = {{320, 480}, {390, 844}, {844, 390}, {500, 800}, {800, 1280}, {1280, 800}};
    static constexpr Qt::Key TASTI[] = {
        Qt::Key_Tab,  Qt::Key_Tab,   Qt::Key_Backtab,  Qt::Key_Return, Qt::Key_Space,  Qt::Key_Down,     Qt::Key_Up,
        Qt::Key_Left, Qt::Key_Right, Qt::Key_PageDown, Qt::Key_End,    Qt::Key_PageUp, Qt::Key_Backspace};
    // Texts that strain an input: a quote, a decimal comma, a number near the limit of a double,
    // one beyond 32 bits, the wildcards of LIKE, and markup.
    static constexpr const char *TESTI[] = {"a",     "o'",          "0",  "3",    "-1", "12,5",
                                            "1e308", "99999999999", "%_", "<b>&", "x@y"};
    static constexpr const char *ARTICOLI[] = {"UO001", "UO002", "AC001", "AC009", "CA001"};

    QPoint getPunto()
    {
        return {m_caso.bounded(m_finestra.finestra->width()), m_caso.bounded(m_finestra.finestra->height())};
    }

    /// Mostly on something that takes a touch; now and then twice.
    void tocca()
    {
        // The random point comes first, so uno() has something to draw from even when nothing
        // takes a touch.
        QList<QPoint> punti{getPunto()};
        for (const QQuickItem *voce : PagineProva::getVisibili(m_finestra.finestra->contentItem())) {
            const QPointF centro = voce->mapToScene(voce->boundingRect().center());
            // One pixel less, because contains() includes the border and toPoint() rounds: in a
            // width of 390, a centre at 389.6 would become 390, outside. (0, 0) is left out
            // because QTest takes a null point as the window's middle.
            if (voce->isEnabled() && voce->acceptedMouseButtons()
                && QRectF({}, m_finestra.finestra->size() - QSize(1, 1)).contains(centro) && !centro.isNull())
                punti += centro.toPoint();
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
        // Multiplied before it is divided, so the fifth move lands on the end point. From x 100 to
        // 107 the moves go to 101, 103, 104, 106 and 107.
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
                         [this](const Via *a, const Via *b) { return m_passi.value(a->a) < m_passi.value(b->a); }));
    }

    /// With what the way's own button would have left for the next screen.
    void prendi(const Via &via)
    {
        common::CatalogoView *vista = Navigatore::getInstance().getActiveView();
        // When vai() follows several ways, an earlier event may not have led to the expected
        // screen; ways that don't start here are passed over.
        if (via.da != Navigatore::getInstance().getActiveScreenID())
            return;
        const std::shared_ptr<Soggetto> cliente = AziendaEsempio::cliente(u"C001"_s);
        if (cliente && via.a == u"clienteView"_s)
            Navigatore::getInstance().getData()->set(NavigatorData::ID_CLIENTE, cliente->getId());
        if (cliente && (via.da == u"ordineView"_s || via.da == u"clienteView"_s))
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
        if (via.a == u"rapportiView"_s && !HelperRapporti::getStatistiche().isEmpty())
            HelperRapporti::selezionaStatistica(uno(HelperRapporti::getStatistiche()));
        if (via.a == u"impostazioniBackupView"_s)
            Navigatore::getInstance().getData()->set<std::shared_ptr<GestoreBackup>>(
                NavigatorData::GESTORE_BACKUP, std::make_shared<GestoreBackupHTTP>());
        vista->dispatchEvent(via.evento);
    }

    // Searches breadth first: strade holds the ways to each screen found and also marks it as
    // seen, so the first chain found is a shortest one and circles end. If A leads to B and B to
    // C, C gets the ways A-B and B-C. The pointers refer to what Schermate::getVie() answers,
    // which has to outlive them.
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

    static bool isRegistrata(Chiave id)
    {
        return std::ranges::any_of(Schermate::getSchermate(), [id](const VoceSchermata &voce) {
            return voce.id == id && (Schermate::trova(voce.classe) || Schermate::trova(voce.altraClasse));
        });
    }

    QRandomGenerator m_caso;
    QHash<QString, int> m_passi; ///< by screen
    FinestraProva m_finestra;
};
