#include "Esempio.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "objects/FigliXML.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/ordini/Spedizione.h"
#include "objects/ordini/TipoPagamento.h"
#include "objects/prezzi/Sconto.h"

#include <QCryptographicHash>
#include <QDir>

using namespace Qt::StringLiterals;

namespace {
constexpr QLatin1StringView AGENTE("A01");

QString getFile(const QString &nome)
{
    return Esempio::getCartella() + u'/' + nome;
}

QString getFileAgente(const QString &prefisso)
{
    return prefisso + QLatin1StringView(QCryptographicHash::hash(AGENTE.data(), QCryptographicHash::Md5).toHex())
           + ".xml"_L1;
}

/// Whoever changes the company may leave a file out.
template<class T>
void carica(const QString &nome, const char *elemento)
{
    if (!QFile::exists(getFile(nome)))
        return;
    const DocumentoXML documento = HelperXML::getXMLdaFileSincrono(getFile(nome));
    for (const std::shared_ptr<T> &record : leggiFigli<T>(documento->document_element(), elemento)) {
        if constexpr (std::is_same_v<T, Soggetto>)
            record->setSync(true);
        record->salva();
    }
}

void copia(const QString &origine, const QString &destinazione)
{
    QFile::remove(destinazione);
    if (QFile::exists(origine) && !QFile::copy(origine, destinazione))
        throw Errore("Can't copy "_L1 + origine);
}
} // namespace

void Esempio::applicaImpostazioni()
{
    const Preferenze::Gruppo gruppo;
    Preferenze::getFromFile(getFile(u"impostazioni.xml"_s), true);
    Preferenze::setPreferenzaString(Definizioni::MODALITA, Modalita::MODALITA_AGENTE);
    Preferenze::setPreferenzaString(Definizioni::CODICE_AGENTE_DANEA, AGENTE);
    Preferenze::setPreferenzaString(Definizioni::NOME_AGENTE, u"Mario Venturi"_s);
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZE_AZIENDA);
}

void Esempio::caricaDati()
{
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    carica<Articolo>(u"catalogo-agenti.xml"_s, "xar");
    carica<Soggetto>(getFileAgente(u"catalogo"_s), "xs");
    carica<Sospeso>(getFileAgente(u"prov"_s), "xpr");
    carica<Sconto>(u"sconti.xml"_s, "xsc");
    carica<TipoPagamento>(u"paym.xml"_s, "xpa");
    carica<Spedizione>(u"sped.xml"_s, "xsp");
    punto.conferma();
}

void Esempio::copiaFigure(const QString &cartella)
{
    const QDir destinazione(cartella);
    destinazione.mkpath(u"."_s);
    for (const QFileInfo &figura : QDir(getCartellaFigure()).entryInfoList(QDir::Files))
        copia(figura.filePath(), destinazione.filePath(figura.fileName()));
    copia(getFile(u"categories.xml"_s), destinazione.filePath(u"categories.xml"_s));
    copia(getFile(getFileAgente(u"stats_"_s)), destinazione.filePath(u"stats.xml"_s));
}
