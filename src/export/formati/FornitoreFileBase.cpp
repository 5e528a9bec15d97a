#include "export/formati/FornitoreFileBase.h"

#include "common/HelperString.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/descrizioni/UscitaDescrizioni.h"
#include "objects/ordini/Ordine.h"

#include <QBuffer>
#include <QScopedValueRollback>

#include <typeinfo>

using namespace Qt::StringLiterals;

void FornitoreFileBase::esporta(const std::shared_ptr<Ordine> &ordine, const QString &file)
{
    {
        // Prices are hidden from whoever looks at the screen, never from the company.
        const QScopedValueRollback conPrezzi(PreferenzeStatiche::isNascondiPrezzo, false);
        const UscitaDescrizioni uscita;
        scrivi(*ordine, file);
    }
    if (m_listener)
        m_listener->completato();
}

QString FornitoreFileBase::getFormato() const
{
    return QString::fromLatin1(typeid(*this).name());
}

QString FornitoreFileBase::pulisciNome(QString nome)
{
    for (QChar &carattere : nome) {
        if (carattere.category() == QChar::Other_Control || QStringView(u"/\\:*?\"<>|").contains(carattere))
            carattere = u'_';
    }
    return nome;
}

QString FornitoreFileBase::esigiAgente(const QString &codice)
{
    if (codice.isEmpty())
        throw EccezioneUtente(u"Codice agente non definito"_s);
    return codice;
}

std::shared_ptr<Soggetto> FornitoreFileBase::esigiCliente(const Ordine &ordine)
{
    std::shared_ptr<Soggetto> cliente = ordine.getCliente();
    if (!cliente)
        throw EccezioneUtente(u"Soggetto non definito"_s);
    return cliente;
}

QString FornitoreFileBase::getNumero(const Ordine &ordine)
{
    return QString::number(ordine.getNumeroOrdine());
}

QString FornitoreFileBase::getFineRiga(QStringView chiave)
{
    const QString scritta = Preferenze::getPreferenzaString(chiave, u"\r\n"_s);
    return HelperString::rimpiazzaPrimo(HelperString::rimpiazzaPrimo(scritta, "\\n"_L1, u"\n"_s), "\\r"_L1, u"\r"_s);
}

void FornitoreFileBase::scriviConCodifica(const QString &file, const QString &testo)
{
    QBuffer byte;
    byte.open(QIODevice::WriteOnly);
    HelperString::scriviStream(testo, byte, Preferenze::getPreferenzaBoolean(Definizioni::UTF));
    HelperFile::scriviByteSuFile(file, byte.data());
}
