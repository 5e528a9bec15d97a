#pragma once

#include "views/modulo/CampoModulo.h"

#include <span>

/// A form, made from its table: the settings that hide, move, shorten or disable a field and those that give it a list
/// of the company are applied here. ModuloCampi.qml lays it out.
class Modulo : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of a screen")
    Q_PROPERTY(QList<QObject *> campi READ getCampi CONSTANT) ///< those that are present, in their order
    Q_PROPERTY(QVariantList gruppi READ getGruppi CONSTANT) ///< the same by groups, each with "titolo" and "campi"

public:
    explicit Modulo(std::span<const VoceModulo> voci);

    /// The name must be one of the table's. Fields that are not shown are there too.
    CampoModulo &getCampo(QStringView nome) const;
    QList<QObject *> getCampi() const;
    QVariantList getGruppi() const;
    void setModificabile(bool modificabile);

    /// What the user has changed since the last time stays.
    void leggi(const DBObject &record);
    /// Shows the record as it is, in place of what the user has changed. Only what he has still to mend stays.
    void ricomincia(const DBObject &record);
    bool isCambiato() const { return isDaCorreggere() || std::ranges::any_of(m_campi, &CampoModulo::isCambiato); }
    bool isDaCorreggere() const { return std::ranges::any_of(m_campi, &CampoModulo::isDaCorreggere); }
    /// The user has begun to type in a field and not left it.
    bool isInScrittura() const { return std::ranges::any_of(m_campi, &CampoModulo::isInScrittura); }
    /// Writes what the user changed, and nothing else: what a field shows may say less than what is stored.
    void scrivi(DBObject &record) const;
    /// The same for a record that is to be stored: throws for what would not be stored as it was typed.
    void conserva(DBObject &record) const;

    /// Fills the fields that name a setting, and stores them as their table says. What the company has sent meanwhile
    /// stays, unless the user has changed it too.
    void leggiImpostazioni();
    void scriviImpostazioni() const;

    /// Runs a step that checks the form. When it throws an EccezioneCampo, that field is marked; the exception goes on.
    void controlla(const std::function<void()> &passo);

Q_SIGNALS:
    /// The user has given a field another value.
    void modificato(CampoModulo *campo);
    /// He pressed a field's button, or the row of an action.
    void azionato(CampoModulo *campo);
    /// He pressed Enter in the last field.
    void finito();

private:
    void riposiziona(CampoModulo *campo, int posizione);

    QList<CampoModulo *> m_campi;
    QHash<const CampoModulo *, const VoceModulo *> m_capigruppo; ///< for each field, the one that opens its group
    QHash<const CampoModulo *, QString> m_salvate; ///< the settings as they were stored when the fields were filled
};
