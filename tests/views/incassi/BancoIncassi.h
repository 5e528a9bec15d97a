#pragma once

#include "AziendaEsempio.h"
#include "Prova.h"
#include "invio/BancoInvio.h"
#include "views/FinestraProva.h"
#include "views/PopupProva.h"
#include "views/ponte/PonteGUISchermi.h"

/// An agent of the example company, with its service, at the screens of his telephone.
class BancoIncassi : public BancoInvio
{
public:
    explicit BancoIncassi(const QString &impostazioni = {})
    {
        AziendaEsempio::carica();
        OrdineProva::imposta(impostazioni);
        PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
        cliente = AziendaEsempio::cliente(QStringLiteral("C001"));
    }
    ~BancoIncassi()
    {
        m_finestra.reset(); // the pages go before their popups
        leggiPopup();
    }

    /// Opens a screen for the customer, as the first one.
    template<class Vista>
    Vista *apri(const QString &schermata)
    {
        navigatore.getData()->set(NavigatorData::CLIENTE, cliente);
        navigatore.getData()->set(NavigatorData::ID_CLIENTE, cliente->getId());
        navigatore.avvia(schermata);
        return attiva<Vista>();
    }
    template<class Vista>
    Vista *attiva() const
    {
        return qobject_cast<Vista *>(navigatore.getActiveView());
    }
    FinestraProva &finestra()
    {
        if (!m_finestra) {
            m_finestra = std::make_unique<FinestraProva>();
            m_finestra->finestra->resize(390, 844);
            std::ignore =
                QTest::qWaitFor([this] { return m_finestra->finestra->contentItem()->width() == 390; }, 60'000);
        }
        return *m_finestra;
    }
    /// Touches these controls one after the other; their names are parted by blanks.
    bool tocca(const QString &nomi)
    {
        return std::ranges::all_of(nomi.split(u' '),
                                   [this](const QString &nome) { return finestra().toccaAppena(nome); });
    }
    /// What the next popup says. It stays open.
    static QString attendiPopup()
    {
        const GestorePopup &gestore = GestorePopup::getInstance();
        const auto isAperto = [&gestore] { return gestore.getUltimo() && !gestore.getUltimo()->isChiuso(); };
        return QTest::qWaitFor(isAperto, 60'000) ? gestore.getUltimo()->property("text").toString() : QString();
    }
    /// One role of all the rows of a list, or one member of their "voce".
    static QStringList colonna(const QAbstractItemModel *modello, const QByteArray &nome)
    {
        const int ruolo = modello->roleNames().key(nome, -1);
        QStringList valori;
        for (int riga = 0; riga < modello->rowCount(); ++riga) {
            const QModelIndex indice = modello->index(riga, 0);
            valori +=
                (ruolo < 0 ? indice.data(Qt::UserRole).toMap().value(QString::fromLatin1(nome)) : indice.data(ruolo))
                    .toString();
        }
        return valori;
    }
    static QStringList sql(const QString &query) { return ResolverGenerico::getInstance().getValoriCampoQuery(query); }
    static void esegui(const QString &query) { ResolverGenerico::getInstance().eseguiQueryUpdate(query); }

    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();

private:
    std::unique_ptr<FinestraProva> m_finestra;
};
