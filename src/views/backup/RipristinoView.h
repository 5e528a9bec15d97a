#pragma once

#include "views/Lavoro.h"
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
    Q_PROPERTY(Lavoro *lavoro READ getLavoro CONSTANT) ///< a deletion under way

public:
    CHIAVE_COME(GO_ORDINE, "goOrdine");

    void inizializza() override;

    Lavoro *getLavoro() { return &m_lavoro; }

    /// What can't be undone runs at the fourth press in a row.
    Q_INVOKABLE void premi(const QString &nome);

private:
    struct Azione;
    static std::span<const Azione> getAzioni();
    bool conta(const QString &operazione);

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
    Lavoro m_lavoro;
};
