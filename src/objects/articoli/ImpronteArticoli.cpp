#include "objects/articoli/ImpronteArticoli.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "objects/articoli/Articolo.h"

#include <QCryptographicHash>
#include <QDataStream>
#include <QtEndian>

using namespace Qt::StringLiterals;

namespace {
/// All that Articolo::getFromXML and the save after it ask the settings. A test tries every setting there is.
const QByteArray &getImpostazioni()
{
    using S = PreferenzeStatiche;
    static DellAccount<QByteArray> impostazioni(S::FINO_ALLA_RICARICA);
    if (impostazioni.isEmpty()) {
        QDataStream uscita(&impostazioni, QIODeviceBase::WriteOnly);
        uscita << Preferenze::getVersioneStringa() << PreferenzeStaticheCommon::isXMLDecodificaHTML
               << S::aliquotaIvaDefault << S::unitaMisuraDefault << S::lunghezzaUnitaMisura
               << S::lunghezzaDescrizioneArticolo << S::isIgnoraConfezioni << S::isDisponibilitaCodiceAgente
               << S::codiceAgente << S::disponibilitaSedeCampo << S::isCategoriaDaArticolo << S::isMultiazienda
               << S::isVariantiTabella << S::isBarcodeMultipli << S::isVariantiGruppo
               << S::isArticoliGruppoDaComponentiSempre;
    }
    return impostazioni;
}

void scriviTesto(std::string &uscita, const char *testo)
{
    uscita.append(testo, std::strlen(testo) + 1);
}

void scriviNodo(std::string &uscita, const ElementoXML &nodo)
{
    uscita.push_back(char('0' + nodo.type()));
    scriviTesto(uscita, nodo.name());
    scriviTesto(uscita, nodo.value());
    for (pugi::xml_attribute attributo = nodo.first_attribute(); attributo; attributo = attributo.next_attribute()) {
        uscita.push_back('@');
        scriviTesto(uscita, attributo.name());
        scriviTesto(uscita, attributo.value());
    }
    for (ElementoXML figlio = nodo.first_child(); figlio; figlio = figlio.next_sibling())
        scriviNodo(uscita, figlio);
    uscita.push_back('/');
}
} // namespace

void ImpronteArticoli::prepara()
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    Connessione &connessione = resolver.getConnection();
    if (connessione.isTabellaEsistente(u"impronte"_s))
        return;
    Transazioni::Punto punto(resolver.getTransazioni());
    connessione.creaTabella(u"impronte"_s, u"(articolo INTEGER PRIMARY KEY, impronta BIGINT)"_s);
    const std::pair<const Tabella &, QString> tabelle[] = {{Articolo::tabella(), u"id"_s},
                                                           {Variante::tabella(), u"articolo"_s},
                                                           {Listino::tabella(), u"articolo"_s},
                                                           {Categoria::tabella(), u"articolo"_s},
                                                           {ImmagineAggiuntiva::tabella(), u"articolo"_s}};
    for (const auto &[tabella, colonna] : tabelle) {
        connessione.esegui(
            u"CREATE TRIGGER impronte_%1_update AFTER UPDATE ON %1 BEGIN"
            " DELETE FROM impronte WHERE articolo IN (OLD.%2, NEW.%2); END"_s.arg(tabella.nome(), colonna));
        connessione.esegui(u"CREATE TRIGGER impronte_%1_delete AFTER DELETE ON %1 BEGIN"
                           " DELETE FROM impronte WHERE articolo = OLD.%2; END"_s.arg(tabella.nome(), colonna));
    }
    punto.conferma();
}

qint64 ImpronteArticoli::getImpronta(const ElementoXML &xml)
{
    static std::string contenuto; // keeps its memory
    contenuto.assign(getImpostazioni().constData(), size_t(getImpostazioni().size()));
    contenuto += xml.parent().attribute("xmlns").value(); // its other attributes say nothing of an article
    scriviNodo(contenuto, xml);
    const QByteArray impronta = QCryptographicHash::hash(
        QByteArray::fromRawData(contenuto.data(), qsizetype(contenuto.size())), QCryptographicHash::Md5);
    return qFromLittleEndian<qint64>(impronta.constData());
}

void ImpronteArticoli::registra(const QString &idArticolo, qint64 impronta)
{
    Istruzione istruzione = ResolverGenerico::getInstance().getConnection().prepara(
        u"INSERT OR REPLACE INTO impronte (articolo, impronta) VALUES (?, ?)"_s);
    istruzione.lega(1, idArticolo.toLongLong());
    istruzione.lega(2, impronta);
    istruzione.avanza();
}

ImpronteArticoli::Salvato ImpronteArticoli::cerca(const QString &codice, qint64 impronta)
{
    if (codice.isEmpty())
        return {};
    Istruzione ricerca = ResolverGenerico::getInstance().getConnection().prepara(
        u"SELECT a.id, i.impronta FROM articoli a LEFT JOIN impronte i ON i.articolo = a.id WHERE a.codice = ?"
        " ORDER BY a.rowid DESC LIMIT 1"_s);
    ricerca.lega(1, codice);
    if (!ricerca.avanza())
        return {};
    const Riga &riga = ricerca.riga();
    return {riga.getTesto(0), !riga.isNullo(1) && riga.getIntero(1) == impronta};
}
