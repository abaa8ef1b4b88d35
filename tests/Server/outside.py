"""Speaks to the servers without any of the game's own code.

outside.py LOGIN play           renames a player, claims mail and a login reward, moves the account to a second device
outside.py LOGIN check CODE     logs in with that device's code and finds everything still there
"""
import json
import socket
import struct
import sys

KEY = "Zntr"
NAME = "Günther 空"


class Server:
    def __init__(self, address):
        host, port = address.removeprefix("tcp://").split(":")
        self.peer = socket.create_connection((host, int(port)), timeout=120)

    def ask(self, event, body):
        self.peer.sendall(struct.pack("<Hh", len(body) + 2, event) + body)
        length, answered = struct.unpack("<Hh", self.read(4))
        assert answered == event + 1, (event, answered)
        return Answer(self.read(length - 2))

    def read(self, count):
        data = b""
        while len(data) < count:
            part = self.peer.recv(count - len(data))
            assert part, "the server has closed the connection"
            data += part
        return data


class Answer:
    def __init__(self, data):
        self.data, self.at = data, 0
        self.code, _ = self.take("<ii")
        self.json = self.text()
        self.time, = self.take("<q")

    def take(self, form):
        values = struct.unpack_from(form, self.data, self.at)
        self.at += struct.calcsize(form)
        return values

    def text(self):
        length, = self.take("<H")
        self.at += length
        return self.data[self.at - length:self.at].decode()


def text(value):
    data = value.encode()
    return struct.pack("<H", len(data)) + data


def scrambled(value):
    return struct.pack("<i", len(value)) + bytes(ord(letter) ^ ord(KEY[i % 4]) for i, letter in enumerate(value))


HEADER = struct.pack("<Hi", 103, 0) + text("")


class Device:
    def __init__(self, login, uid, code=None):
        server = Server(login)
        self.uid = uid
        self.code = code or json.loads(server.ask(107, self.json(uid=uid, ip="", platform="android")).json)["rcode"]
        member = server.ask(109, self.json(rcode=self.code, uid=uid, ip="", platform="android"))
        assert member.code == 0, member.code
        self.lobby = Server(json.loads(member.json)["lobbyurl"])
        answer = self.lobby.ask(101, HEADER + text(self.code) + text(uid) + text("") + b"\0")
        assert answer.code == 0, answer.code
        self.account, = answer.take("<q")

    @staticmethod
    def json(**members):
        return struct.pack("<Hi", 103, 0) + text(json.dumps(members))

    def ask(self, event, body=b"", code=0):
        answer = self.lobby.ask(event, HEADER + body)
        assert answer.code == code, (event, answer.code)
        return answer


def summary(login, account):
    """Name, level, stones and coins as the login server tells them."""
    return {name.removeprefix("account_"): value for name, value in json.loads(Server(login).ask(111, Device.json(social="", account=account)).json).items()}


def play(login):
    first = Device(login, "first")
    before = summary(login, first.account)
    first.ask(209, text(NAME))
    _, letters, _ = first.ask(601, struct.pack("<q", first.account)).take("<qHH")
    mails = first.ask(603, struct.pack("<qHH?", first.account, letters - 1, 1, False))  # the newest
    _, count, mail = mails.take("<qiq")
    assert count == 1
    first.ask(605, struct.pack("<qiq", first.account, 1, mail))
    first.ask(229, b"\1")
    first.ask(229, b"\1", code=609)  # one a day
    after = summary(login, first.account)
    assert after["playername"] == NAME and after["coin"] > before["coin"] and after["stone"] > before["stone"], (before, after)

    second = Device(login, "second")
    answer = first.ask(285, scrambled(str(first.account)) + scrambled(first.code) + scrambled("Python"))
    _, length = answer.take("<ii")
    code = "".join(chr(value ^ ord(KEY[i % 4])) for i, value in enumerate(answer.data[answer.at:answer.at + length]))
    moved, = second.ask(287, text(code)).take("<q")
    assert moved == first.account and moved != second.account
    second.ask(287, text("WRONG"), code=13)
    print(second.code, moved, after["coin"], after["stone"], letters - 1)


def check(login, code, account, coins, stones, unread):
    device = Device(login, "second", code)
    now = summary(login, device.account)
    assert (str(device.account), now["playername"], str(now["coin"]), str(now["stone"])) == (account, NAME, coins, stones), (device.account, now)
    _, _, letters = device.ask(601, struct.pack("<q", device.account)).take("<qHH")
    assert letters == int(unread), letters


if __name__ == "__main__":
    {"play": play, "check": check}[sys.argv[2]](sys.argv[1], *sys.argv[3:])
