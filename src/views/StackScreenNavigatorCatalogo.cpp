#include "views/StackScreenNavigatorCatalogo.h"

#include "common/Colors.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "views/ZelvoScreenDensityScaleFactorManager.h"
#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"

#include <QGuiApplication>
#include <QInputMethod>
#include <QLoggingCategory>
#include <QScopeGuard>
#include <QtQuick/private/qquickitem_p.h>

using namespace Qt::StringLiterals;

namespace {
Q_LOGGING_CATEGORY(diarioSchermi, "zelvo.schermi")
}

StackScreenNavigatorCatalogo::StackScreenNavigatorCatalogo() : m_data(std::make_shared<DellAccount<NavigatorData>>())
{ }

StackScreenNavigatorCatalogo &StackScreenNavigatorCatalogo::getInstance()
{
    static StackScreenNavigatorCatalogo istanza;
    return istanza;
}

void StackScreenNavigatorCatalogo::avvia(const QString &idRadice)
{
    setColoreSfondo(Preferenze::getPreferenzaUInt(Preferenze::FOREGROUND, Colors::LIGHT_BLUE));
    if (const auto *densita = ZelvoScreenDensityScaleFactorManager::getInstance())
        setTopPadding(densita->getTopPadding());
    for (const VoceSchermata &voce : Schermate::getSchermate())
        m_classi.insert(voce.id, voce.isAltra && voce.isAltra() ? voce.altraClasse : voce.classe);
    inTurno([=, this] { apri(idRadice, Arrivo::DaCapo); });
}

void StackScreenNavigatorCatalogo::popView()
{
    if (common::CatalogoView *vista = getInstance().getActiveView())
        vista->dispatchEvent(common::CatalogoView::COMPLETE);
}

QString StackScreenNavigatorCatalogo::getActiveScreenID() const
{
    return m_pila.isEmpty() ? u""_s : m_pila.last().id;
}

void StackScreenNavigatorCatalogo::setTopPadding(int altezza)
{
    if (altezza == m_topPadding)
        return;
    m_topPadding = altezza;
    Q_EMIT topPaddingChanged();
}

void StackScreenNavigatorCatalogo::setColoreSfondo(const QColor &colore)
{
    if (std::exchange(m_coloreSfondo, colore) != colore)
        Q_EMIT coloreSfondoChanged();
}

void StackScreenNavigatorCatalogo::setCoperto(bool isCoperto)
{
    if (std::exchange(m_isCoperto, isCoperto) == isCoperto)
        return;
    Q_EMIT copertoChanged();
    transizioneCompletata();
}

void StackScreenNavigatorCatalogo::indietro()
{
    // The key moves no focus: a word that is still being composed would be lost.
    QGuiApplication::inputMethod()->commit();
    if (!GestorePopup::getInstance().indietro())
        goBack();
}

void StackScreenNavigatorCatalogo::goBack()
{
    if (common::CatalogoView *vista = getActiveView())
        tentaGui(vista, [vista] { vista->goBack(); });
}

void StackScreenNavigatorCatalogo::affida(QObject *vista, QObject *pagina)
{
    vista->setParent(pagina);
    // Two pages are in sight while they slide, and the Tab key begins and stays in its own.
    if (auto *voce = pagina ? QQuickItemPrivate::get(static_cast<QQuickItem *>(pagina)) : nullptr)
        voce->activeFocusOnTab = voce->isTabFence = true;
}

void StackScreenNavigatorCatalogo::transizioneCompletata()
{
    if (common::CatalogoView *vista = getActiveView(); vista && !m_isCoperto)
        tentaGui(vista, [vista] { vista->transizioneCompletata(); });
}

/// A screen may send an event while it opens. It waits its turn, so that the pages come in the order of the screens.
void StackScreenNavigatorCatalogo::inTurno(std::function<void()> passo)
{
    m_passi.append(std::move(passo));
    if (m_passi.size() > 1)
        return;
    const auto libera = qScopeGuard([this] { m_passi.clear(); });
    for (; !m_passi.isEmpty(); m_passi.removeFirst()) {
        const std::function prossimo(m_passi.first());
        if (common::CatalogoView *vista = getActiveView())
            tentaGui(vista, prossimo); // a screen that can't be made leaves the user where he is
        else
            prossimo(); // the start itself tells why there is no first screen
    }
}

void StackScreenNavigatorCatalogo::gestisci(const common::CatalogoView *vista, const QString &evento, bool isUscita)
{
    if (vista != getActiveView())
        return;
    if (evento == common::CatalogoView::COMPLETE)
        return chiudi();
    const auto vie = Schermate::getVie();
    const auto via = std::find_if(
        vie.begin(), vie.end(), [&](const Via &voce) { return voce.da == m_pila.last().id && voce.evento == evento; });
    if (via != vie.end())
        apri(via->a, isUscita ? Arrivo::AlPosto : via->arrivo);
    else if (!evento.isEmpty())
        qCWarning(diarioSchermi) << "No way from" << m_pila.last().id << "for the event" << evento;
}

void StackScreenNavigatorCatalogo::apri(const QString &id, Arrivo arrivo)
{
    const std::optional<Schermate::Classe> classe = Schermate::trova(m_classi.value(id));
    if (!classe) {
        qCWarning(diarioSchermi) << "No class has joined for the screen" << id;
        return;
    }
    common::CatalogoView *vista = classe->creatore().release();
    vista->setParent(this);
    vista->setData(m_data);
    connect(vista, &common::CatalogoView::evento, this, [this, vista](const QString &nome, bool isUscita) {
        inTurno([=, this] { gestisci(vista, nome, isUscita); });
    });

    const qsizetype tolte = arrivo == Arrivo::Sopra ? 0 : arrivo == Arrivo::AlPosto ? 1 : m_pila.size();
    togli(tolte);
    m_pila.append({id, vista});
    tentaGui(vista, [vista] { vista->inizializza(); });
    Q_EMIT aperta(vista, classe->pagina, int(tolte));
    tentaGui(vista, [vista] { vista->mostrata(); });
}

void StackScreenNavigatorCatalogo::chiudi()
{
    if (m_pila.size() < 2)
        return;
    togli(1);
    Q_EMIT chiusa();
    common::CatalogoView *vista = getActiveView();
    tentaGui(vista, [vista] { vista->mostrata(); });
}

void StackScreenNavigatorCatalogo::togli(qsizetype quante)
{
    for (; quante > 0; --quante) {
        common::CatalogoView *vista = m_pila.takeLast().vista;
        if (vista && vista->parent() == this) // otherwise it goes with its page
            vista->deleteLater();
    }
}
