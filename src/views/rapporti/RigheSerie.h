#pragma once

#include "objects/rapporti/SoggettoRapporto.h"
#include "views/elenco/ModelloElenco.h"

#include <QQmlEngine>

/// The series of a report as the rows of its legend, each shown in the chart or hidden.
class RigheSerie : public ModelloElenco
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("belongs to its screen")
    Q_PROPERTY(bool isQualcunaVisibile READ isQualcunaVisibile NOTIFY daRidisegnare)

public:
    enum Ruolo { Nome = Qt::UserRole, Informazioni, Icona, Colore, Visibile };

    void setSerie(const QList<std::shared_ptr<SoggettoRapporto>> &serie);
    const QList<std::shared_ptr<SoggettoRapporto>> &getSerie() const { return m_serie; }
    bool isQualcunaVisibile() const;

    Q_INVOKABLE void mostraNascondi(int riga);
    /// Hides all while any is shown, else shows all.
    Q_INVOKABLE void mostraNascondiTutte();

    QHash<int, QByteArray> roleNames() const override;

Q_SIGNALS:
    void daRidisegnare();

private:
    int getNumeroRighe() const noexcept override { return int(m_serie.size()); }
    QVariant getDato(int riga, int ruolo) const override;
    void setVisibili(int prima, int ultima, bool isVisibile);

    QList<std::shared_ptr<SoggettoRapporto>> m_serie;
};
