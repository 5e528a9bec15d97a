"""The server behind ServerFTPProva.h: server_ftp.py FOLDER USER PASSWORD [VICE...]

Prints its port, then every command that it gets, and ends when its input closes. The vices:
  cut=N       a data connection breaks after N bytes, and the server says 426
  lie=N       the same for a download, but the server says 226
  lose=N      the first upload that appends loses its last N bytes
  shorten=N   every upload loses its last N bytes
  refuse=CMD  it does not know this command
  mute=CMD    it never answers this command
  babble=CMD  it answers this command with preliminary replies, for ever
  say=CMD:N   it answers this command with that code alone, and closes the data connection
  greet=N     it greets N times
  drop=CMD    it closes the control connection at this command
  closed=1    no vice: it also prints "(closed)" when a control connection has ended
  host=IP     it announces this address for data connections
"""
import logging
import os
import sys
import threading

from pyftpdlib.authorizers import DummyAuthorizer
from pyftpdlib.handlers import DTPHandler, FTPHandler
from pyftpdlib.servers import FTPServer

folder, user, password = sys.argv[1:4]
vices = dict(vice.split("=") for vice in sys.argv[4:])
limit = int(vices.get("cut", vices.get("lie", sys.maxsize)))


class Data(DTPHandler):
    def send(self, data):
        if self.tot_bytes_sent < limit:
            return super().send(data[:limit - self.tot_bytes_sent])
        self.break_off()
        return 0

    def recv(self, size):
        if self.tot_bytes_received < limit:
            return super().recv(min(size, limit - self.tot_bytes_received))
        self.break_off()
        return b""

    def break_off(self):
        self._resp = ("226 Done." if "lie" in vices else "426 Broken.", logging.debug)
        self.close()


class Control(FTPHandler):
    authorizer = DummyAuthorizer()
    dtp_handler = Data
    use_sendfile = False
    auth_failed_timeout = 0
    masquerade_address = vices.get("host")
    last = None

    def pre_process_command(self, line, cmd, arg):
        print(line, flush=True)
        if cmd == vices.get("refuse"):
            self.respond("502 Not implemented.")
        elif cmd == vices.get("drop"):
            self.close()
        elif cmd == vices.get("babble"):
            self.ioloop.call_every(0.05, self.respond, "150 Wait.")
        elif vices.get("say", "").startswith(cmd + ":"):
            self.respond(vices["say"][-3:] + " So it is.")
            if self.data_channel:
                self.data_channel.close()
        elif cmd != vices.get("mute"):
            self.last = cmd
            super().pre_process_command(line, cmd, arg)

    def on_connect(self):
        for _ in range(1, int(vices.get("greet", 1))):
            self.respond("220 Hello.")

    def on_disconnect(self):
        if "closed" in vices:
            print("(closed)", flush=True)

    def on_file_received(self, file):
        if self.last == "APPE" and "lose" in vices:
            os.truncate(file, os.path.getsize(file) - int(vices.pop("lose")))
        if "shorten" in vices:
            os.truncate(file, os.path.getsize(file) - int(vices["shorten"]))


sys.stdout.reconfigure(encoding="utf-8")
logging.basicConfig(level=logging.CRITICAL)
Control.authorizer.add_user(user, password, folder, perm="elradfmw")
server = FTPServer(("127.0.0.1", 0), Control)
print(server.address[1], flush=True)
threading.Thread(target=lambda: (sys.stdin.read(), os._exit(0)), daemon=True).start()
server.serve_forever()
