// The memory card, which only Android knows.
#include "common/file/HelperFile.h"

#ifdef Q_OS_ANDROID

#include <QCoreApplication>
#include <QJniEnvironment>
#include <QJniObject>

std::function<QString()> HelperFile::cartellaRimovibile = [] {
    const QJniObject contesto = QNativeInterface::QAndroidApplication::context();
    const QJniObject cartelle = contesto.callObjectMethod("getExternalFilesDirs", "(Ljava/lang/String;)[Ljava/io/File;",
                                                          static_cast<jstring>(nullptr));
    QJniEnvironment ambiente;
    const auto lista = cartelle.object<jobjectArray>();
    const jsize quante = lista ? ambiente->GetArrayLength(lista) : 0;
    for (jsize i = 0; i < quante; ++i) {
        // A slot without a card holds null.
        const QJniObject cartella = QJniObject::fromLocalRef(ambiente->GetObjectArrayElement(lista, i));
        if (cartella.isValid()
            && QJniObject::callStaticMethod<jboolean>("android/os/Environment", "isExternalStorageRemovable",
                                                      "(Ljava/io/File;)Z", cartella.object()))
            return cartella.callObjectMethod("getAbsolutePath", "()Ljava/lang/String;").toString();
    }
    return QString();
};

std::function<void()> HelperFile::chiediPermessoMemoria = [] {
    QJniEnvironment ambiente;
    const QJniObject nome = QJniObject::fromString(QStringLiteral("android.permission.WRITE_EXTERNAL_STORAGE"));
    const QJniObject nomi =
        QJniObject::fromLocalRef(ambiente->NewObjectArray(1, ambiente.findClass("java/lang/String"), nome.object()));
    const QJniObject attivita = QNativeInterface::QAndroidApplication::context();
    attivita.callMethod<void>("requestPermissions", "([Ljava/lang/String;I)V", nomi.object(), jint(0));
};

#else

std::function<QString()> HelperFile::cartellaRimovibile = [] { return QString(); };
std::function<void()> HelperFile::chiediPermessoMemoria = [] {};

#endif
