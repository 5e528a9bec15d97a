// What the company's files say that no login understands.
#include "Esempio.h"
#include "ServizioEsempio.h"

#include <QFile>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
/// A setting's row in the handbook.
struct Voce
{
    QString chiave;
    bool isInizio = false; ///< a name or a number follows
    QString valori = {}; ///< what it takes, if that can be checked
    bool isPerDocumento = false;
};

QHash<QString, Voce> leggiManuale()
{
    static const QRegularExpression riga(u"^(?:\\| |- )`([^`]+)`(\\*?)(?:[^|]*\\| (0, 1|percent|amount)\\b)?"_s);
    QFile manuale(Esempio::getCartella() + "/../../docs/settings.md"_L1);
    if (!manuale.open(QIODevice::ReadOnly)) {
        qWarning("The settings can't be checked without %s", qPrintable(manuale.fileName()));
        return {};
    }
    QHash<QString, Voce> voci{{u"LANG_"_s, {u"LANG_"_s, true}}};
    while (!manuale.atEnd()) {
        const QString testo = QString::fromUtf8(manuale.readLine());
        if (const QRegularExpressionMatch trovata = riga.match(testo); trovata.hasMatch()) {
            voci.insert(trovata.captured(1), {trovata.captured(1), !trovata.captured(2).isEmpty(), trovata.captured(3),
                                              testo.contains("can differ by document type"_L1)});
        }
    }
    return voci;
}

/// None for a key that the application never reads. Any may end with a kind of device, and some with a type of
/// document.
std::optional<Voce> trova(const QHash<QString, Voce> &voci, const QString &chiave)
{
    static const QRegularExpression dispositivo(u"_(?:WIN|win|and|ios)$"_s);
    if (const auto voce = voci.constFind(chiave); voce != voci.cend())
        return *voce;
    const auto senzaFine = voci.constFind(chiave.section(u'_', 0, -2));
    if (senzaFine != voci.cend() && (senzaFine->isPerDocumento || chiave.contains(dispositivo)))
        return *senzaFine;
    for (const Voce &voce : voci) {
        if (voce.isInizio && chiave.startsWith(voce.chiave))
            return voce;
    }
    return {};
}

/// As the application reads them
QString getTesto(const pugi::xml_node &elemento, const char *nome)
{
    return QString::fromUtf8(elemento.child_value(nome)).trimmed();
}

void controllaImpostazioni(const pugi::xml_node &impostazioni)
{
    // A sign for the thousands would be read as a decimal one.
    static const QHash<QString, QRegularExpression> forme{
        {u"0, 1"_s, QRegularExpression(u"^[01]?$"_s)},
        {u"percent"_s, QRegularExpression(u"^(?:-?\\d+(?:[.,]\\d+)?)?$"_s)},
        {u"amount"_s, QRegularExpression(u"^(?:0[.,]\\d+|\\d+(?:[.,]\\d\\d?)?)?$"_s)}};
    const QHash<QString, Voce> voci = leggiManuale();
    for (const pugi::xml_node &impostazione : impostazioni.children("set")) {
        const QString chiave = getTesto(impostazione, "k");
        const QString valore = getTesto(impostazione, "v");
        const std::optional<Voce> voce = trova(voci, chiave);
        if (!voce && !voci.isEmpty())
            qWarning("impostazioni.xml: there is no setting %s", qPrintable(chiave));
        else if (voce && !forme.value(voce->valori).match(valore).hasMatch())
            qWarning("impostazioni.xml: %s is %s, not %s", qPrintable(chiave),
                     voce->valori == "0, 1"_L1 ? "0 or 1" : "a plain number", qPrintable(valore));
    }
}

void controllaUtenti(const pugi::xml_node &utenti)
{
    static const QRegularExpression impronta(u"^(?:[0-9a-f]{32}|[0-9a-f]{128})$"_s);
    static const QRegularExpression genere(u"^[ATCPD]$"_s);
    for (const pugi::xml_node &utente : utenti.children("user")) {
        const QString nome = getTesto(utente, "nome");
        const QString tipo = getTesto(utente, "tipo");
        if (!genere.match(tipo).hasMatch())
            qWarning("auth.xml: tipo of %s is A, T, C, P or D, not \"%s\"", qPrintable(nome), qPrintable(tipo));
        if (tipo != "D"_L1 && !impronta.match(getTesto(utente, "pass")).hasMatch()) // it may be the password itself
            qWarning("auth.xml: pass of %s is no digest", qPrintable(nome));
    }
}
} // namespace

void ServizioEsempio::controlla() const
{
    pugi::xml_document impostazioni, utenti;
    if (leggi(u"impostazioni.xml"_s, impostazioni))
        controllaImpostazioni(impostazioni.document_element());
    if (leggi(u"auth.xml"_s, utenti))
        controllaUtenti(utenti.document_element());
}
