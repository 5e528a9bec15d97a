#include "views/modulo/Modulo.h"

#include <algorithm>

Modulo::Modulo(std::span<const VoceModulo> voci)
{
    for (const VoceModulo &voce : voci) {
        m_campi.append(new CampoModulo(voce));
        m_campi.last()->setParent(this);
    }
    for (const VoceModulo &voce : voci) {
        if (const int posizione = voce.posizione.getNumero())
            riposiziona(&getCampo(voce.nome), posizione);
    }
}

CampoModulo &Modulo::getCampo(QStringView nome) const
{
    return **std::find_if(m_campi.begin(), m_campi.end(),
                          [nome](const CampoModulo *campo) { return campo->getVoce().nome == nome; });
}

QList<QObject *> Modulo::getCampi() const
{
    QList<QObject *> presenti;
    std::copy_if(m_campi.begin(), m_campi.end(), std::back_inserter(presenti),
                 [](const CampoModulo *campo) { return campo->isPresente(); });
    return presenti;
}

void Modulo::setModificabile(bool modificabile)
{
    for (CampoModulo *campo : m_campi)
        campo->setModificabile(modificabile);
}

void Modulo::leggi(const DBObject &record)
{
    for (CampoModulo *campo : m_campi)
        campo->leggi(record);
}

void Modulo::scrivi(DBObject &record) const
{
    for (const CampoModulo *campo : m_campi)
        campo->scrivi(record);
}

/// A place inside another field is the one after it. Past the end the field leaves the form.
void Modulo::riposiziona(CampoModulo *campo, int posizione)
{
    m_campi.removeOne(campo);
    qsizetype prima = 0;
    int posto = 0;
    for (; prima < m_campi.size() && posto < posizione; ++prima)
        posto += m_campi.at(prima)->getVoce().conSpazio ? 3 : 2;
    m_campi.insert(prima, campo);
    if (posto < posizione)
        campo->togli();
}
