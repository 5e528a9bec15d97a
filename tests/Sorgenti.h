#pragma once

#include <QString>

/// The whole path of a file of the repository. Only one object file knows where the checkout lies, so that ccache can
/// share all others.
QString nelleSorgenti(const QString &percorso);
/// The folder of the e-invoice's official schema, which is no part of the repository: "" unless the build was told.
QString getSchemaFattura();
