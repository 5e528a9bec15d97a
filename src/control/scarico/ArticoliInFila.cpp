#include "control/scarico/ArticoliInFila.h"

#include "common/eccezioni/Errore.h"
#include "common/file/HelperXML.h"
#include "objects/articoli/Articolo.h"

using namespace Qt::StringLiterals;

std::shared_ptr<ArticoliInFila> ArticoliInFila::estrai(QByteArray &file)
try {
    constexpr qsizetype MISURA_BLOCCO = 64 << 10;
    const QByteArray apertura = QByteArray("<") + Articolo::XML_ROOT;
    const QByteArray chiusura = QByteArray("</") + Articolo::XML_ROOT + '>';
    const qsizetype inizio = file.indexOf(apertura);
    const qsizetype ultima = file.lastIndexOf(chiusura);
    const qsizetype fine = ultima + chiusura.size();
    if (inizio < 0 || ultima < inizio || file.indexOf(apertura, fine) >= 0)
        return nullptr;
    const QByteArray resto = file.first(inizio) + apertura + "/>" + file.sliced(fine);
    const DocumentoXML documento = HelperXML::analizza(resto);
    const ElementoXML radice = documento->document_element();
    if (!radice.child(Articolo::XML_ROOT) || radice.attribute("xmlns")) // a namespace hides all names
        return nullptr;

    const std::shared_ptr<ArticoliInFila> articoli(new ArticoliInFila);
    articoli->m_file = file;
    articoli->m_radice = radice.name();
    for (qsizetype da = inizio; da < fine;) {
        const qsizetype prossimo = file.indexOf(apertura, std::min(da + MISURA_BLOCCO, fine));
        const Blocco blocco{da, prossimo < 0 ? fine : prossimo, articoli->m_numero};
        articoli->leggi(blocco);
        articoli->m_blocchi.append(blocco);
        articoli->m_numero += articoli->m_elementi.size();
        da = blocco.fine;
    }
    file = resto;
    return articoli;
} catch (const std::exception &) {
    return nullptr; // who parses the whole file names the fault
}

/// A block that began or ended within an element, a comment or a text could not be parsed.
void ArticoliInFila::leggi(const Blocco &blocco)
{
    m_elementi.clear();
    QByteArray testo = '<' + m_radice + '>';
    testo.append(QByteArrayView(m_file).sliced(blocco.inizio, blocco.fine - blocco.inizio));
    m_documento = HelperXML::analizza(testo + "</" + m_radice + '>');
    m_primo = blocco.primo;
    for (const ElementoXML &figlio : m_documento->document_element().children()) {
        if (figlio.type() != pugi::node_element)
            continue;
        if (qstrcmp(figlio.name(), Articolo::XML_ROOT) != 0 || figlio.attribute("xmlns"))
            throw Errore(u"Not an article: "_s + QString::fromUtf8(figlio.name()));
        m_elementi.append(figlio);
    }
}

ElementoXML ArticoliInFila::at(qsizetype indice)
{
    if (indice < m_primo || indice >= m_primo + m_elementi.size())
        leggi(*std::prev(std::ranges::upper_bound(m_blocchi, indice, {}, &Blocco::primo)));
    return m_elementi.at(indice - m_primo);
}
