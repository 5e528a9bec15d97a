#pragma once

#include "common/preferenze/Preferenze.h"
#include "views/common/CatalogoView.h"
#include "views/modulo/Modulo.h"

#include <QImage>

class Soggetto;
class Sospeso;
class Visita;

/// A payment that the agent takes from a customer, for the open items chosen on the statement. IncassoPage.qml shows
/// it. One screen stores one collection.
class IncassoView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(Modulo *modulo READ getModulo CONSTANT)
    Q_PROPERTY(QString cliente READ getCliente CONSTANT)
    Q_PROPERTY(QVariantList sospesi READ getSospesi CONSTANT) ///< each with "riferimento" and "saldo"
    Q_PROPERTY(bool isFotocamera READ isFotocamera CONSTANT)
    Q_PROPERTY(QVariant anteprima READ getAnteprima NOTIFY fotoChanged) ///< a QImage
    Q_PROPERTY(bool isFoto READ isFoto NOTIFY fotoChanged)

public:
    CHIAVE_COME(IMPORTO, "importo");
    CHIAVE_COME(DATA, "data");
    CHIAVE_COME(NOTA, "nota");

    IncassoView();
    ~IncassoView() override;

    void inizializza() override;
    /// Cancels.
    void goBack() override;

    Modulo *getModulo() { return &m_modulo; }
    QString getCliente() const;
    QVariantList getSospesi() const;
    static bool isFotocamera() { return Preferenze::getPreferenzaBoolean(Definizioni::INCASSI_FOTOCAMERA_ABILITATA); }
    QVariant getAnteprima() const { return m_anteprima; }
    bool isFoto() const { return !m_foto.isEmpty(); }

    Q_INVOKABLE void scatta();
    Q_INVOKABLE void salva();

Q_SIGNALS:
    void fotoChanged();

private:
    void setFoto(const QString &file);
    void scartaFoto();
    void conservaFoto(Visita &incasso);

    Modulo m_modulo;
    std::shared_ptr<Soggetto> m_cliente;
    ListaDi<Sospeso> m_sospesi;
    QString m_foto; ///< the camera's file
    QImage m_anteprima;
    bool m_isConcluso = false;
};
