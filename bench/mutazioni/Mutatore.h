#pragma once

#include <QMap>
#include <QRandomGenerator>
#include <QStringList>

class QJsonValue;
namespace pugi {
class xml_node;
}

/// Spoils what was valid. Mostly it keeps the form and changes what it holds, so that the damage gets past the parser.
class Mutatore
{
public:
    explicit Mutatore(quint32 seme) : m_caso(seme) { }

    /// XML, JSON, lines of fields or bytes, by the look of it.
    QByteArray muta(const QByteArray &valido);
    /// A value that nobody expects in the place of this one.
    QByteArray getValore(const QByteArray &valido = {});
    /// A template of a description, with options that are right and wrong.
    QString getModello();
    /// Some of the settings whose keys match, with values of any kind.
    QMap<QString, QString> getImpostazioni(int numero, const QString &filtro = {});

    int sotto(qsizetype limite) { return m_caso.bounded(int(limite)); }
    bool unaSu(int volte) { return sotto(volte) == 0; }
    template<class Voci>
    std::ranges::range_value_t<Voci> uno(const Voci &voci)
    {
        return voci[sotto(qsizetype(std::size(voci)))];
    }

    static inline QMap<QString, int> conti; ///< of all mutations, by kind

private:
    QByteArray mutaByte(QByteArray byte);
    QByteArray mutaRighe(const QByteArray &testo);
    void mutaXML(pugi::xml_node radice);
    void aggiungiCampi(pugi::xml_node record);
    QJsonValue mutaJSON(const QJsonValue &valore);
    /// Mostly a few, now and then as many as there are places.
    int getQuante(qsizetype posti) { return 1 + sotto(unaSu(2) ? 4 : std::min<qsizetype>(posti / 4, 100) + 1); }

    QRandomGenerator m_caso;
};
