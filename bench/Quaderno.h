#pragma once

#include "views/StackScreenNavigatorCatalogo.h"

#include <QMap>
#include <QMutex>
#include <QRegularExpression>

#include <cstdio>

/// What a program that looks for faults has seen, counted: the application's own log apart from all other lines.
class Quaderno
{
public:
    /// From now on the lines of Qt's log come here.
    static void apri() { qInstallMessageHandler(annota); }
    /// A line that is a fault. It is printed when it first comes.
    static void segnala(const QString &testo) { annota(QtWarningMsg, {}, testo); }
    /// A line that may be one: somebody has to read it.
    static void ricorda(const QString &testo) { annota(QtWarningMsg, {{}, 0, {}, "zelvo."}, testo); }

    static void elenca(const char *titolo, const QMap<QString, int> &voci)
    {
        printf("\n%s\n", titolo);
        for (auto voce = voci.begin(); voce != voci.end(); ++voce)
            printf("%6d  %s\n", voce.value(), qPrintable(voce.key()));
    }
    /// Prints both lists, and answers the program's status.
    static int chiudi()
    {
        const QMutexLocker blocco(&s_mutex);
        elenca("The application's own log", s_nostre);
        elenca("Faults and lines on the error output", s_guasti);
        return s_guasti.isEmpty() ? 0 : 1;
    }

private:
    static void annota(QtMsgType tipo, const QMessageLogContext &contesto, const QString &testo)
    {
        // A decoder may say what is wrong with a broken picture, and the browser how it starts.
        static const QRegularExpression atteso(QStringLiteral(
            R"(^(zelvo\.|qt\.gui\.(imageio|icc))|^\S* (QImage::setColor|Qt?WebEngine|Sandboxing|GL Type|No suitable graphics))"));
        const QMutexLocker blocco(&s_mutex);
        const bool isAtteso =
            atteso.match(QString(QLatin1StringView(contesto.category) + u' ' + testo.simplified())).hasMatch();
        const QString riga = testo.left(300).simplified();
        if (++(isAtteso ? s_nostre : s_guasti)[riga] == 1 || tipo == QtFatalMsg)
            printf("  %s %s: %s\n", isAtteso ? "log" : "FAULT",
                   qPrintable(StackScreenNavigatorCatalogo::getInstance().getActiveScreenID()), qPrintable(riga));
    }

    static inline QMutex s_mutex;
    static inline QMap<QString, int> s_nostre;
    static inline QMap<QString, int> s_guasti;
};
