#pragma once

#include "views/popups/CalloutGenerico.h"

#include <optional>

class CampoModulo;
class SchedaOrdine;

/// What a user may pick for the fields of the order form.
class ScelteOrdine
{
public:
    explicit ScelteOrdine(SchedaOrdine &scheda) : m_scheda(scheda) { }

    /// Gives the form's fields their pickers.
    void collega();

private:
    void scegliData(CampoModulo &campo, QObject *origine);
    void scegliDataConsegna(CampoModulo &campo, QObject *origine);
    void scegliListino(CampoModulo &campo, QObject *origine);
    void scegliAzienda(CampoModulo &campo, QObject *origine);
    void scegliTipoDocumento(CampoModulo &campo, QObject *origine);
    void scegliPagamento(CampoModulo &campo, QObject *origine);
    void scegliSpedizione(CampoModulo &campo, QObject *origine);
    void scegliDaTabella(CampoModulo &campo, const QString &tabella);

    SchedaOrdine &m_scheda;
    CalloutGenerico m_fumetto;
    std::optional<QStringList> m_aziende; ///< read at the first touch
};
