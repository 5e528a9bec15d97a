#pragma once

#include <memory>

/// A fixed mark-up on every price that is shown, for who shows the catalogue to his own customers.
class GestoreRicarico
{
public:
    /// The one in use; none when the settings or the mode have none.
    static std::shared_ptr<GestoreRicarico> getInstance();
    /// A new one, when the settings name one.
    static std::shared_ptr<GestoreRicarico> getInstancePreferenza();

    GestoreRicarico() { setRicaricato(true); }

    void setRicaricato(bool ricaricato);
    bool isRicaricato() const { return m_fattore > 1; }
    double getPrezzoRicaricato(double prezzo) const { return prezzo * m_fattore; }

private:
    double m_fattore = 1;
};
