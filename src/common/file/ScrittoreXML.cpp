#include "common/file/ScrittoreXML.h"

#include <QByteArrayView>
#include <QString>

namespace {
bool isTesto(const ElementoXML &nodo)
{
    return (nodo.type() == pugi::node_pcdata || nodo.type() == pugi::node_cdata)
           && !QByteArrayView(nodo.value()).trimmed().isEmpty();
}

/// The node itself or the next one beside it that gets written; comments and the like don't.
ElementoXML getScritto(ElementoXML nodo)
{
    while (nodo && nodo.type() != pugi::node_element && !isTesto(nodo))
        nodo = nodo.next_sibling();
    return nodo;
}

bool isConElementi(const ElementoXML &nodo)
{
    return bool(nodo.find_child([](const ElementoXML &figlio) { return figlio.type() == pugi::node_element; }));
}

bool isAmmesso(char32_t carattere)
{
    return carattere < 0x20 ? carattere == '\t' || carattere == '\n' || carattere == '\r'
                            : !QChar::isSurrogate(carattere) && carattere != 0xFFFE && carattere != 0xFFFF;
}
} // namespace

void ScrittoreXML::togliNonAmmessi(QString &testo)
{
    if (std::all_of(testo.cbegin(), testo.cend(), [](QChar c) { return isAmmesso(c.unicode()); }))
        return;
    QString ammessi;
    ammessi.reserve(testo.size());
    for (qsizetype i = 0; i < testo.size(); ++i) {
        if (testo.at(i).isHighSurrogate() && i + 1 < testo.size() && testo.at(i + 1).isLowSurrogate())
            ammessi.append(QStringView(testo).sliced(i++, 2));
        else if (isAmmesso(testo.at(i).unicode()))
            ammessi.append(testo.at(i));
    }
    testo = ammessi;
}

QByteArray ScrittoreXML::scrivi(const ElementoXML &elemento)
{
    m_testo.clear();
    const ElementoXML radice = elemento.type() == pugi::node_document ? getScritto(elemento.first_child()) : elemento;
    // No recursion: how deep a document goes is up to whoever sent it.
    qsizetype livello = 0;
    for (ElementoXML nodo = radice; nodo;) {
        scriviNodo(nodo, livello);
        if (isConElementi(nodo)) {
            nodo = getScritto(nodo.first_child());
            ++livello;
            continue;
        }
        ElementoXML prossimo;
        while (nodo != radice && !(prossimo = getScritto(nodo.next_sibling()))) {
            nodo = nodo.parent();
            vaiACapo(--livello);
            m_testo.append("</").append(nodo.name()).append('>');
        }
        nodo = prossimo;
    }
    return m_testo;
}

/// One line: a text among elements, the start of an element that holds others, or a whole element.
void ScrittoreXML::scriviNodo(const ElementoXML &nodo, qsizetype livello)
{
    vaiACapo(livello);
    if (nodo.type() != pugi::node_element)
        return scriviTesto(nodo.value());
    m_testo.append('<').append(nodo.name());
    const qsizetype inizioAttributi = m_testo.size();
    scriviAttributi(nodo);
    const QByteArrayView attributi = QByteArrayView(m_testo).sliced(inizioAttributi);
    const bool isApribile = m_vuoti == Vuoti::Aperti && !attributi.contains('/') && !attributi.contains('>');
    m_testo.append('>');

    const qsizetype inizioTesto = m_testo.size();
    const bool isMisto = isConElementi(nodo);
    // The parser keeps a first text in the element itself.
    if (isMisto && !QByteArrayView(nodo.value()).trimmed().isEmpty())
        vaiACapo(livello + 1);
    scriviTesto(nodo.value());
    if (isMisto)
        return;
    for (const ElementoXML &figlio : nodo.children())
        if (isTesto(figlio))
            scriviTesto(figlio.value());
    if (m_testo.size() > inizioTesto || isApribile) {
        m_testo.append("</").append(nodo.name()).append('>');
    } else {
        m_testo.chop(1);
        m_testo.append("/>");
    }
}

void ScrittoreXML::scriviAttributi(const ElementoXML &elemento)
{
    for (const pugi::xml_attribute &attributo : elemento.attributes()) {
        m_testo.append(' ').append(attributo.name()).append("=\"");
        scriviTesto(attributo.value(), true);
        m_testo.append('"');
    }
}

void ScrittoreXML::scriviTesto(const char *testo, bool isAttributo)
{
    QByteArrayView intero = isAttributo ? QByteArrayView(testo) : QByteArrayView(testo).trimmed();
    // U+FFFE and U+FFFF begin with this byte; a reference in a downloaded text may stand for no character at all.
    QByteArray corretto;
    if (intero.contains('\xEF') || !intero.isValidUtf8()) {
        QString decodificato = QString::fromUtf8(intero);
        togliNonAmmessi(decodificato);
        intero = corretto = decodificato.toUtf8();
    }
    for (const char carattere : intero) {
        switch (carattere) {
        case '&':
            m_testo.append("&amp;");
            break;
        case '<':
            m_testo.append("&lt;");
            break;
        case '>':
            m_testo.append(isAttributo ? ">" : "&gt;");
            break;
        case '"':
            m_testo.append(isAttributo ? "&quot;" : "\"");
            break;
        case '\t':
        case '\n':
        case '\r':
            if (isAttributo)
                m_testo.append(carattere == '\t' ? "&#x9;" : carattere == '\n' ? "&#xA;" : "&#xD;");
            else
                m_testo.append(carattere);
            break;
        default:
            // XML has no place for the other control characters, not even as references.
            if (uchar(carattere) >= 0x20)
                m_testo.append(carattere);
        }
    }
}

void ScrittoreXML::vaiACapo(qsizetype livello)
{
    // Unlimited, the blanks of a few thousand levels would fill the memory.
    constexpr qsizetype LIVELLO_MASSIMO = 100;
    if (!m_testo.isEmpty())
        m_testo.append('\n').append(std::min(livello, LIVELLO_MASSIMO) * 2, ' ');
}
