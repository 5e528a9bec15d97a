#pragma once

#include "views/home/Contatto.h"
#include "views/home/HomeView.h"

#include <QVariantList>

/// The home of customers and of the public: few large tiles with pictures, and ways to reach the selling company.
/// ClientiHomePage.qml shows it.
class ClientiHomeView : public HomeView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(bool isOrdini MEMBER m_isOrdini NOTIFY aggiornata)
    Q_PROPERTY(bool isBanner MEMBER m_isBanner NOTIFY aggiornata)
    Q_PROPERTY(QUrl figuraBanner MEMBER m_figuraBanner NOTIFY aggiornata) ///< empty: the product's own banner
    Q_PROPERTY(QUrl figuraCatalogo MEMBER m_figuraCatalogo NOTIFY aggiornata)
    Q_PROPERTY(QUrl figuraOrdini MEMBER m_figuraOrdini NOTIFY aggiornata)
    Q_PROPERTY(QVariantList rigaMedia MEMBER m_rigaMedia NOTIFY aggiornata) ///< RiquadroHome values
    Q_PROPERTY(QVariantList rigaPiccola MEMBER m_rigaPiccola NOTIFY aggiornata)
    Q_PROPERTY(QStringList iconeContatti MEMBER m_iconeContatti NOTIFY aggiornata)

public:
    Q_INVOKABLE void apriContatto(int numero) const;

protected:
    void aggiorna() override;

private:
    void disponiRiquadri();

    bool m_isOrdini = true;
    bool m_isBanner = false;
    QUrl m_figuraBanner;
    QUrl m_figuraCatalogo;
    QUrl m_figuraOrdini;
    QVariantList m_rigaMedia;
    QVariantList m_rigaPiccola;
    QList<Contatto> m_contatti;
    QStringList m_iconeContatti;
};
