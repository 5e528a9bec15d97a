#pragma once

#include "OrdineProva.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ciclo/PonteGUI.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"

#include <QUrlQuery>

/// An agent with an open order in a new account, who orders articles.
struct ImmissioneProva
{
    /// Screens that only remember what they would have shown.
    struct Ponte : PonteGUI
    {
        void popupOk(QObject *, const QString &testo, int, const Seguito &) override { mostrati.append(testo); }
        void aggiornaPulsanteOrdine() override { }
        QStringList mostrati;
    };

    /// Settings as in "A=1&B=x"; the function prepares the customer.
    static std::shared_ptr<Ponte> apri(const QString &impostazioni = {},
                                       const std::function<void(Soggetto &)> &altro = {})
    {
        const auto ponte = std::make_shared<Ponte>();
        PonteGUI::setInstance(ponte);
        Ganci::get().modalita = &Modalita::getModalita;
        apriCatalogoNuovo();
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        for (const auto &[chiave, valore] : QUrlQuery(impostazioni).queryItems(QUrl::FullyDecoded))
            Preferenze::setPreferenzaString(chiave, valore);
        PreferenzeStatiche::inizializza();
        Ordini::setOrdine(std::make_shared<Ordine>());
        Ordini::setCliente(*OrdineProva::cliente(QStringLiteral("Rossi"), altro));
        return ponte;
    }

    static void esegui(const QString &sql, const Valori &valori = {})
    {
        ResolverGenerico::getInstance().eseguiQueryUpdate(sql, valori);
    }

    /// Stores a row that has these columns, as in "articolo = 'A', minimo = 10", and the defaults of a new record.
    template<class T>
    static void inserisci(const QString &colonne)
    {
        T record;
        record.setModificato(true);
        record.salva();
        if (!colonne.isEmpty()) {
            esegui(QStringLiteral("UPDATE %1 SET %2 WHERE id = ?")
                       .arg(T::tabella().nome(),
                            QString(colonne).replace(QStringLiteral("CLIENTE"), Ordini::getOrdine()->getIdCliente())),
                   {record.getId()});
        }
        Articoli::svuotaCache();
    }

    /// The tile of a new article at 10, with further columns.
    static std::shared_ptr<ImageDescriptor> articolo(const QString &codice, const QString &colonne = {})
    {
        OrdineProva::articolo(codice, 10);
        if (!colonne.isEmpty())
            esegui(QStringLiteral("UPDATE articoli SET %1 WHERE codice = ?").arg(colonne), {codice});
        Articoli::svuotaCache();
        return tessera(codice);
    }

    static std::shared_ptr<ImageDescriptor> tessera(const QString &codice)
    {
        return GestoreCategorie::getTessere(QStringLiteral("articoli.codice = ?"), {codice}).value(0);
    }

    /// The open order's lines, sorted, as in "A/S 5+1 10 M20": article and variant, quantities, price, discounts.
    static QString righe()
    {
        QStringList testi;
        for (const std::shared_ptr<RigaOrdine> &riga : Ordini::getRigheAttuali()) {
            QString testo = riga->getCodiceArticolo();
            if (!riga->getVariante1().isEmpty())
                testo += u'/' + riga->getVariante1();
            testo += u' ' + QString::number(riga->getQuantita());
            if (riga->getQuantitaOmaggio() != 0)
                testo += u'+' + QString::number(riga->getQuantitaOmaggio());
            testi.append(
                QString(testo + u' ' + QString::number(riga->getPrezzo()) + u' ' + riga->getSconti()).trimmed());
        }
        testi.sort();
        return testi.join(QStringLiteral(", "));
    }

    /// Opens an article, types a quantity for its first unit and commits.
    static void ordina(const std::shared_ptr<ImageDescriptor> &tessera, const QString &quantita,
                       bool isArrotonda = false)
    {
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        AggiuntaOrdine::modificataQuantita(0, quantita, QStringLiteral("0"));
        AggiuntaOrdine::inserisciRighe({}, isArrotonda);
    }
};
