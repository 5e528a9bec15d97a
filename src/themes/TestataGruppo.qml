import QtQuick
import Zelvo

/// The name of a group above its rows in a list.
Etichetta {
    aspetto: ZelvoTheme.aspetto(ZelvoTheme.TestataGruppo)
    topPadding: 12
    bottomPadding: 4
}
