#pragma once

#include "control/ciclo/GestoreNotifichePush.h"

#include <QStringList>

/// A push service that answers at once.
struct PushProva : GestoreNotifichePush
{
    static std::shared_ptr<PushProva> installa()
    {
        const auto push = std::make_shared<PushProva>();
        setInstance(push);
        return push;
    }

    bool isSupportato() const override { return true; }
    void inizializza(const FunzioneTesto &onToken, const FunzioneTesto &) override
    {
        onToken(token);
        onToken(QStringLiteral("late"));
    }
    void rigeneraToken(const FunzioneTesto &onToken, const FunzioneTesto &) override
    {
        ++rinnovi;
        onToken(token);
    }
    void iscriviTopic(const QString &nome, const Seguito &fatto) override
    {
        topic += nome;
        fatto();
    }

    QString token = QStringLiteral("T1");
    int rinnovi = 0;
    QStringList topic;
};
