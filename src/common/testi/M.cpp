#include "common/testi/M.h"

#include "common/HelperNumber.h"
#include "common/eccezioni/GestoreEccezioni.h"
#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/DefinizioniCommon.h"
#include "common/preferenze/Preferenze.h"

#include <QDateTime>
#include <QDir>
#include <QScopeGuard>

#include <algorithm>
#include <optional>
#include <unordered_map>

using namespace Qt::StringLiterals;

namespace {
using Testi = std::vector<std::pair<QString, QString>>;

/// Finds a text by a key that is no QString.
struct HashTesto
{
    using is_transparent = void;
    size_t operator()(QStringView testo) const { return qHash(testo); }
};

/// A language file as last read. One that can't be read has no language.
struct FileLingua
{
    QString percorso;
    qint64 dimensione = 0;
    QDateTime modificato;
    QString lingua;
    double priorita = 0;
    Testi testi;
};

constexpr QStringView LINGUA_PREDEFINITA = u"it";

std::unordered_map<QString, QString, HashTesto, std::equal_to<>> tabella;
std::unordered_map<QString, QStringList, HashTesto, std::equal_to<>> traduzioni; // of the keys asked for
std::vector<FileLingua> fileLetti;
std::optional<QString> linguaCorrente;
std::shared_ptr<M> istanza;
std::function<void()> alCambioTesti;
bool isInCaricamento = false;
bool isCaricata = false; // also after a load that found nothing: the next one is up to a reload

/// The texts that the company gives in its settings, as "KEY=text".
Testi getPersonalizzati()
{
    Testi testi;
    for (const QString &valore : Preferenze::getPreferenzeNumerate(u"LANG_"_s, 0, 999)) {
        if (valore.count(u'=') == 1)
            testi.emplace_back(valore.section(u'=', 0, 0), valore.section(u'=', 1));
    }
    return testi;
}

void leggiFile(FileLingua &file)
{
    const DocumentoXML documento = HelperXML::getXMLdaFileSincrono(file.percorso);
    const ElementoXML radice = documento->document_element();
    for (const ElementoXML &testo : radice.children())
        if (testo.type() == pugi::node_element)
            file.testi.emplace_back(QString::fromUtf8(testo.name()), HelperXML::getTesto(testo));
    file.priorita = HelperNumber::parse(QString::fromUtf8(radice.attribute("priority").value()));
    file.lingua = QString::fromUtf8(radice.attribute("id").value());
}

/// Reads the files that are new or changed; returns what went wrong with them.
std::vector<Errore> aggiornaFile()
{
    std::vector<Errore> errori;
    std::vector<FileLingua> aggiornati;
    const QDir cartella(HelperFile::getCartellaApp() + u"/lang"_s);
    for (const QFileInfo &info : cartella.entryInfoList({u"*.xml"_s}, QDir::Files, QDir::Name)) {
        const auto letto = std::ranges::find(fileLetti, info.filePath(), &FileLingua::percorso);
        if (letto != fileLetti.end() && letto->dimensione == info.size() && letto->modificato == info.lastModified()) {
            aggiornati.push_back(std::move(*letto));
            continue;
        }
        FileLingua &file = aggiornati.emplace_back();
        file.percorso = info.filePath();
        file.dimensione = info.size();
        file.modificato = info.lastModified();
        try {
            leggiFile(file);
        } catch (const std::exception &eccezione) {
            errori.emplace_back(info.fileName() + u": "_s + Errore::da(eccezione).messaggio());
        }
    }
    fileLetti = std::move(aggiornati);
    return errori;
}

/// The files of a language, the one that has the last word at the end.
std::vector<const FileLingua *> getFile(QStringView lingua)
{
    std::vector<const FileLingua *> scelti;
    for (const FileLingua &file : fileLetti)
        if (file.lingua == lingua)
            scelti.push_back(&file);
    std::ranges::stable_sort(scelti, {}, &FileLingua::priorita);
    return scelti;
}

/// A key's text in every language. The company's own stands for them all.
QStringList getTraduzioni(QStringView chiave)
{
    QStringList testi{M::m(chiave)};
    const auto isSuo = [chiave](const auto &voce) { return voce.first == chiave && !voce.second.isEmpty(); };
    if (std::ranges::any_of(getPersonalizzati(), isSuo))
        return testi;
    for (const FileLingua &file : fileLetti)
        if (const auto voce = std::ranges::find_if(file.testi, isSuo); voce != file.testi.end())
            testi.append(voce->second);
    return testi;
}

void aggiungi(const Testi &testi)
{
    for (const auto &[chiave, testo] : testi)
        tabella.insert_or_assign(chiave, testo);
}
} // namespace

QString M::m(QStringView chiave)
{
    if (tabella.empty() && !isCaricata) {
        try {
            inizializza();
        } catch (const std::exception &eccezione) {
            GestoreEccezioni::gestisciEccezioneNascosta(eccezione);
        }
    }
    const auto trovato = tabella.find(chiave);
    return trovato == tabella.end() || trovato->second.isEmpty() ? chiave.toString() : trovato->second;
}

bool M::isTestoDi(QStringView chiave, QStringView testo)
{
    auto trovate = traduzioni.find(chiave);
    if (trovate == traduzioni.end())
        trovate = traduzioni.emplace(chiave.toString(), getTraduzioni(chiave)).first;
    return trovate->second.contains(testo);
}

QString M::getLingua()
{
    if (!linguaCorrente) {
        const QString scelta =
            Preferenze::getPreferenzaString(DefinizioniCommon::LINGUA, LINGUA_PREDEFINITA.toString());
        // That first look into the settings may itself have set the language.
        if (!linguaCorrente)
            linguaCorrente = scelta.trimmed().toLower();
    }
    return *linguaCorrente;
}

void M::setLingua(const QString &codice)
{
    if (codice.isEmpty())
        return;
    const QString lingua = codice.trimmed().toLower();
    Preferenze::setPreferenzaString(DefinizioniCommon::LINGUA, lingua);
    if (linguaCorrente == lingua)
        return;
    linguaCorrente = lingua;
    dimentica();
}

void M::dimentica()
{
    tabella.clear();
    traduzioni.clear();
    isCaricata = false;
    if (alCambioTesti)
        alCambioTesti();
}

void M::setAlCambio(std::function<void()> avviso)
{
    alCambioTesti = std::move(avviso);
}

void M::inizializza()
{
    if (isInCaricamento)
        return;
    isInCaricamento = true;
    const auto fine = qScopeGuard([] {
        traduzioni.clear();
        isInCaricamento = false;
        isCaricata = true;
    });
    // The settings first: reading them may switch the account, and with it the language.
    const Testi personalizzati = getPersonalizzati();
    const QString lingua = getLingua();
    const std::vector<Errore> errori = aggiornaFile();
    if (!fileLetti.empty()) {
        auto scelti = getFile(lingua);
        if (scelti.empty())
            scelti = getFile(LINGUA_PREDEFINITA);
        for (const FileLingua *file : scelti)
            aggiungi(file->testi);
        aggiungi(personalizzati);
    }
    for (const Errore &errore : errori)
        GestoreEccezioni::gestisciEccezioneNascosta(errore);
}

std::shared_ptr<M> M::getInstance()
{
    if (!istanza)
        istanza = std::make_shared<M>();
    return istanza;
}

void M::setInstance(std::shared_ptr<M> nuova)
{
    istanza = std::move(nuova);
}
