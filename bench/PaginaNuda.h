#pragma once

#include "CasaProva.h"
#include "common/file/HelperFile.h"
#include "views/Schermate.h"

/// From now on the home's "goInfo" leads to a page of this text: the floor beside which a screen is measured.
inline void mettiPaginaNuda(const CasaProva &casa, const QByteArray &testo)
{
    const QString file = casa.filePath(QStringLiteral("Nudo.qml"));
    HelperFile::scriviByteSuFile(file, testo);
    Schermate::aggiungi("InfoView", QUrl::fromLocalFile(file), [] { return std::make_unique<common::CatalogoView>(); });
}
