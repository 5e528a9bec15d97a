#include "views/modulo/Modulo.h"
#include "CicloTerra.h"
#include "Prova.h"
#include "common/preferenze/Preferenze.h"
#include "views/FinestraProva.h"

#include <QQmlComponent>
#include <QSignalSpy>

using namespace Qt::StringLiterals;

/// Forms made from tables, and what a page may do with them.
class ModuloTest : public QObject
{
    Q_OBJECT

    static constexpr GenereCampo GUASTO{.interpreta = [](const QString &) -> QString { throw Errore(u"guasto"_s); }};
    static inline const VoceModulo VOCI[] = {
        {.nome = u"acceso", .etichetta = u"A", .genere = GenereCampo::INTERRUTTORE, .impostazione = {u"A", u"1"}},
        {.nome = u"numero",
         .etichetta = u"B",
         .genere = GenereCampo::CONTATORE,
         .impostazione = {u"B", u"0.2"},
         .limiti = LimitiCampo{0, 5, 0.1, false}},
        {.nome = u"nascosto",
         .etichetta = u"C",
         .isPresente = [] { return false; },
         .impostazione = {u"C", u"x"},
         .gruppo = u"G1"},
        {.nome = u"guasto", .etichetta = u"D", .genere = GUASTO, .gruppo = u"G2"},
    };

private Q_SLOTS:
    void settingsAreShownAndStoredWithinTheirLimits()
    {
        Modulo modulo(VOCI);
        QSignalSpy modificato(&modulo, &Modulo::modificato);
        modulo.leggiImpostazioni();
        QCOMPARE(modulo.getGruppi().size(), 2); // none for the group that has no field to show
        QVERIFY(modulo.getCampo(u"acceso").isAcceso());
        QCOMPARE(modificato.size(), 0);

        CampoModulo &numero = modulo.getCampo(u"numero");
        numero.conta(1);
        QCOMPARE(numero.getTesto(), u"0,3"_s);
        numero.setTesto(u"7"_s);
        numero.setTesto(u"70"_s);
        QCOMPARE(modificato.size(), 1); // not while he types
        numero.conferma();
        QCOMPARE(numero.getTesto(), u"5"_s);
        QCOMPARE(modificato.size(), 2);

        modulo.getCampo(u"acceso").setAcceso(false);
        modulo.scriviImpostazioni();
        QCOMPARE((QStringList{Preferenze::getPreferenzaString(u"A"), Preferenze::getPreferenzaString(u"B"),
                              Preferenze::getPreferenzaString(u"C")}),
                 (QStringList{u"0"_s, u"5"_s, u"x"_s}));
    }

    /// So often that the engine compiles the function and takes its short cuts.
    void noExceptionCrossesIntoAPage()
    {
        QStringList mostrati;
        CicloTerra::get().mostraPopup = [&mostrati](const QString &testo) { mostrati += testo; };
        Modulo modulo(VOCI);
        connect(&modulo, &Modulo::azionato, this, [] { throw std::runtime_error("azione"); });
        const AvvisiProva avvisi;
        Motore motore;
        QQmlComponent pagina(&motore);
        pagina.setData(R"(import QtQuick; import Zelvo
            QtObject {
                required property CampoModulo campo
                property int volte: 0
                function prova() { campo.testo = "a"; campo.agisci(); ++volte }
                Component.onCompleted: { for (let i = 0; i < 50; ++i) prova() }
            })",
                       {});
        const std::unique_ptr<QObject> fatta(
            pagina.createWithInitialProperties({{u"campo"_s, QVariant::fromValue(&modulo.getCampo(u"guasto"))}}));
        QVERIFY2(fatta, qPrintable(pagina.errorString()));
        QCOMPARE(fatta->property("volte").toInt(), 50);
        QCOMPARE(mostrati.count(u"guasto"_s), 50);
        QCOMPARE(mostrati.count(u"azione"_s), 50);
    }
};

PROVA(ModuloTest);
#include "ModuloTest.moc"
