#pragma once

#include <QQmlApplicationEngine>
#include <QTranslator>

/// The engine that shows our pages, with what they need: texts by qsTrId("KEY"), the typeface and the pictures.
class Motore : public QQmlApplicationEngine
{
public:
    Motore();
    ~Motore() override;

private:
    /// Pages ask Qt for their texts; the answers are those of the language files.
    class Traduttore : public QTranslator
    {
    public:
        QString translate(const char *contesto, const char *chiave, const char *, int) const override;
        bool isEmpty() const override { return false; }
    };
    Traduttore m_traduttore;
};
