#pragma once

#include <QQmlApplicationEngine>
#include <QTranslator>

#include <future>

/// The typeface of the pages. It is read while the engine is made and reads its first page.
class CaratterePagine
{
protected:
    CaratterePagine();
    /// From here on texts have it.
    void installa();

private:
    std::future<void> m_lettura;
};

/// The engine that shows our pages, with what they need: texts by qsTrId("KEY"), the typeface and the pictures.
class Motore : private CaratterePagine, public QQmlApplicationEngine
{
public:
    Motore();
    ~Motore() override;

    /// Opens a window. Answers what is missing when it can't, such as a Qt module that was not installed.
    QString load(const QUrl &finestra);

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
