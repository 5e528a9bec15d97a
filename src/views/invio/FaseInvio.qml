import QtQuick

/// One of the things that a screen shows in turn: it fades out before the next fades in.
FocusScope {
    id: fase

    required property bool isMostrata
    property int durata: 500
    /// What a screen opens with is there at once.
    property bool isAperta: false

    Component.onCompleted: Qt.callLater(() => isAperta = true)
    anchors.fill: parent
    enabled: isMostrata
    visible: opacity > 0
    opacity: 0
    states: State {
        name: "mostrata"
        when: fase.isMostrata
        PropertyChanges { fase.opacity: 1 }
    }
    transitions: [
        Transition {
            to: "mostrata"
            enabled: fase.isAperta
            SequentialAnimation {
                PauseAnimation { duration: 200 }
                NumberAnimation { property: "opacity"; duration: fase.durata }
            }
        },
        Transition {
            from: "mostrata"
            NumberAnimation { property: "opacity"; duration: 200 }
        }
    ]
}
