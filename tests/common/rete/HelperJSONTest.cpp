#include "common/rete/HelperJSON.h"

#include "Prova.h"
#include "ServerProva.h"
#include "common/processi/ProgressListenerVuoto.h"

#include <QJsonArray>

using namespace Qt::StringLiterals;

class HelperJSONTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void readsMembersAsText_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("chiave");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("text") << uR"({"s":"C è"})"_s << u"s"_s << u"C è"_s;
        QTest::newRow("empty text") << uR"({"s":""})"_s << u"s"_s << u""_s;
        QTest::newRow("whole number") << uR"({"s":5})"_s << u"s"_s << u"5"_s;
        QTest::newRow("number") << uR"({"s":2.50})"_s << u"s"_s << u"2.5"_s;
        QTest::newRow("large number") << uR"({"s":1500000})"_s << u"s"_s << u"1500000"_s;
        QTest::newRow("boolean") << uR"({"s":false})"_s << u"s"_s << u"false"_s;
        QTest::newRow("null") << uR"({"s":null})"_s << u"s"_s << QString();
        QTest::newRow("missing") << uR"({"s":1})"_s << u"t"_s << u"no"_s;
        QTest::newRow("empty key") << uR"({"":1})"_s << u""_s << u"no"_s;
        QTest::newRow("null document") << u"null"_s << u"s"_s << u"no"_s;
        QTest::newRow("broken") << uR"({"s":1)"_s << u"s"_s << u"no"_s;
        QTest::newRow("no text") << QString() << u"s"_s << u"no"_s;
    }
    void readsMembersAsText()
    {
        QFETCH(QString, testo);
        QFETCH(QString, chiave);
        QFETCH(QString, atteso);
        const QString valore = HelperJSON::getValoreDaString(testo, chiave, u"no"_s);
        QCOMPARE(valore, atteso);
        QCOMPARE(valore.isNull(), atteso.isNull());
    }

    void setsAMember_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("new") << QString() << uR"({"t":"x"})"_s;
        QTest::newRow("others stay") << uR"({"a":1, "b":[2.5,null]})"_s << uR"({"a":1,"b":[2.5,null],"t":"x"})"_s;
        QTest::newRow("replaced") << uR"({"t":1})"_s << uR"({"t":"x"})"_s;
        QTest::newRow("broken") << uR"({"a":1)"_s << uR"({"t":"x"})"_s;
    }
    void setsAMember()
    {
        QFETCH(QString, testo);
        QTEST(HelperJSON::aggiungiValoreDaString(testo, u"t"_s, u"x"_s), "atteso");
    }

    void requestsAnswerWithAValue_data()
    {
        QTest::addColumn<QByteArray>("risposta");
        QTest::addColumn<QJsonValue>("atteso");
        QTest::newRow("object") << R"({"a": [1, "x"]})"_ba << QJsonValue(QJsonObject{{u"a"_s, QJsonArray{1, u"x"_s}}});
        QTest::newRow("bare value") << "true"_ba << QJsonValue(true);
        QTest::newRow("written by hand") << "/* v1 */ {\"a\": [1, 2,], // two\n \"b\": \"//,]\\\",}\", }"_ba
                                         << QJsonValue(
                                                QJsonObject{{u"a"_s, QJsonArray{1, 2}}, {u"b"_s, u"//,]\",}"_s}});
        // A server may send anything, and the window waits for this.
        QTest::newRow("comments without an end")
            << '[' + ",/*"_ba.repeated(1'000'000) << QJsonValue(QJsonValue::Undefined);
        QTest::newRow("no JSON") << "<html>"_ba << QJsonValue(QJsonValue::Undefined);
        QTest::newRow("empty") << ""_ba << QJsonValue(QJsonValue::Undefined);
    }
    void requestsAnswerWithAValue()
    {
        QFETCH(QByteArray, risposta);
        QFETCH(QJsonValue, atteso);
        ServerProva server;
        server.setRisposta(u"/j"_s, {.corpo = risposta});
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        QList<QJsonValue> esiti;
        listener->setFunctionSetDati([&](const std::any &dati) { esiti.append(std::any_cast<QJsonValue>(dati)); });
        listener->setFunctionErrore([&](const Errore &) { esiti.append(QJsonValue::Undefined); });

        const auto richiesta = HelperJSON::crea(listener);
        richiesta->setListener({});
        richiesta->getOggettoDaOggetto(server.url(u"/j"_s), QJsonObject{{u"id"_s, 7}});
        QTRY_COMPARE(esiti, QList<QJsonValue>{atteso});
        QCOMPARE(server.richieste.first().corpo, R"({"id":7})"_ba);
    }
};

PROVA(HelperJSONTest);
#include "HelperJSONTest.moc"
