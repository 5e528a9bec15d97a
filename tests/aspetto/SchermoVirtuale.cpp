#include "SchermoVirtuale.h"

using namespace Qt::StringLiterals;

SchermoVirtuale::SchermoVirtuale()
{
    // It looks for a free number itself, and says it when it is ready.
    m_server.start(u"Xvfb"_s,
                   {u"-displayfd"_s, u"1"_s, u"-screen"_s, u"0"_s, u"4000x4000x24"_s, u"-nolisten"_s, u"tcp"_s});
    while (!m_server.canReadLine())
        if (!m_server.waitForReadyRead(60'000))
            qFatal("No virtual screen: %s", qPrintable(m_server.errorString()));
    m_nome = u':' + QString::fromLatin1(m_server.readLine().trimmed());
}

SchermoVirtuale::~SchermoVirtuale()
{
    m_server.terminate();
    m_server.waitForFinished();
}

void SchermoVirtuale::mettiIn(QProcessEnvironment &ambiente) const
{
    ambiente.insert(u"DISPLAY"_s, m_nome);
    ambiente.insert(u"QT_QPA_PLATFORM"_s, u"xcb"_s);
    ambiente.insert(u"LP_NUM_THREADS"_s, u"1"_s); // several programs draw at once
    ambiente.insert(u"QSG_RENDER_LOOP"_s, u"basic"_s); // the same pictures, in half the time
    ambiente.remove(u"QT_QUICK_BACKEND"_s);
}
