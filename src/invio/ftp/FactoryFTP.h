#pragma once

#include "invio/ftp/HelperFTP.h"

/// Chooses between the two FTP clients.
class FactoryFTP
{
public:
    /// A new helper, of the kind that the settings ask for now.
    static HelperFTPPtr getHelperFTP();
};
