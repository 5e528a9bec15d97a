#include "control/ordini/FornitoreNumerazioneYYYYNNNNN.h"

#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "control/ordini/CondizioniOrdini.h"
#include "objects/ordini/Ordine.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {
constexpr int CIFRE_ANNO = 4;
constexpr int CIFRE_CONTATORE = 5;

QString getAnnoNumerazione(qint64 data)
{
    return QString::number(QDateTime::fromMSecsSinceEpoch(data).date().year());
}

/// The types that share a counter with this one; the first names it.
QStringList getTipiAccorpati(const QString &tipo)
{
    const QString cercato = tipo.isEmpty() ? Definizioni::TIPODOCUMENTO_ORDINE.toString() : tipo;
    return HelperString::cercaArrayQualsiasiElemento(cercato,
                                                     Preferenze::getPreferenzaString(Definizioni::NUMERAZIONE_ACCORPA))
        .value_or(QStringList{cercato});
}
} // namespace

QString FornitoreNumerazioneYYYYNNNNN::getNomePreferenza(const QString &tipo, qint64 data)
{
    const QString primo = getTipiAccorpati(tipo).first();
    const bool isOrdine = primo.isEmpty() || Definizioni::TIPODOCUMENTO_ORDINE == primo;
    return PREFISSO + QString(isOrdine ? u""_s : u'_' + primo + u'_') + getAnnoNumerazione(data);
}

qint64 FornitoreNumerazioneYYYYNNNNN::getNuovoNumero(const QString &tipo, qint64 data) const
{
    const QString contatore = QString::number(getUltimoNumero(tipo, data) + 1);
    return QString(getAnnoNumerazione(data) + contatore.rightJustified(CIFRE_CONTATORE, u'0')).toLongLong();
}

qint64 FornitoreNumerazioneYYYYNNNNN::getContatore(qint64 numero, qint64 data) const
{
    constexpr qint64 NUMERI_ALL_ANNO = 100'000;
    const qint64 zero = getAnnoNumerazione(data).toLongLong() * NUMERI_ALL_ANNO;
    const qint64 contatore = numero > zero ? numero - zero : numero;
    return contatore < NUMERI_ALL_ANNO ? contatore : 0;
}

qint64 FornitoreNumerazioneYYYYNNNNN::getUltimoNumero(const QString &tipo, qint64 data) const
{
    return getContatore(Preferenze::getPreferenzaUInt(getNomePreferenza(tipo, data)), data); // another numbering's
}

void FornitoreNumerazioneYYYYNNNNN::setUltimoNumero(const QString &tipo, qint64 data, qint64 numero)
{
    const qint64 contatore = std::clamp<qint64>(numero, 0, std::numeric_limits<quint32>::max());
    Preferenze::setPreferenzaUInt(getNomePreferenza(tipo, data), quint32(contatore));
}

bool FornitoreNumerazioneYYYYNNNNN::controllaNumero(const Ordine *ordine) const
{
    if (!ordine)
        return true;
    QStringList tipi = getTipiAccorpati(ordine->getTipoDocumento());
    tipi.removeAll(""_L1);
    return CondizioniOrdini().colNumeroDi(*ordine).diTipo(tipi).isNessuno();
}

void FornitoreNumerazioneYYYYNNNNN::registraNumero(const Ordine &ordine)
{
    if (controllaFormatoNumero(&ordine))
        registraNumeroInterno(ordine.getTipoDocumento(), ordine.getData(), QString::number(ordine.getNumeroOrdine()),
                              false);
}

bool FornitoreNumerazioneYYYYNNNNN::controllaFormatoNumero(const Ordine *ordine) const
{
    return ordine && ordine->getNumeroOrdine() > 0
           && QString::number(ordine->getNumeroOrdine()).size() == CIFRE_ANNO + CIFRE_CONTATORE;
}

void FornitoreNumerazioneYYYYNNNNN::ripristinaNumerazione(const QString &tipo, qint64 data, bool)
{
    // A draft may be stored with a malformed number, which must not hide the highest good one.
    const QString forma = getAnnoNumerazione(data) + u"[0-9]"_s.repeated(CIFRE_CONTATORE);
    const QString massimo = CondizioniOrdini().e(u"numeroordine GLOB ?"_s, {forma}).getValore("MAX(numeroordine)"_L1);
    registraNumeroInterno(tipo, data, massimo, false);
}

void FornitoreNumerazioneYYYYNNNNN::registraNumeroInterno(const QString &tipo, qint64 data, const QString &numero, bool)
{
    const qint64 contatore = numero.mid(CIFRE_ANNO, CIFRE_CONTATORE).toLongLong();
    if (contatore > getUltimoNumero(tipo, data))
        setUltimoNumero(tipo, data, contatore);
}
