#pragma once

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/processi/ProgressListener.h"

#include <QList>

/// One row of a file of the customer firm: fields parted by "|", without quoting. A field beyond its end is empty. It
/// only looks at its line, which must outlive it.
class RigaRavik
{
public:
    explicit RigaRavik(const QString &linea) : m_campi(QStringView(linea).split(u'|')) { }

    qsizetype getNumeroCampi() const { return m_campi.size(); }
    bool isVuota() const { return m_campi.size() == 1 && isVuoto(0); }
    bool isVuoto(int campo) const { return m_campi.value(campo).isEmpty(); }
    /// Never null, which would be stored as NULL.
    QString getTesto(int campo) const { return isVuoto(campo) ? QStringLiteral("") : m_campi.at(campo).toString(); }
    double getNumero(int campo) const { return HelperNumber::parse(m_campi.value(campo)); }
    qint64 getDataYMD(int campo) const { return HelperDate::getFromYMD(m_campi.value(campo)); }
    qint64 getDataDMY(int campo) const { return HelperDate::getFromDMYm(m_campi.value(campo)); }

    /// The line of the log that follows a walk over a file: %1 is the count, %2 the total.
    struct Conto
    {
        QString modello;
        qsizetype totale;
        qsizetype primo = 0; ///< what the first row counts as

        QString getTesto(qsizetype numero) const { return modello.arg(numero).arg(totale); }
    };
    /// Makes a function of rows one of lines, which reports its count now and then.
    template<class Funzione>
    static auto contando(const Conto &conto, const ProgressListenerPtr &listener, Funzione funzione)
    {
        constexpr qsizetype RIGHE_PER_INFO = 50;
        return [conto, listener, funzione = std::move(funzione), numero = conto.primo](const QString &linea) mutable {
            if (numero % RIGHE_PER_INFO == 0)
                listener->info(conto.getTesto(numero));
            ++numero;
            funzione(RigaRavik(linea));
        };
    }

private:
    QList<QStringView> m_campi;
};
