/*
 * Spoils valid data by the draws of one seeded generator, so a seed repeats its damage as long as
 * the calls come in the same order. The content decides whether the bytes, the XML tree, the JSON
 * tree or the lines are worked on, and all but the byte routine take new contents from getValore.
 * Templates and settings are not spoilt but made up, from the names in Vocabolario. What is done
 * is counted by kind in the shared conti.
 */
#include "Mutatore.h"

#include "Vocabolario.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>

#include <pugixml.hpp>

#include <sstream>

using namespace Qt::StringLiterals;

namespace {
// Split at the spaces, so the one at the end of a literal is needed: without it two entries would
// join. An entry listed twice, as 1 is, comes up twice as often.
const QByteArrayList NUMERI = "0 1 1 2 3 -1 -0 0.5 1,5 100 101 -100 0.0000001 1e-320 1e308 -1e308 1e999 NaN Infinity "
                              "-Infinity 0x10 65536 2147483647 2147483648 -2147483648 4294967295 1e15 "
                              "9223372036854775807 -9223372036854775808 99999999999999999999 20260231 99991231 "
                              "8640000000000001"_ba.split(' ');
/// No path here does harm, should the application follow it.
const QByteArrayList PAROLE =
    "~ ~'~\"~' OR 1=1 --~%_~\\~?~:a~%1 %2~$1\\1~(~[~]~[[desc]]~{~*~(a*)*b~<b>&amp;<img src=x>~"
    "]]>~../fuori~..\\fuori~/dev/null/x~a/b~file:///dev/null~,~,,,,~;~;;~|~||||||~=~1=2;2=1~"
    "+~10+5+~M10+Q-5+~M100+Q1e308~_~a,b,a~1,1,1~0,0,L~-1,1e9,R~1|2|3|4|5|6~PK1,0~91 181~"
    "NaN NaN~\n~a\r\nb~\t~\xf0\x9f\x98\x80~\xe2\x80\xae\xd8\xa7~\xef\xb7\x90~\xed\xa0\x80~\xff~"
    "{}~[]~{\"s\":[]}~null~true~UO001~UO001,UO002~C001~NEGOZI~Uomo~#zz~campo1~numerico1~"
    "a|b|c~1,2~10=5;20=8~a;campo1;1~.*~OR~PZ"_ba.split('~');
// getModello puts a value for each # and a tag for each @. No option may hold a space, since the
// list is split there.
const QStringList OPZIONI =
    u";default=# ;limit=# ;limitf=#;limitv=0 ;limitf=9;limitv=#;limitr=1 ;remove=# "
    ";regexs=#;regexr=#;regexend ;regexs=(.*);regexr=$1$1$2;regexm=1;regexend "
    ";regexs=x*;regexr=#;regexend ;if={@};else=#;endif ;if=#;else={@};endif ; ;if=;endif"_s.split(u' ');

void conta(const char *genere)
{
    ++Mutatore::conti[QLatin1StringView(genere)];
}

void raccogli(pugi::xml_node nodo, QList<pugi::xml_node> &elementi)
{
    for (pugi::xml_node figlio : nodo.children()) {
        // The new entry is passed by value, so the list may grow and move its contents during the
        // recursion. Parents come before their children.
        if (figlio.type() == pugi::node_element)
            raccogli(elementi.emplaceBack(figlio), elementi);
    }
}
} // namespace

QByteArray Mutatore::muta(const QByteArray &valido)
{
    // A zero byte means binary content. One text in eight is treated as bytes too, so that broken
    // syntax also occurs.
    if (valido.contains('\0') || unaSu(8))
        return mutaByte(valido);
    // What only looks like XML fails to load and goes on to the next tests.
    if (pugi::xml_document xml; valido.startsWith('<') && xml.load_buffer(valido.constData(), size_t(valido.size()))) {
        mutaXML(xml.document_element());
        std::ostringstream testo;
        xml.print(testo, "", pugi::format_raw);
        return QByteArray::fromStdString(testo.str());
    }
    // The mutated root may be a plain string or number, which QJsonDocument can't hold. It is
    // therefore wrapped in an array whose brackets are cut off again: [{"a":1}] becomes {"a":1}.
    if (const QJsonDocument json = QJsonDocument::fromJson(valido); json.isObject())
        return QJsonDocument(QJsonArray{mutaJSON(json.object())}).toJson(QJsonDocument::Compact).mid(1).chopped(1);
    return mutaRighe(valido);
}

QByteArray Mutatore::getValore(const QByteArray &valido)
{
    // Only the first character counts: "18 bis" is a number here, "-5" and an empty value are not.
    // The cast is needed because isdigit is undefined for negative characters.
    const bool isNumero = !valido.isEmpty() && isdigit(uchar(valido.front()));
    // A number gives way to another number three times in four, other text once in three.
    if (isNumero ? !unaSu(4) : unaSu(3))
        return uno(NUMERI);
    // The W keeps the piece from being empty, so the repetition always yields a long value, cut at
    // 20,000 bytes.
    if (unaSu(12))
        return QByteArray(valido + uno(PAROLE) + 'W').repeated(unaSu(2) ? 30 : 500).left(20'000);
    // The limit is one more than the size, so the word can also go at the very end.
    return unaSu(4) ? QByteArray(valido).insert(sotto(valido.size() + 1), uno(PAROLE)) : uno(PAROLE);
}

QString Mutatore::getModello()
{
    conta("templates made");
    const Vocabolario &parole = Vocabolario::get();
    const auto tag = [&] {
        if (unaSu(10)) // another template, or this very one
            return QString(uno(QStringList{u"p_"_s, u"m_"_s}) + uno(parole.chiavi.filter(u"DESCRIZIONE"_s)));
        // Now and then a tag keeps its first three letters and gets a number from -1 to 10.
        return unaSu(10) ? QString(uno(parole.tag).left(3) + QString::number(sotto(12) - 1)) : uno(parole.tag);
    };
    QString modello;
    for (int pezzi = 1 + sotto(10); pezzi > 0; --pezzi) {
        modello += u'[' + tag();
        while (unaSu(3)) {
            for (const QChar segno : uno(OPZIONI))
                modello += segno == u'#' ? QString::fromUtf8(getValore().left(40)) : segno == u'@' ? tag() : segno;
        }
        // One tag in twelve is followed by a value in place of its bracket, and so may stay open.
        modello += unaSu(12) ? QString::fromUtf8(getValore()) : u"] "_s;
    }
    return unaSu(30) ? u"CATALOGO1"_s : modello;
}

QMap<QString, QString> Mutatore::getImpostazioni(int numero, const QString &filtro)
{
    const Vocabolario &parole = Vocabolario::get();
    // An empty filter matches all keys. Another one must match at least one key when numero is
    // above 0, as uno can't draw from an empty list.
    const QStringList chiavi = parole.chiavi.filter(QRegularExpression(filtro));
    QMap<QString, QString> voci;
    // A key drawn again overwrites its value, so the result can have fewer entries than numero.
    while (numero-- > 0) {
        conta("settings changed");
        QString chiave = uno(chiavi);
        if (chiave.endsWith("COLONNE"_L1)) {
            // Up to 11 columns are set under the key with their name added. The bare key then
            // still gets a value below.
            for (int colonne = sotto(12); colonne > 0; --colonne)
                voci[chiave + uno(parole.colonne)] = QString::fromUtf8(
                    unaSu(4) ? getValore() : QByteArray((unaSu(3) ? uno(NUMERI) : "40") + ',' + uno(NUMERI) + ",R"));
        } else if (parole.radici.contains(chiave) ? !unaSu(4) : unaSu(30)) {
            chiave += QString::number(sotto(3));
        }
        // The key is looked up with the digit that it may have got above, so a suffixed one can
        // fall to the later cases.
        if (parole.interruttori.contains(chiave))
            voci[chiave] = unaSu(4) ? u"0"_s : u"1"_s;
        else if (parole.numeri.contains(chiave))
            voci[chiave] = QString::fromUtf8(uno(NUMERI));
        else if (chiave.contains("DESCRIZIONE"_L1) ? !unaSu(4) : unaSu(20))
            voci[chiave] = getModello();
        else if (unaSu(5))
            voci[chiave] = unaSu(6) ? u"0"_s : u"1"_s;
        else
            voci[chiave] = unaSu(8) ? uno(parole.codici) : QString::fromUtf8(getValore(unaSu(2) ? "1" : ""));
    }
    return voci;
}

QByteArray Mutatore::mutaByte(QByteArray byte)
{
    // The array may be cut to nothing on the way, and then there is no position left to draw.
    for (int volte = 1 + sotto(unaSu(2) ? 3 : 20); volte > 0 && !byte.isEmpty(); --volte) {
        conta("bytes flipped, cut or doubled");
        const int posto = sotto(unaSu(3) ? std::min<qsizetype>(byte.size(), 200) : byte.size()); // headers say most
        switch (sotto(16)) {
        case 0:
            byte.truncate(posto);
            break;
        case 1:
            byte.insert(posto, byte.mid(posto, sotto(200)));
            break;
        case 2:
            byte.remove(posto, sotto(200));
            break;
        case 3:
        case 4:
            // The _ba literals keep their zero bytes, where a plain C string would end at the
            // first.
            byte.replace(posto, 2, uno(QByteArrayList{"\0\0"_ba, "\xff\xff"_ba, "\x7f\xff"_ba}));
            break;
        default:
            // The shift binds tighter than the XOR, so exactly one bit flips: 'A', 0x41, with bit
            // 1 becomes 'C', 0x43.
            byte[posto] = char(byte[posto] ^ 1 << sotto(8));
        }
    }
    return byte;
}

QByteArray Mutatore::mutaRighe(const QByteArray &testo)
{
    QByteArrayList righe = testo.split('\n');
    for (int volte = getQuante(testo.size() / 10); volte > 0 && !righe.isEmpty(); --volte) {
        const int posto = sotto(righe.size());
        if (unaSu(4)) {
            conta("lines dropped, repeated or swapped");
            const QByteArray altra = uno(righe);
            // A third each for removing, inserting a copy and moving to the front. The void cast
            // is there because insert returns an iterator and the other branches nothing.
            unaSu(3) ? righe.removeAt(posto) : unaSu(2) ? void(righe.insert(posto, altra)) : righe.move(posto, 0);
            continue;
        }
        conta("fields of a line replaced or dropped");
        QByteArrayList campi = righe[posto].split('|');
        const int campo = sotto(campi.size());
        unaSu(10) ? campi.removeAt(campo) : campi.replace(campo, unaSu(6) ? uno(campi) : getValore(campi[campo]));
        righe[posto] = campi.join('|');
    }
    return righe.join('\n');
}

void Mutatore::mutaXML(pugi::xml_node radice)
{
    // The handles are gathered once, so no node may be destroyed while the loop runs. Copies made
    // on the way are not drawn.
    QList<pugi::xml_node> elementi{radice};
    raccogli(radice, elementi);
    for (int volte = getQuante(elementi.size()); volte > 0; --volte) {
        pugi::xml_node nodo = uno(elementi);
        // The root stands in as its own parent, so that nothing is added outside it.
        pugi::xml_node genitore = nodo == radice ? nodo : nodo.parent();
        const int dado = sotto(20);
        conta(dado < 8    ? "XML values replaced"
              : dado < 11 ? "XML values that name their own or another record"
              : dado < 15 ? "XML records given further fields"
                          : "XML elements dropped, repeated, nested or swapped");
        if (dado < 8) {
            nodo.text() = getValore(nodo.child_value()).constData();
        } else if (dado < 11) {
            const pugi::xml_node record = uno(QList{genitore, genitore.parent(), genitore.next_sibling()});
            // The text is copied first, because child_value points into the document that the
            // assignment changes. A missing record gives an empty text.
            nodo.text() = QByteArray(record.child_value(uno(QList{"id", "cod", nodo.name()}))).constData();
        } else if (dado < 15) {
            aggiungiCampi(genitore);
        } else if (dado == 15) {
            nodo.set_name("tolto"); // it goes at the end: others may lie in it
        } else if (dado == 16) {
            // Only an element with fewer than ten descendants may be copied 100 times, which keeps
            // the document from exploding.
            const bool isPiccolo = nodo != radice && nodo.select_nodes(".//*").size() < 10;
            for (int copie = isPiccolo && unaSu(4) ? 100 : 1; copie > 0; --copie)
                genitore.append_copy(nodo);
        } else if (dado == 17) {
            genitore.append_copy(unaSu(2) ? genitore : uno(elementi));
        } else if (dado == 18) {
            // pugixml refuses to move a node into its own descendants, and the tree then stays as
            // it is.
            genitore.prepend_move(uno(elementi));
        } else if (unaSu(4)) {
            // One draw in 80 gets here: a chain of 50,000 nested elements, for code that recurses.
            for (int livelli = 50'000; livelli > 0; --livelli)
                genitore = genitore.append_child(genitore.name());
        }
    }
    // Searched anew after each removal, since a removed element takes along those inside it. A
    // renamed root is not found by this path and stays.
    for (pugi::xml_node tolto; (tolto = radice.select_node(".//tolto").node());)
        tolto.parent().remove_child(tolto);
}

/// From the file that knows most of the fields that it has.
void Mutatore::aggiungiCampi(pugi::xml_node record)
{
    const auto getNoti = [record](const QStringList &nomi) {
        return std::ranges::count_if(nomi, [record](const QString &nome) { return record.child(qPrintable(nome)); });
    };
    const QList<QStringList> &campi = Vocabolario::get().campi;
    // Of files that know equally many fields the first is taken.
    const QStringList nomi = unaSu(5) ? uno(campi) : *std::ranges::max_element(campi, {}, getNoti);
    for (int volte = nomi.isEmpty() ? 0 : 1 + sotto(8); volte > 0; --volte) {
        const QByteArray valore =
            unaSu(5) ? QByteArray(record.child_value(unaSu(2) ? "cod" : "id")) : getValore(unaSu(2) ? "1" : "");
        // Put in front, because child() returns the first match: the new field hides an older one
        // of the same name.
        record.prepend_child(qPrintable(uno(nomi))).text() = valore.constData();
    }
}

QJsonValue Mutatore::mutaJSON(const QJsonValue &valore)
{
    // A container is replaced once in ten, so the damage mostly goes deeper. A plain value is
    // replaced every second time.
    if (unaSu(valore.isObject() || valore.isArray() ? 10 : 2)) {
        conta("JSON values replaced, dropped or nested");
        const QString testo = QString::fromUtf8(getValore(valore.toString().toUtf8()));
        // The text stands three times to be drawn more often. Undefined, when inserted into an
        // object, removes the key.
        return uno(QList<QJsonValue>{testo, testo, testo, uno(NUMERI).toDouble(), true, QJsonValue(), QJsonObject(),
                                     QJsonArray{valore, valore}, QJsonValue::Undefined});
    }
    if (valore.isArray()) {
        QJsonArray voci;
        for (const QJsonValue &voce : valore.toArray())
            voci += mutaJSON(voce);
        return voci;
    }
    QJsonObject oggetto = valore.toObject();
    // keys() returns a list of its own, so entries may vanish from the object during the loop.
    for (const QString &nome : oggetto.keys())
        oggetto.insert(nome, mutaJSON(oggetto.value(nome)));
    // A plain value that was spared gets here too, with an empty object beside it, and is returned
    // unchanged.
    return valore.isObject() ? oggetto : valore;
}
