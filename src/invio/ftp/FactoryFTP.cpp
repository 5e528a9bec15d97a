#include "invio/ftp/FactoryFTP.h"

#include "common/preferenze/Preferenze.h"
#include "invio/ftp/HelperFTPPredefinito.h"
#include "invio/ftp/HelperFTPSmart.h"

HelperFTPPtr FactoryFTP::getHelperFTP()
{
    if (Preferenze::getPreferenzaBoolean(Definizioni::FTP_ALTERNATIVO))
        return std::make_shared<HelperFTPSmart>();
    return std::make_shared<HelperFTPPredefinito>();
}
