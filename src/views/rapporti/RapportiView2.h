#pragma once

#include "views/common/CatalogoView.h"
#include "views/rapporti/RigheSerie.h"

/// The report that was chosen: its chart and its series. RapportiPage.qml shows it.
class RapportiView2 : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QString titolo MEMBER m_titolo CONSTANT)
    Q_PROPERTY(RigheSerie *serie READ getSerie CONSTANT)
    Q_PROPERTY(bool conGrafico MEMBER m_conGrafico CONSTANT)
    Q_PROPERTY(double riduzioneAltezza MEMBER m_riduzioneAltezza CONSTANT) ///< the chart's width by its height

public:
    void inizializza() override;

    RigheSerie *getSerie() { return &m_serie; }

    Q_INVOKABLE void apriDettagli(int riga);
    Q_INVOKABLE void apriOpzioni(QObject *origine);

private:
    QString m_titolo;
    RigheSerie m_serie;
    bool m_conGrafico = true;
    double m_riduzioneAltezza = 1;
};
