#pragma once

#include "database/DBObject.h"

#include <array>

/// How much of an article, or of one of its variants, the orders hold that the company does not know yet. Read from a
/// sum over order lines, never stored.
class OrdinazioneArticolo : public DBObject
{
public:
    static constexpr int TIPO = Definizioni::ORDINAZIONEARTICOLO;
    int getTipoBean() const override { return TIPO; }
    void getFromRS(const Riga &riga) override;

    const QString &getIdArticolo() const { return m_idArticolo; }
    void setIdArticolo(const QString &id) { m_idArticolo = id; }
    double getQuantita() const { return m_quantita; } ///< free goods included
    void setQuantita(double quantita) { m_quantita = quantita; }

    const std::array<QString, 6> &getVarianti() const { return m_varianti; }
    const QString &getVariante1() const { return m_varianti[0]; }
    void setVariante1(const QString &valore) { m_varianti[0] = valore; }
    const QString &getVariante2() const { return m_varianti[1]; }
    void setVariante2(const QString &valore) { m_varianti[1] = valore; }
    const QString &getVariante3() const { return m_varianti[2]; }
    void setVariante3(const QString &valore) { m_varianti[2] = valore; }
    const QString &getVariante4() const { return m_varianti[3]; }
    void setVariante4(const QString &valore) { m_varianti[3] = valore; }
    const QString &getVariante5() const { return m_varianti[4]; }
    void setVariante5(const QString &valore) { m_varianti[4] = valore; }
    const QString &getVariante6() const { return m_varianti[5]; }
    void setVariante6(const QString &valore) { m_varianti[5] = valore; }

private:
    QString m_idArticolo = QStringLiteral("0");
    std::array<QString, 6> m_varianti;
    double m_quantita = 0;
};
