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
    Q_PROPERTY(QList<QObject *> campi READ getCampi CONSTANT) ///< those that are shown, in their order

public:
    explicit Modulo(std::span<const VoceModulo> voci);

    /// The name must be one of the table's. Fields that are not shown are there too.
    CampoModulo &getCampo(QStringView nome) const;
    QList<QObject *> getCampi() const;
    void setModificabile(bool modificabile);

    void leggi(const DBObject &record);
    /// Writes what the user changed, and nothing else: what a field shows may say less than what is stored.
    void scrivi(DBObject &record) const;

private:
    void riposiziona(CampoModulo *campo, int posizione);

    QList<CampoModulo *> m_campi;
};
