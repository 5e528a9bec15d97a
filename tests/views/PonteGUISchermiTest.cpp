#include "views/ponte/PonteGUISchermi.h"

#include "Prova.h"
#include "views/SchermataProva.h"
#include "views/Toast.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSync.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;

/// What controllers reach of the screens. How the popups behave is PalcoTest's.
class PonteGUISchermiTest : public QObject
{
    Q_OBJECT

private:
    PonteGUISchermi ponte;

private Q_SLOTS:
    void activeViewIsTheNavigators()
    {
        QCOMPARE(ponte.getActiveView(), u""_s);
        SchermataProva::sostituisci("CatalogoHomeView");
        StackScreenNavigatorCatalogo::getInstance().avvia(u"homeView"_s);
        QCOMPARE(ponte.getActiveView(), u"homeView"_s);
    }

    void secondsHoldOneMessageBack()
    {
        const auto isAttivo = [] {
            const auto *popup = qobject_cast<PopupOk *>(GestorePopup::getInstance().getUltimo());
            return popup && popup->isOkAttivo();
        };
        ponte.popupOk(nullptr, u"prima"_s, 10);
        QVERIFY(!isAttivo());
        ponte.popupOk(nullptr, u"poi"_s);
        QVERIFY(isAttivo());
    }

    void downloadIsProposed()
    {
        ponte.mostraPopupSync(nullptr, u"scarico?"_s);
        const auto *popup = qobject_cast<PopupSync *>(GestorePopup::getInstance().getUltimo());
        QVERIFY(popup);
        QCOMPARE(popup->getText(), u"scarico?"_s);
    }

    void toastLastsAsAsked()
    {
        QSignalSpy toast(&Toast::getInstance(), &Toast::aperto);
        ponte.toast(u"uno"_s);
        ponte.toast(u"due"_s, 5);
        QCOMPARE(toast.at(0), (QVariantList{u"uno"_s, 2}));
        QCOMPARE(toast.at(1), (QVariantList{u"due"_s, 5}));
    }

    void onlyAHomeOpensTheOrder()
    {
        struct Casa : common::CatalogoView, PonteGUISchermi::ApreOrdine
        {
            void apriOrdine() override { ++aperture; }
            int aperture = 0;
        } casa;
        common::CatalogoView altra;
        ponte.mostraViewOrdine(&casa);
        ponte.mostraViewOrdine(&altra);
        ponte.mostraViewOrdine(nullptr);
        QCOMPARE(casa.aperture, 1);
    }

    void rotationAdvancesInACircle()
    {
        for (const char *attesa : {"rotatedRight", "upsideDown", "rotatedLeft", "default", "rotatedRight"})
            QCOMPARE(ponte.ruota(), QString::fromLatin1(attesa));
    }
};

PROVA(PonteGUISchermiTest);
#include "PonteGUISchermiTest.moc"
