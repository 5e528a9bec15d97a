#include "sync/NonNumeri.h"

#include "common/file/HelperXML.h"
#include "sync/Testi.h"

using namespace Qt::StringLiterals;

namespace {
/// What the company knows the record by that an element belongs to.
QString getNomeRecord(ElementoXML elemento)
{
    while (elemento.parent().parent().parent()) // below the root stands the document
        elemento = elemento.parent();
    for (const char *nome : {"cod", "art", "cat", "den", "des"}) {
        if (const QString testo = HelperXML::getString(elemento, nome); !testo.isEmpty())
            return testo;
    }
    return QString::fromUtf8(elemento.name());
}
} // namespace

bool NonNumeri::controlla(const std::function<void()> &lettura)
{
    constexpr qsizetype NOMINATI = 3;
    bool isNumeri = true;
    const auto nota = [&](const ElementoXML &elemento, const char *nome, const QString &testo, bool isSenzaNumero) {
        const QLatin1StringView campo(nome);
        if (campo == "id"_L1 || campo == "ts"_L1) // the application's own, of which a company may make what it likes
            return;
        isNumeri = isNumeri && !isSenzaNumero;
        if (m_numero++ < NOMINATI)
            m_primi.append(getNomeRecord(elemento) + u' ' + campo + " \""_L1 + testo.left(30) + u'"');
    };
    HelperXML::controllaNumeri(lettura, nota);
    return isNumeri;
}

void NonNumeri::annota(ProgressListener &listener) const
{
    if (m_numero > 0)
        listener.info(Testi::conTotale(MCatalogo::SYNC_NON_NUMERO, m_numero) + ": "_L1 + m_primi.join(", "_L1));
}
