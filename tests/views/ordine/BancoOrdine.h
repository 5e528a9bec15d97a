#pragma once

#include "control/GestioneProva.h"
#include "views/PopupProva.h"
#include "views/SchermataProva.h"
#include "views/ordine/OrdineView.h"
#include "views/ordine/PopupSalvaOrdine.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupSiNo.h"

/// The order form over a home, without a window. The screens that it leads to are stand-ins.
class BancoOrdine : public GestioneProva
{
protected:
    static StackScreenNavigatorCatalogo &navigatore() { return StackScreenNavigatorCatalogo::getInstance(); }
    static QString schermata() { return navigatore().getActiveScreenID(); }

    void prepara()
    {
        leggiPopup();
        apriAccount();
        Preferenze::setPreferenzaBoolean(D::CLIENTE_CAMPI_CONSIGLIATI_FATTURA, false);
        PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
        for (const char *classe : {"CatalogoHomeView", "views::articoli::CatalogoView", "CategorieGraficheView",
                                   "AnteprimaOrdineView", "UrlView"})
            SchermataProva::sostituisci(classe);
    }

    /// Not stored: goods of 100,00 at 22 % for a customer with an address.
    static std::shared_ptr<Ordine> daCento()
    {
        const auto conMail = [](Soggetto &cliente) { cliente.setEmail(QStringLiteral("rossi@prova.example")); };
        return OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(QStringLiteral("A"), 25), 4)},
                                   OrdineProva::cliente(QStringLiteral("Rossi"), conMail));
    }

    void apri(const std::shared_ptr<Ordine> &ordine)
    {
        m_ordine = ordine;
        Ordini::setOrdine(ordine);
        navigatore().avvia(QStringLiteral("homeView"));
        navigatore().getActiveView()->dispatchEvent(QStringLiteral("goOrdine"));
        m_vista = qobject_cast<OrdineView *>(navigatore().getActiveView());
    }
    void agliArticoliERitorno() const
    {
        m_vista->aggiungiArticoli();
        QCOMPARE(schermata(), QStringLiteral("articoliView"));
        navigatore().popView();
    }

    CampoModulo &campo(QStringView nome) const { return m_vista->getScheda()->getCampo(nome); }
    void digita(QStringView nome, const QString &testo) const
    {
        campo(nome).setTesto(testo);
        campo(nome).conferma();
    }
    /// Opens the field's picker and takes a row.
    void scegli(QStringView nome, int riga) const
    {
        campo(nome).scegli(nullptr);
        if (auto *fumetto = popup<ListaFumetto>())
            Q_EMIT fumetto->scelta(riga);
        else if (auto *elenco = popup<PopupListaGenerico>())
            elenco->scegli(riga);
        else
            QFAIL("no picker has opened");
        leggiPopup();
    }
    QString mostrato(const char *nome) const { return m_vista->getScheda()->property(nome).toString(); }

    template<class P>
    static P *popup()
    {
        return qobject_cast<P *>(GestorePopup::getInstance().getUltimo());
    }
    /// Answers the question on top, which must be this one, and waits until it has gone.
    static void rispondi(const QString &domanda, bool si)
    {
        const QPointer<Popup> aperto = popup<Popup>();
        QVERIFY(aperto);
        QCOMPARE(aperto->property("text").toString(), domanda);
        if (auto *siNo = popup<PopupSiNo>())
            siNo->triggered(si);
        else
            popup<PopupSalvaOrdine>()->rispondi(si);
        QTRY_VERIFY(!aperto);
    }

    std::shared_ptr<Ordine> m_ordine;
    QPointer<OrdineView> m_vista;
};
