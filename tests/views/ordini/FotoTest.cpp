#include "common/dispositivo/Properties.h"
#include "control/GestioneProva.h"
#include "objects/clienti/Visita.h"
#include "views/FotocameraProva.h"
#include "views/PopupProva.h"
#include "views/camera/FornitoreImmaginiCameraNativa.h"
#include "views/camera/GestoreCamera.h"
#include "views/ordini/PopupFoto.h"
#include "views/popups/PopupSiNo.h"

#include <QSignalSpy>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

/// The camera's two providers, and the popup that gives a visit its photo.
class FotoTest : public GestioneProva
{
    Q_OBJECT

    using Permesso = Fotocamera::Permesso;

    QTemporaryDir cartella;
    FotocameraProva *fotocamera = nullptr;

    static QImage figura(int larghezza, int altezza)
    {
        QImage immagine(larghezza, altezza, QImage::Format_RGB32);
        immagine.fill(Qt::darkCyan);
        return immagine;
    }
    QUrl file(const QString &nome, const QImage &immagine = {}) const
    {
        const QString percorso = cartella.filePath(nome);
        immagine.isNull() ? HelperFile::scriviByteSuFile(percorso, "%PDF") : void(immagine.save(percorso, "JPEG"));
        return QUrl::fromLocalFile(percorso);
    }
    static QSize getMisura(const PopupFoto *popup) { return popup->property("immagine").value<QImage>().size(); }
    /// Both providers are asked; the function is what the user does with the open camera.
    QStringList getEsiti(const std::function<void(Popup *)> &utente = {})
    {
        FornitoreImmaginiCameraNativa fornitore;
        const auto chiedi = [&](auto &chi) {
            chi.setListener(ascolta());
            chi.setListener({});
            chi.getImmagineSingola();
            if (Popup *popup = GestorePopup::getInstance().getUltimo())
                utente ? utente(popup) : void(m_esiti += u"opened"_s);
            leggiPopup();
        };
        chiedi(GestoreCamera::getInstance());
        chiedi(fornitore);
        return std::exchange(m_esiti, {});
    }

private Q_SLOTS:
    void init()
    {
        apriAccount();
        fotocamera = &FotocameraProva::installa();
    }
    void cleanup() { leggiPopup(); }

    // First: a camera that was once found is not looked for again.
    void eachProviderSaysWhyThereIsNoPhoto()
    {
        const auto attesi = [](Chiave testo, const QString &fisso) {
            return QStringList{rifiuto(testo), u"! "_s + fisso};
        };
        const QString negata = u"Autorizzazione all'uso della fotocamera negata"_s;
        fotocamera->stato = {.isPresente = false, .errore = {}};
        QCOMPARE(getEsiti(), attesi(T::CAMERA_NON_SUPPORTATO, u"CAMERAUI_UNSUPPORTED"_s));
        fotocamera->stato = {.errore = u"occupata"_s};
        QCOMPARE(getEsiti(), attesi(T::CAMERA_ERRORE, u"CAMERA_UI_ERROR: occupata"_s));
        fotocamera->stato = {.errore = {}, .permesso = Permesso::Limitato};
        QCOMPARE(getEsiti(), attesi(T::CAMERA_ERRORE, negata));
        fotocamera->stato = {.errore = {}, .permesso = Permesso::NonDeterminato, .risposta = Permesso::Negato};
        QCOMPARE(getEsiti(), attesi(T::CAMERA_NEGATA, negata));
        fotocamera->stato = {.errore = {}, .permesso = Permesso::DaSpiegare, .risposta = Permesso::DaSpiegare};
        QCOMPARE(getEsiti().first(), rifiuto(T::CAMERA_SPIEGAZIONI));
        fotocamera->stato = {.errore = {}, .permesso = Permesso::NonDeterminato};
        QCOMPARE(getEsiti([](Popup *popup) { popup->tastoIndietro(); }),
                 attesi(T::CAMERA_RIFIUTATO, u"CAMERAUI_CANCELED"_s));
        fotocamera->mostra({});
        QCOMPARE(getEsiti([](Popup *) { FotocameraProva::premiOtturatore(); }),
                 attesi(T::CAMERA_FILE_INESISTENTE, u"CAMERAUI_FILE_NOT_EXIST"_s));
    }

    void aCollectionGetsThePhotosFile()
    {
        QString foto;
        GestoreCamera::getInstance().setListener(Esito().dati<QString>([&](const QString &nome) { foto = nome; }));
        GestoreCamera::getInstance().getImmagineSingola();
        QVERIFY(FotocameraProva::premiOtturatore());
        QCOMPARE(QImage(foto).size(), QSize(640, 480));
    }

    void aPhonesPhotoIsScaledAndTurnedOnce()
    {
        const QScopedValueRollback<std::function<QString()>> sistema(Properties::testoSistema,
                                                                     [] { return u"Android 14"_s; });
        imposta(u"ORDINE_FOTO_ROTAZIONE_DEFAULT=90"_s);
        fotocamera->mostra(figura(1500, 2000));
        const auto visita = std::make_shared<Visita>();
        PopupFoto *popup = PopupFoto::apri(visita);
        popup->scatta();
        QVERIFY(FotocameraProva::premiOtturatore());
        popup->conferma(); // too soon: the photo is still being read
        QVERIFY(!popup->isChiuso());
        QTRY_COMPARE(getMisura(popup), QSize(1000, 750));
        QVERIFY(!visita->isAllegato());
        popup->conferma();
        visita->salva();

        popup = PopupFoto::apri(ResolverGenerico::getInstance().getOggetto<Visita>(visita->getId()));
        QTRY_VERIFY(popup->isImmagine());
        QCOMPARE(getMisura(popup), QSize(1000, 750));
        popup->ruota();
        QCOMPARE(getMisura(popup), QSize(750, 1000));
    }

    void aPhotoThatWasOnlyLookedAtIsNotWrittenAnew()
    {
        QImage foto = figura(640, 480);
        for (int i = 0; i < 480; ++i)
            foto.setPixelColor(i, i, Qt::red); // each time it is written, the edge blurs more
        Visita visita;
        visita.setBitmapData(foto);
        visita.salva();

        const auto riletta = ResolverGenerico::getInstance().getOggetto<Visita>(visita.getId());
        for (const bool isRuotata : {false, true}) {
            PopupFoto *popup = PopupFoto::apri(riletta);
            QTRY_VERIFY(popup->isImmagine());
            if (isRuotata)
                popup->ruota();
            popup->conferma();
            QCOMPARE(riletta->isAllegatoCambiato(), isRuotata);
        }
    }

    void leavingTheCameraIsToldInWords()
    {
        const QScopedValueRollback<std::function<QString()>> sistema(Properties::testoSistema,
                                                                     [] { return u"Android 14"_s; });
        PopupFoto::apri(std::make_shared<Visita>())->scatta();
        GestorePopup::getInstance().indietro();
        QTRY_COMPARE(GestorePopup::getInstance().getUltimo()->property("text").toString(), M::m(T::CAMERA_RIFIUTATO));
    }

    void aChosenFileReachesTheVisitOnlyWhenConfirmed()
    {
        const auto visita = std::make_shared<Visita>();
        PopupFoto *popup = PopupFoto::apri(visita);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, popup->scegliFile(file(u"listino.exe"_s)));
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, popup->scegliFile({}));
        popup->scegliFile(file(u"foto.JPG"_s, figura(30, 20)));
        QTRY_COMPARE(getMisura(popup), QSize(30, 20));
        popup->scegliFile(file(u"rotta.png"_s));
        QTRY_VERIFY(GestorePopup::getInstance().getUltimo() != popup);
        QCOMPARE(getMisura(popup), QSize(30, 20));
        popup->scegliFile(file(u"ordine.PDF"_s));
        QCOMPARE(popup->property("messaggio").toString(), M::m(T::ORDINE_ALLEGATO_NON_VISUALIZZABILE));
        popup->tastoIndietro();
        QVERIFY(!visita->isAllegato());

        popup = PopupFoto::apri(visita);
        popup->scegliFile(file(u"ordine.PDF"_s));
        popup->conferma();
        visita->salva();
        QVERIFY(visita->isFileAllegato(u"pdf"_s));

        popup = PopupFoto::apri(visita);
        QCOMPARE(popup->property("messaggio").toString(), M::m(T::ORDINE_ALLEGATO_NON_VISUALIZZABILE));
        const QSignalSpy richieste(popup, &PopupFoto::chiediFile);
        popup->scatta();
        QCOMPARE(richieste.size(), 0);
        qobject_cast<PopupSiNo *>(GestorePopup::getInstance().getUltimo())->triggered(true);
        QTRY_COMPARE(richieste.size(), 1);
    }

    void aNewAttachmentTakesTheOldOnesPlace()
    {
        QImage nota(30, 20, QImage::Format_ARGB32);
        nota.fill(Qt::transparent);
        QVERIFY(nota.save(cartella.filePath(u"nota.png"_s)));
        const auto visita = std::make_shared<Visita>();
        const auto allega = [&](const QString &nome) {
            PopupFoto *popup = PopupFoto::apri(visita);
            popup->scegliFile(QUrl::fromLocalFile(cartella.filePath(nome)));
            QTRY_VERIFY(!popup->property("isInLettura").toBool());
            popup->conferma();
        };
        file(u"ordine.pdf"_s);
        for (const bool isSalvata : {false, true}) { // also one that waits for its first save
            allega(u"ordine.pdf"_s);
            if (isSalvata)
                visita->salva();
            allega(u"nota.png"_s);
            visita->salva();
            QCOMPARE(visita->getFileAllegati(), QStringList(visita->getFileAllegatoForzato(u"jpg"_s)));
            QCOMPARE(QImage(visita->getFileAllegati().first()).pixelColor(9, 9), QColor(Qt::white));
        }
        allega(u"ordine.pdf"_s);
        QVERIFY(visita->isAllegatoCambiato());
        QVERIFY(!PopupFoto::apri(visita)->isImmagine());
        visita->salva();
        QCOMPARE(visita->getFileAllegati(), QStringList(visita->getFileAllegatoForzato(u"pdf"_s)));
    }
};

PROVA(FotoTest);
#include "FotoTest.moc"
