#pragma once

#include "common/preferenze/Chiave.h"

#include <QList>

/// A way to reach the selling company, in the bar below the customer's home. The type only chooses the icon.
class Contatto
{
public:
    CHIAVE(CONTATTO_TELEFONO);
    CHIAVE(CONTATTO_WHATSAPP);
    CHIAVE(CONTATTO_MAIL);
    CHIAVE(CONTATTO_SITO);
    CHIAVE(CONTATTO_FACEBOOK);
    CHIAVE(CONTATTO_INSTAGRAM);

    QString tipoContatto;
    QString url; ///< as it is stored

    /// Those that the settings name, without gaps. None unless the first is there.
    static QList<Contatto> getContatti();
    QString getIcona() const;
};
