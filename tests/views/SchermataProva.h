#pragma once

#include "Sorgenti.h"
#include "views/Schermate.h"
#include "views/StackScreenNavigatorCatalogo.h"

/// A screen for tests that notes what the navigator asks of it. It stands in for any screen of the system.
class SchermataProva : public common::CatalogoView
{
    Q_OBJECT
    Q_PROPERTY(QString titolo MEMBER titolo CONSTANT)

public:
    /// From now on the navigator shows this screen for a class of the system.
    static void sostituisci(const char *classe, const QString &eventoIniziale = {})
    {
        const QUrl pagina = QUrl::fromLocalFile(nelleSorgenti(QStringLiteral("tests/views/ProvaPage.qml")));
        Schermate::aggiungi(classe, pagina, [nome = QString::fromLatin1(classe), eventoIniziale] {
            return std::make_unique<SchermataProva>(nome, eventoIniziale);
        });
    }
    static SchermataProva *attiva()
    {
        return qobject_cast<SchermataProva *>(StackScreenNavigatorCatalogo::getInstance().getActiveView());
    }

    SchermataProva(const QString &classe, const QString &eventoIniziale)
        : titolo(classe), m_iniziale(eventoIniziale) { }

    void inizializza() override
    {
        passi += QStringLiteral("inizializza");
        if (!m_iniziale.isEmpty())
            dispatchEvent(m_iniziale);
    }
    void mostrata() override { passi += QStringLiteral("mostrata"); }
    void transizioneCompletata() override { passi += QStringLiteral("completata"); }
    using CatalogoView::data;
    using CatalogoView::esciCon;

    Q_INVOKABLE void vai(const QString &evento) { dispatchEvent(evento); }

    QString titolo;
    QStringList passi;

private:
    QString m_iniziale;
};
