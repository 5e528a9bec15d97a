#pragma once

#include <QQmlEngine>

/// Gives pages the one object of a class, which C++ keeps. The class is a QML_SINGLETON and has getInstance.
template<class Classe>
class PerPagine
{
public:
    static Classe *create(QQmlEngine *, QJSEngine *)
    {
        QQmlEngine::setObjectOwnership(&Classe::getInstance(), QQmlEngine::CppOwnership);
        return &Classe::getInstance();
    }
};
