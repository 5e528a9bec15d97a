import QtQuick
import QtMultimedia
import Zelvo

/// What the camera sees. It runs while this item lives, and videoSink gets every frame.
VideoOutput {
    fillMode: VideoOutput.PreserveAspectCrop
    Component.onCompleted: Fotocamera.accendi(videoSink)
}
