#pragma once

#include "views/common/CatalogoView.h"

#include <QVariantList>

#include <span>

/// The repairs and resets of the current account. RipristinoPage.qml shows them.
class RipristinoView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    /// Each with nome, titolo, descrizione, icona, isAttiva and isContata.
    Q_PROPERTY(QVariantList azioni MEMBER m_azioni CONSTANT)
    Q_PROPERTY(bool isInCorso MEMBER m_isInCorso NOTIFY inCorsoChanged)

public:
    CHIAVE_COME(GO_ORDINE, "goOrdine");

    void inizializza() override;

    /// What can't be undone runs at the fourth press in a row.
    Q_INVOKABLE void premi(const QString &nome);

Q_SIGNALS:
    void inCorsoChanged();

private:
    struct Azione;
    static std::span<const Azione> getAzioni();
    bool conta(const QString &operazione);
    void setInCorso(bool isInCorso);

    void ripristinaGeolocation();
    void eliminaDuplicati();
    void eliminaArticoli();
    void eliminaSoggetti();
    void eliminaPreferenze();
    void eliminaDatabase();
    void eliminaAllegati();
    void anticrash();

    QVariantList m_azioni;
    QString m_ultimaOperazione;
    int m_pressioni = 0;
    bool m_isDuplicatiEliminati = false;
    bool m_isInCorso = false;
};
