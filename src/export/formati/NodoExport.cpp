#include "export/formati/NodoExport.h"

#include "common/file/ScrittoreXML.h"

namespace {
/// Without the characters that would end the text early, or make the file no XML.
QByteArray getValoreXML(QString testo)
{
    ScrittoreXML::togliNonAmmessi(testo);
    return testo.toUtf8();
}
} // namespace

NodoExport NodoExport::aggiungi(const char *nome, std::initializer_list<Campo> attributi) const
{
    ElementoXML figlio = ElementoXML(m_elemento).append_child(nome);
    for (const Campo &attributo : attributi)
        figlio.append_attribute(attributo.nome).set_value(getValoreXML(attributo.valore).constData());
    return NodoExport(figlio);
}

NodoExport NodoExport::campi(std::initializer_list<Campo> campi) const
{
    for (const Campo &campo : campi) {
        if (!campo.isScritto)
            continue;
        const ElementoXML figlio = ElementoXML(m_elemento).append_child(campo.nome);
        if (!campo.valore.isEmpty())
            figlio.text().set(getValoreXML(campo.valore).constData());
    }
    return *this;
}
