#include "Prova.h"

#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"

using namespace Qt::StringLiterals;

/// The system is looked at once a run, so Windows has a run of its own.
class PreferenzeWindowsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void theWindowsEntryWins()
    {
        Properties::testoSistema = [] { return u"Windows 11"_s; };
        Preferenze::setPreferenzaString(u"CAMPO", u"5"_s);
        Preferenze::setPreferenzaString(u"CAMPO_win", u"6"_s);
        QCOMPARE(Preferenze::getPreferenzaString(u"CAMPO", {}, true), u"6"_s);
        Preferenze::setPreferenzaString(u"CAMPO_WIN", u""_s);
        QCOMPARE(Preferenze::getPreferenzaString(u"CAMPO", u"altro"_s, true, u"OR"), u""_s);
        QCOMPARE(Preferenze::getPreferenzaUInt(u"CAMPO", 7), 7u);
        QCOMPARE(Preferenze::getTuttePreferenze().value(u"CAMPO"_s), u"5"_s); // a backup takes entries as stored
        Preferenze::setPreferenzaVuota(u"CAMPO", u"riempita"_s);
        QCOMPARE(Preferenze::getTuttePreferenze().value(u"CAMPO"_s), u"riempita"_s);
    }
};

PROVA(PreferenzeWindowsTest);
#include "PreferenzeWindowsTest.moc"
