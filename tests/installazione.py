#!/usr/bin/env python3
"""Installs a build, moves the prefix and starts the program there: installazione.py CMAKE BUILD_FOLDER"""
import contextlib
import os
import pathlib
import sqlite3
import subprocess
import sys
import tempfile
import time

ATTESI = ["icons/hicolor/scalable/apps/zelvocatalog.svg", "icons/hicolor/128x128/apps/zelvocatalog.png",
          "zelvocatalog/assets/icons/2x/sprites.png", "zelvocatalog/assets/province.csv"]


def controlla_file(dati):
    assert not [file for file in dati.rglob("*") if file.is_symlink()], "a link leads back to the build"
    for nome in ATTESI:
        assert (dati / nome).is_file(), nome
    esito = subprocess.run(["desktop-file-validate", dati / "applications/zelvocatalog.desktop"], capture_output=True)
    assert esito.returncode == 0 and not esito.stdout, esito.stdout
    licenze = dati / "doc/zelvocatalog"
    nominate = {parola for parola in (licenze / "NOTICE.txt").read_text().split() if parola.endswith(".txt")}
    assert nominate | {"NOTICE.txt"} == {file.name for file in licenze.iterdir()}


def ha_catalogo(casa):
    """Only the prefix has a first catalogue: the folder of the build that the program falls back on has none."""
    for file in casa.rglob("zelvocatalog*.sqlite"):
        with contextlib.suppress(sqlite3.Error):
            with contextlib.closing(sqlite3.connect(f"{file.as_uri()}?immutable=1", uri=True)) as database:
                if database.execute("SELECT COUNT(*) FROM articoli").fetchone()[0] > 0:
                    return True
    return False


def get_ambiente(casa):
    ambiente = {nome: valore for nome, valore in os.environ.items() if not nome.startswith(("XDG_", "DBUS_"))}
    return dict(ambiente, HOME=casa, XDG_RUNTIME_DIR=casa, QT_QPA_PLATFORM="offscreen", QT_QUICK_BACKEND="software")


def controlla_moduli(programma, casa):
    """Without the modules of its pages the program says which is missing, and ends."""
    configurazione = programma.parent / "qt.conf"
    aggiunte = subprocess.check_output(["qmake6", "-query", "QT_INSTALL_PLUGINS"], text=True)
    configurazione.write_text(f"[Paths]\nQml2Imports=/assente\nPlugins={aggiunte}")
    esito = subprocess.run([programma], cwd=casa, env=get_ambiente(casa), capture_output=True, text=True, timeout=100)
    configurazione.unlink()
    assert esito.returncode != 0 and 'module "QtQuick' in esito.stderr, esito


@contextlib.contextmanager
def schermo():
    """A screen with OpenGL and two pixels a point: the environment of a program that is to draw there."""
    with subprocess.Popen(["Xvfb", "-displayfd", "1", "-screen", "0", "1280x1800x24", "-nolisten", "tcp"],
                          stdout=subprocess.PIPE, stderr=subprocess.DEVNULL, text=True) as server:
        try:
            yield {"DISPLAY": ":" + server.stdout.readline().strip(), "QT_QPA_PLATFORM": "xcb", "QT_QUICK_BACKEND": "",
                   "QT_SCALE_FACTOR": "2"}
        finally:
            server.terminate()


def avvia(programma, casa, su):
    casa.mkdir(mode=0o700)
    preferenze = casa / ".local/share/ZelvoCatalog/preferenze"
    preferenze.mkdir(parents=True)
    (preferenze / "ACCOUNTS.json").write_text('{"IS_FIRSTRUN":"0"}')  # past the welcome, the home opens the database
    with subprocess.Popen([programma], cwd=casa, env=get_ambiente(casa) | su, stderr=subprocess.PIPE, text=True) as processo:
        limite = time.monotonic() + 200
        while processo.poll() is None and not (is_trovato := ha_catalogo(casa)) and time.monotonic() < limite:
            time.sleep(0.1)
        is_vivo = processo.poll() is None
        processo.kill()
        errori = [riga for riga in processo.stderr if not riga.startswith(("libGL", "MESA", "glx:"))]  # a driver's own
    assert is_vivo and not errori, errori
    assert is_trovato, "the program did not find its first catalogue"


def main():
    cmake, build = sys.argv[1:]
    with tempfile.TemporaryDirectory() as nome:
        cartella = pathlib.Path(nome)
        subprocess.run([cmake, "--install", build, "--prefix", cartella / "prima"], check=True,
                       stdout=subprocess.DEVNULL)
        prefisso = (cartella / "prima").rename(cartella / "spostata altrove")
        controlla_file(prefisso / "share")
        avvia(prefisso / "bin/zelvocatalog", cartella / "casa", {})
        with schermo() as su:
            avvia(prefisso / "bin/zelvocatalog", cartella / "casa con schermo", su)
            # As after half an update of the driver, or in a virtual machine: it draws in memory.
            avvia(prefisso / "bin/zelvocatalog", cartella / "casa senza OpenGL", su | {"GALLIUM_DRIVER": "assente"})
        controlla_moduli(prefisso / "bin/zelvocatalog", cartella / "casa")


main()
