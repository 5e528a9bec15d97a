"""A real SMTP server for the tests, at 127.0.0.1: server_smtp.py USER PASSWORD [CERTIFICATE KEY].

It prints its port, and then each message as a line of JSON, the way a mail program reads it. With a certificate it
speaks TLS from the first byte, and knows the login PLAIN alone; else LOGIN alone. It refuses recipients that begin with
"nessuno", takes three seconds to check a message to one that begins with "lento", and after one to "muto" it never
answers the goodbye. PAUSA in the environment has it think up to so many seconds before each line.
"""
import asyncio
import base64
import email.policy
import json
import logging
import os
import random
import ssl
import sys
import warnings

from aiosmtpd.smtp import SMTP, AuthResult

utente, password, *certificato = sys.argv[1:]


class Lento(SMTP):
    async def push(self, riga):
        await asyncio.sleep(random.uniform(0, float(os.environ.get("PAUSA", 0))))
        await super().push(riga)


class Casella:
    muto = False

    async def handle_RCPT(self, server, sessione, busta, indirizzo, opzioni):
        if indirizzo.startswith("nessuno"):
            return "550 No such user"
        busta.rcpt_tos.append(indirizzo)
        return "250 OK"

    async def handle_QUIT(self, server, sessione, busta):
        if self.muto:
            await asyncio.sleep(3600)
        return "221 Bye"

    async def handle_DATA(self, server, sessione, busta):
        messaggio = email.message_from_bytes(busta.content, policy=email.policy.default)
        if not busta.content.isascii() or b"\n" in busta.content.replace(b"\r\n", b""):
            return "554 Not plain ASCII lines"
        self.muto = any(indirizzo.startswith("muto") for indirizzo in busta.rcpt_tos)
        print(json.dumps({
            "busta": " ".join(busta.rcpt_tos),
            "intestazioni": " ".join(sorted(messaggio.keys())),
            "da": str(messaggio["From"]),
            "a": "; ".join(f"{a.display_name}={a.addr_spec}" for a in messaggio["To"].addresses),
            "oggetto": str(messaggio["Subject"]),
            "testo": messaggio.get_body().get_content().replace("\r\n", "\n"),
            "nomi": [parte.get_filename() for parte in messaggio.iter_attachments()],
            "allegati": [base64.b64encode(parte.get_content()).decode() for parte in messaggio.iter_attachments()],
        }), flush=True)
        if busta.rcpt_tos[0].startswith("lento"):
            await asyncio.sleep(3)
        return "250 OK"


def accesso(server, sessione, busta, meccanismo, dati):
    return AuthResult(success=(dati.login.decode(), dati.password.decode()) == (utente, password), handled=False)


async def servi():
    tls = None
    if certificato:
        tls = ssl.SSLContext(ssl.PROTOCOL_TLS_SERVER)
        tls.load_cert_chain(*certificato)
    server = await asyncio.get_running_loop().create_server(
        lambda: Lento(Casella(), hostname="localhost", authenticator=accesso, auth_required=True,
                      auth_require_tls=False, auth_exclude_mechanism=["LOGIN" if tls else "PLAIN"]),
        "127.0.0.1", 0, ssl=tls)
    print(server.sockets[0].getsockname()[1], flush=True)
    await server.serve_forever()


logging.disable()
warnings.simplefilter("ignore")
asyncio.run(servi())
