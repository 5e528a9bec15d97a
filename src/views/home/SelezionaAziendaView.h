#pragma once

#include "views/common/CatalogoView.h"

/// Chooses the company of an order, where the catalogue holds the articles of several. SelezionaAziendaPage.qml shows
/// them.
class SelezionaAziendaView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QStringList aziende READ getAziende CONSTANT)

public:
    CHIAVE_COME(GO_ARTICOLI, "goArticoli");
    CHIAVE_COME(GO_ORDINE, "goOrdine");

    void inizializza() override;
    void goBack() override;

    const QStringList &getAziende() const { return m_aziende; }
    /// Leads on to where the user was going.
    Q_INVOKABLE void scegli(const QString &azienda);

private:
    /// Where the user was going.
    static QString getEvento();

    QStringList m_aziende;
};
