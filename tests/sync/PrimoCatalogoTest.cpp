#include "ImmissioneProva.h"
#include "Prova.h"
#include "ScaricoProva.h"
#include "control/account/GestoreAccount.h"
#include "control/ordini/AntiCRASH.h"

using namespace Qt::StringLiterals;

class PrimoCatalogoTest : public QObject
{
    Q_OBJECT

    static bool isFiguraPresente()
    {
        return QDir(PreferenzeStaticheCommon::cartellaImmagini).exists(u"polo-blu.jpg"_s);
    }

private Q_SLOTS:
    void theExampleIsThereUntilTheFirstLogin()
    {
        HelperFile::setCartellaApp(QCoreApplication::applicationDirPath() + "/.."_L1); // that of the program itself
        ServizioEsempio servizio;
        servizio.impostazioniLogin = {{u"LOGIN_TIMEOUT"_s, u"600000"_s}};
        installa(servizio.getInstallazione());
        PonteGUI::setInstance(std::make_shared<PonteProva>());
        CicloProva::getInstance().avvioApplicazione();
        ResolverCatalogo::getInstance().apriSeChiuso();
        QCOMPARE(contaRighe(u"articoli"_s, u"prezzo > 0"_s), 141U);
        QVERIFY(contaRighe(u"soggetti"_s) > 0 && isFiguraPresente());
        QVERIFY(!CicloProva::getInstance().isApplicazioneAttiva());
        // One order is saved and another is open, with the catalogue's list in memory.
        for (const bool isSalvato : {true, false}) {
            Ordini::setOrdine(std::make_shared<Ordine>());
            ImmissioneProva::ordina(ImmissioneProva::tessera(u"AC009"_s), u"6"_s);
            if (isSalvato)
                Ordini::getOrdine()->salva();
        }
        QCOMPARE(contaRighe(u"righe"_s), 1U);
        Articoli::caricaArticoli();
        QVERIFY(!Articoli::isEmpty());

        const auto diario = std::make_shared<DiarioProva>();
        GestoreAccount::nuovoAccount(servizio.LOGIN, servizio.PASSWORD, diario);
        QCOMPARE(diario->attendi(), u""_s);
        QCOMPARE(contaRighe(u"articoli"_s) + contaRighe(u"soggetti"_s), 0U);
        QCOMPARE(contaRighe(u"ordini"_s) + contaRighe(u"righe"_s), 0U);
        QVERIFY(!Ordini::getOrdine() && !AntiCRASH::isOrdinePresente() && Articoli::isEmpty());
        QVERIFY(!isFiguraPresente());
    }
};

PROVA(PrimoCatalogoTest);
#include "PrimoCatalogoTest.moc"
