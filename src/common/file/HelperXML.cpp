#include "common/file/HelperXML.h"

#include "common/Ganci.h"
#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/file/HelperFile.h"
#include "common/file/ScrittoreXML.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "common/processi/Esito.h"
#include "common/processi/Sfondo.h"
#include "common/rete/HelperURL.h"
#include "common/testi/HtmlEntities.h"
#include "common/testi/M.h"

#include <QRegularExpression>
#include <QScopedValueRollback>
#include <QStringDecoder>
#include <QUrl>

#include <cstring>

using namespace Qt::StringLiterals;

namespace {
/// A text of an element without other content lives in the element itself, which spares half of the nodes.
constexpr unsigned LETTURA = pugi::parse_default | pugi::parse_trim_pcdata | pugi::parse_embed_pcdata;

/// The parser leaves all names and texts in the bytes that it read, so they stay with the document.
struct DocumentoConByte
{
    QByteArray byte;
    pugi::xml_document documento;
};

QByteArray getUtf8(QByteArray dati)
{
    if (dati.startsWith("\xFF\xFE") || dati.startsWith("\xFE\xFF"))
        return QString(QStringDecoder(QStringDecoder::Utf16).decode(dati)).toUtf8();
    return HelperFile::getUtf8(std::move(dati));
}

Errore getErroreCorrotto(const Errore &errore)
{
    return Errore(M::m(M::ERRORE_XML_CORROTTO) + u": "_s + errore.messaggio());
}

DocumentoXML analizzaOSpiega(QByteArray dati)
{
    try {
        return HelperXML::analizza(std::move(dati));
    } catch (const Errore &errore) {
        throw getErroreCorrotto(errore);
    }
}

DocumentoXML analizzaEDecifra(QByteArray dati)
{
    return HelperXML::decifra(analizzaOSpiega(std::move(dati)));
}

const HelperXML::FunzioneNonNumero *nonNumeroInAscolto = nullptr;

/// A value that its field can't take, for whoever listens.
void segnala(const ElementoXML &elemento, const char *nome, const QString &testo, bool isSenzaNumero = false)
{
    if (nonNumeroInAscolto)
        (*nonNumeroInAscolto)(elemento, nome, testo, isSenzaNumero);
}

/// Names the record in which the parser has stopped by its code: another field may be a password.
QString getPostoErrore(const ElementoXML &radice)
{
    const ElementoXML record = radice.last_child();
    const QString codice = QString::fromUtf8(record.child(record.child("art") ? "art" : "cod").text().get()).left(50);
    return codice.isEmpty() ? codice : u" (%1 %2)"_s.arg(QString::fromUtf8(record.name()), codice);
}

/// The namespace of a prefix, "" for none, where an element stands.
const char *getNamespace(ElementoXML elemento, const char *attributo)
{
    for (; elemento; elemento = elemento.parent())
        if (const pugi::xml_attribute dichiarato = elemento.attribute(attributo))
            return dichiarato.value();
    return "";
}

/// The element itself or the next one beside it that has the name and no namespace.
ElementoXML getSenzaNamespace(ElementoXML elemento, const char *nome)
{
    while (elemento && *getNamespace(elemento, "xmlns"))
        elemento = elemento.next_sibling(nome);
    return elemento;
}

ElementoXML getPrimo(const ElementoXML &elemento, const char *nome)
{
    return getSenzaNamespace(elemento.child(nome), nome);
}

ElementoXML getProssimo(const ElementoXML &elemento, const char *nome)
{
    return getSenzaNamespace(elemento.next_sibling(nome), nome);
}

/// The text of the children of that name, of which the first is given.
QString getTestoFigli(const ElementoXML &primo, const char *nome)
{
    ElementoXML altro = getProssimo(primo, nome);
    if (!altro)
        return HelperXML::getTesto(primo);
    QStringList markup(HelperXML::getMarkup(primo));
    for (; altro; altro = getProssimo(altro, nome))
        markup << HelperXML::getMarkup(altro);
    return markup.join(u'\n');
}

/// The text in an enciphered document; none for any other.
std::optional<QString> apriBusta(const DocumentoXML &documento)
{
    const ElementoXML busta = getPrimo(documento->document_element(), "encryptedData");
    const QString cifrato = busta ? getTestoFigli(busta, "encryptedData") : QString();
    if (cifrato.isEmpty())
        return {};
    if (!Ganci::get().decifra)
        throw Errore(M::m(M::ERRORE_DATI_NON_XML));
    return Ganci::get().decifra(cifrato);
}
} // namespace

DocumentoXML HelperXML::analizza(QByteArray dati)
{
    const auto letto = std::make_shared<DocumentoConByte>();
    letto->byte = getUtf8(std::move(dati));
    const DocumentoXML documento(letto, &letto->documento);
    const bool isVuoto = std::all_of(letto->byte.cbegin(), letto->byte.cend(),
                                     [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
    if (isVuoto)
        return documento;
    const auto esito =
        documento->load_buffer_inplace(letto->byte.data(), size_t(letto->byte.size()), LETTURA, pugi::encoding_utf8);
    if (!esito)
        throw Errore(QString::fromLatin1(esito.description()) + getPostoErrore(documento->document_element()));
    if (documento->first_child().next_sibling())
        throw Errore(u"More than one root element"_s);
    return documento;
}

DocumentoXML HelperXML::getXMLdaStringSincrono(const QString &dati)
{
    return analizzaEDecifra(dati.toUtf8());
}

DocumentoXML HelperXML::getXMLdaFileSincrono(const QString &file)
{
    return analizzaEDecifra(HelperFile::getByteArray(file));
}

void HelperXML::getXMLdaPercorsoFile(const ProgressListenerPtr &listener, const QString &percorsoFile)
{
    struct Lettura
    {
        DocumentoXML documento;
        Errore errore;
        bool isCorrotto = false;
    };
    // Reading and parsing leave the application's thread free.
    const auto analizzaDietro = [listener](const std::function<QByteArray()> &leggi) {
        const auto lavoro = [leggi]() -> Lettura {
            bool isLetto = false;
            try {
                QByteArray dati = leggi();
                isLetto = true;
                return {analizza(std::move(dati)), Errore()};
            } catch (const std::exception &eccezione) {
                return {{}, Errore::da(eccezione), isLetto};
            }
        };
        Sfondo::esegui(lavoro, [listener](const Lettura &lettura) {
            if (lettura.documento)
                listener->setDati(lettura.documento);
            else
                listener->errore(lettura.isCorrotto ? getErroreCorrotto(lettura.errore) : lettura.errore);
        });
    };

    const QUrl indirizzo(percorsoFile);
    if (indirizzo.scheme() != u"http"_s && indirizzo.scheme() != u"https"_s) {
        const QString file = indirizzo.isLocalFile() ? indirizzo.toLocalFile() : percorsoFile;
        analizzaDietro([file] { return HelperFile::getByteArray(file); });
        return;
    }
    HelperURL(Esito().inoltra(listener).dati<QString>([analizzaDietro](const QString &testo) {
        analizzaDietro([testo] { return testo.toUtf8(); });
    })).getStringdaUrl(percorsoFile);
}

DocumentoXML HelperXML::decifra(const DocumentoXML &documento)
{
    const std::optional<QString> contenuto = apriBusta(documento);
    return contenuto ? analizza(contenuto->toUtf8()) : documento;
}

QString HelperXML::getInChiaro(const QString &dati)
{
    return apriBusta(analizzaOSpiega(dati.toUtf8())).value_or(dati);
}

void HelperXML::controllaElenco(const ElementoXML &radice)
{
    const auto isElemento = [](const ElementoXML &figlio) { return figlio.type() == pugi::node_element; };
    const auto isLeggibile = [&](const ElementoXML &figlio) {
        return isElemento(figlio) && !std::strchr(figlio.name(), ':') && !*getNamespace(figlio, "xmlns");
    };
    const bool isErrore = QByteArrayView(radice.name()).compare("error", Qt::CaseInsensitive) == 0;
    const bool isConElementi = bool(radice.find_child(isElemento));
    if (isErrore || (!isConElementi && (!radice || *radice.text().get())))
        throw getErroreCorrotto(Errore(u"error"_s));
    if (isConElementi && !radice.find_child(isLeggibile))
        throw getErroreCorrotto(Errore(u"xmlns"_s));
}

bool HelperXML::isPaginaWeb(const QString &inizio)
{
    static const QRegularExpression pagina(
        uR"(\A[\s\x{feff}]*(?:(?><\?.*?\?>|<!--.*?-->)\s*)*<(?:!doctype\s+html|html|head|body|meta|title|script|center)"
        uR"(|div|pre|h[1-3]|p|br?)[\s/>])"_s,
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption);
    return inizio.contains(pagina);
}

QString HelperXML::getString(const ElementoXML &elemento, const char *nome, const QString &predefinito)
{
    const ElementoXML figlio = getPrimo(elemento, nome);
    if (!figlio)
        return predefinito;
    const QString testo = getTestoFigli(figlio, nome);
    return PreferenzeStaticheCommon::isXMLDecodificaHTML ? HtmlEntities::decode(testo) : testo;
}

double HelperXML::getNumber(const ElementoXML &elemento, const char *nome, double predefinito)
{
    const ElementoXML figlio = getPrimo(elemento, nome);
    if (!figlio)
        return predefinito;
    const QString testo = getTestoFigli(figlio, nome);
    const double numero = HelperNumber::parseRigoroso(testo);
    if (std::isnan(numero) || (testo.isEmpty() && predefinito != 0)) // an empty element is 0, whatever a missing one is
        segnala(elemento, nome, testo, std::isnan(numero));
    return numero;
}

qint32 HelperXML::getInt(const ElementoXML &elemento, const char *nome, qint32 predefinito)
{
    const QString testo = getString(elemento, nome, QString()); // the text of a child is never null
    if (testo.isNull())
        return predefinito;
    const double numero = HelperNumber::parseRigoroso(testo);
    if (std::isnan(numero))
        segnala(elemento, nome, testo);
    return HelperNumber::getIntRigoroso(numero);
}

bool HelperXML::getBoolean(const ElementoXML &elemento, const char *nome, bool predefinito)
{
    const QString testo = getString(elemento, nome);
    if (testo == u"1"_s || testo == u"true"_s)
        return true;
    if (testo == u"0"_s || testo == u"false"_s)
        return false;
    if (!testo.isEmpty())
        segnala(elemento, nome, testo);
    return predefinito;
}

qint64 HelperXML::getDate(const ElementoXML &elemento, const char *nome, qint64 predefinito)
{
    constexpr double PRIMO_PLAUSIBILE = 1e11; // in 1973; seconds and 20260131 are below it
    const double momento = getNumber(elemento, nome, double(predefinito));
    if (momento != 0 && momento < PRIMO_PLAUSIBILE)
        segnala(elemento, nome, HelperNumber::getTesto(momento));
    return HelperDate::getDate(momento);
}

QStringList HelperXML::getMultiString(const ElementoXML &elemento, const char *nome)
{
    QStringList testi;
    for (ElementoXML figlio = getPrimo(elemento, nome); figlio; figlio = getProssimo(figlio, nome))
        testi << HtmlEntities::decode(getTesto(figlio));
    return testi;
}

void HelperXML::controllaNumeri(const std::function<void()> &lettura, const FunzioneNonNumero &nonNumero)
{
    const QScopedValueRollback ascolto(nonNumeroInAscolto, &nonNumero);
    lettura();
}

QList<ElementoXML> HelperXML::getListaElementi(const ElementoXML &elemento, const char *nome)
{
    const char *separatore = std::strstr(nome, "::");
    if (!separatore)
        return getListaElementi2(elemento, nome);
    const std::string spazio(nome, separatore);
    const std::string locale(separatore + 2);
    QList<ElementoXML> lista;
    for (const ElementoXML &figlio : elemento.children()) {
        const std::string_view intero = figlio.name();
        const size_t punti = intero.find(':');
        const bool isPrefisso = punti != std::string_view::npos;
        if ((isPrefisso ? intero.substr(punti + 1) : intero) != locale)
            continue;
        const std::string attributo = isPrefisso ? "xmlns:" + std::string(intero.substr(0, punti)) : "xmlns";
        if (getNamespace(figlio, attributo.c_str()) == spazio)
            lista << figlio;
    }
    return lista;
}

QList<ElementoXML> HelperXML::getListaElementi2(const ElementoXML &elemento, const char *nome)
{
    QList<ElementoXML> lista;
    for (ElementoXML figlio = getPrimo(elemento, nome); figlio; figlio = getProssimo(figlio, nome))
        lista << figlio;
    return lista;
}

ElementoXML HelperXML::getFiglioXML(const ElementoXML &elemento, const char *nome)
{
    return getListaElementi(elemento, nome).value(0);
}

QString HelperXML::getTesto(const ElementoXML &elemento)
{
    QByteArrayView testo = QByteArrayView(elemento.value()).trimmed();
    QByteArray unito;
    for (const ElementoXML &figlio : elemento.children()) {
        if (figlio.type() == pugi::node_element)
            return getMarkup(elemento);
        if (figlio.type() != pugi::node_pcdata && figlio.type() != pugi::node_cdata)
            continue;
        if (unito.isNull())
            unito = testo.toByteArray();
        testo = unito.append(QByteArrayView(figlio.value()).trimmed());
    }
    return testo.isEmpty() ? u""_s : QString::fromUtf8(testo);
}

QString HelperXML::getMarkup(const ElementoXML &elemento)
{
    return QString::fromUtf8(ScrittoreXML().scrivi(elemento));
}

void HelperXML::scriviXMLsuFile(const ElementoXML &elemento, const QString &file)
{
    HelperFile::scriviByteSuFile(file, ScrittoreXML().scrivi(elemento));
}

void HelperXML::scriviXMLBasesuFile(const ElementoXML &elemento, const QString &file)
{
    HelperFile::scriviByteSuFile(file, ScrittoreXML(ScrittoreXML::Vuoti::Aperti).scrivi(elemento));
}

void HelperXML::aggiungiFiglioNonVuoto(ElementoXML elemento, const char *nome, const QString &testo, double numero)
{
    if (testo.isEmpty() && std::isnan(numero))
        return;
    QString contenuto = testo.isEmpty() ? HelperNumber::getTesto(numero) : testo;
    ScrittoreXML::togliNonAmmessi(contenuto);
    elemento.append_child(nome).text().set(contenuto.toUtf8().constData());
}
