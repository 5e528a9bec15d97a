#pragma once

#include <QProcess>

/// A display with OpenGL, drawn by the processor, for the programs that get its environment. It goes with the object.
class SchermoVirtuale
{
public:
    SchermoVirtuale();
    ~SchermoVirtuale();
    Q_DISABLE_COPY_MOVE(SchermoVirtuale)

    void mettiIn(QProcessEnvironment &ambiente) const;

private:
    QProcess m_server;
    QString m_nome;
};
