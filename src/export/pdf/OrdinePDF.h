#pragma once

#include "common/processi/ProgressListener.h"

#include <QString>

class Ordine;
class StampaVirtuale;

/// An order or a quote on paper. A document under way needs neither this object nor its maker; its listener hears one
/// completato or one errore, never before creaPDFAsincrono has returned, and info lines on the way.
class OrdinePDF
{
public:
    OrdinePDF();

    /// The whole document in one call. A quote has its own title, and no column of commissions.
    static void crea(const std::shared_ptr<Ordine> &ordine, const QString &file, bool isPreventivo,
                     const ProgressListenerPtr &listener);

    void setListener(const ProgressListenerPtr &listener);
    /// Without one the document is a PDF file.
    void setStampaVirtuale(const std::shared_ptr<StampaVirtuale> &stampa);
    /// Printed in place of the description of the order's document type.
    void setTipoDocumentoForzato(const QString &testo);
    /// Names of columns that stay empty, parted by ";".
    void setIgnoraColonne(const QString &colonne);

    /// Once it has ended, another call adds its pages to those of the first and saves them all; before that it throws.
    void creaPDFAsincrono(const std::shared_ptr<Ordine> &ordine, const QString &file);

private:
    struct Documento;
    class Lavoro;

    std::shared_ptr<Documento> m_documento;
};
