#pragma once

#include "views/common/CatalogoView.h"

#include <QSize>
#include <QUrl>

/// Who supplies the application: the maker, or a partner whose settings took his place. ZelvoInfoPage.qml shows it.
class ZelvoInfoView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QString nome MEMBER m_nome CONSTANT)
    Q_PROPERTY(QString indirizzo MEMBER m_indirizzo CONSTANT)
    Q_PROPERTY(QString tel MEMBER m_tel CONSTANT)
    Q_PROPERTY(QString mail MEMBER m_mail CONSTANT)
    Q_PROPERTY(QString sito MEMBER m_sito CONSTANT)
    Q_PROPERTY(QUrl logo MEMBER m_logo CONSTANT) ///< the partner's, or empty
    Q_PROPERTY(QSize misuraLogo MEMBER m_misuraLogo CONSTANT)
    Q_PROPERTY(bool isItalia MEMBER m_isItalia CONSTANT)

public:
    void inizializza() override;

    Q_INVOKABLE void telefona() const;
    Q_INVOKABLE void scrivi() const;
    Q_INVOKABLE void apriSito() const;
    Q_INVOKABLE void apriConsole();

private:
    QString m_nome;
    QString m_indirizzo;
    QString m_tel;
    QString m_mail;
    QString m_sito;
    QUrl m_logo;
    QSize m_misuraLogo;
    bool m_isItalia = false;
};
