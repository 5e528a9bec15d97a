#include "Prova.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "control/ciclo/PonteGUI.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

/// What the product lays down when it starts.
class AvvioTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void freshAccount()
    {
        OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
        QCOMPARE(PonteGUI::getInstance().getActiveView(), u""_s);
        const std::pair<QStringView, QString> attese[] = {
            {D::ALIQUOTA_IVA, u"22"_s},
            {D::VARIANTE1, u"Taglia"_s},
            {D::BOTTONI_ROTONDI, u"1"_s},
            {D::LOGO_PDF, u"1"_s},
            {D::TITOLO_HOME_VIEW, u"Zelvo Sales Catalog"_s},
            {D::LINGUA, u"en"_s},
            {D::LOGIN_MULTIPLO, u"1"_s},
            {D::IS_FIRSTRUN, u"1"_s},
            {Preferenze::FOREGROUND, u"29405"_s},
            {Preferenze::BACKGROUND, u"15987699"_s},
        };
        for (const auto &[chiave, valore] : attese)
            QCOMPARE(Preferenze::getPreferenzaString(chiave), valore);
        QVERIFY(Modalita::isModalitaAgente());
    }

    void laterStartsKeepWhatTheUserChose()
    {
        Preferenze::setPreferenzaString(D::VARIANTE1, u"Misura"_s);
        Preferenze::setPreferenzaString(D::VARIANTE2, u""_s);
        Preferenze::setPreferenzaString(D::LOGIN_MULTIPLO, u"0"_s);
        Preferenze::setPreferenzaString(D::IS_FIRSTRUN, u"0"_s);
        OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
        QCOMPARE(Preferenze::getPreferenzaString(D::VARIANTE1), u"Misura"_s);
        QCOMPARE(Preferenze::getPreferenzaString(D::VARIANTE2), u"Colore"_s);
        QCOMPARE(Preferenze::getPreferenzaString(D::LOGIN_MULTIPLO), u"1"_s);
        QCOMPARE(Preferenze::getPreferenzaString(D::IS_FIRSTRUN), u"0"_s);
    }

    void pictureScale_data()
    {
        QTest::addColumn<QString>("prima");
        QTest::addColumn<QString>("dopo");
        for (const auto &[prima, dopo] : {std::pair("letterbox", "showAll"), std::pair("zoom", "noBorder"),
                                          std::pair("noBorder", "noBorder"), std::pair("altro", "showAll")})
            QTest::newRow(prima) << QString::fromLatin1(prima) << QString::fromLatin1(dopo);
    }
    void pictureScale()
    {
        QFETCH(QString, prima);
        Preferenze::setPreferenzaString(D::SCALE_MODE, prima);
        OperazioniPianificateZelvoCatalog::getInstance().setPreferenzeBloccate();
        QTEST(Preferenze::getPreferenzaString(D::SCALE_MODE), "dopo");
    }
};

PROVA(AvvioTest);
#include "AvvioTest.moc"
