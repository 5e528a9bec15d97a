#pragma once

#include "views/common/CatalogoView.h"
#include "views/modulo/Modulo.h"

/// The base of the settings screens: a form made from a table, filled as the screen opens and stored when the user goes
/// back. ImpostazioniModuloPage.qml shows each of them.
class ImpostazioniModuloView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QString titolo MEMBER m_titolo CONSTANT) ///< the key of its text
    Q_PROPERTY(Modulo *modulo READ getModulo CONSTANT)

public:
    void inizializza() override;
    void goBack() override;

    Modulo *getModulo() { return &m_modulo; }
    CampoModulo &getCampo(QStringView nome) const { return m_modulo.getCampo(nome); }

protected:
    /// Whether the application reads all its settings again after they are stored.
    enum class Ricarica { No, Si };

    ImpostazioniModuloView(Chiave titolo, std::span<const VoceModulo> voci, Ricarica ricarica);

    // What a table can't say
    virtual void carica() { } ///< once the fields are filled
    virtual void salva() { } ///< once they are stored

    /// The step follows each change that the user makes to a field, or each touch of an action.
    void quando(QStringView nome, std::function<void(CampoModulo &)> passo);

private:
    QString m_titolo;
    Modulo m_modulo;
    Ricarica m_ricarica;
    bool m_isCaricata = false;
};
