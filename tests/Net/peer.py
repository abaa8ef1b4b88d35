"""Plays against a lobby server byte by byte and prints what it learns. Usage: peer.py PORT"""
import socket
import struct
import sys

TYPES = {}  # the types of the fields, as the core-object file names them: read from standard input


def text(value):
    raw = value.encode()
    return struct.pack("<H", len(raw)) + raw


class Body:
    def __init__(self, raw):
        self.raw, self.at = raw, 0

    def take(self, form):
        values = struct.unpack_from("<" + form, self.raw, self.at)
        self.at += struct.calcsize("<" + form)
        return values[0]

    def text(self):
        size = self.take("H")
        self.at += size
        return self.raw[self.at - size:self.at].decode()

    def value(self, tag):
        if tag == 8:
            return [(self.text(), self.take("q")) for _ in range(self.take("i"))]
        if tag == 4:
            return self.text()
        return self.take({1: "i", 2: "I", 3: "d", 5: "?", 9: "q"}[tag])

    def result(self):
        code, guid, json, time = self.take("i"), self.take("i"), self.text(), self.take("q")
        return code, time

    def sync(self, state):
        for _ in range(self.take("i")):
            if self.take("B"):
                continue
            key = self.text(), self.take("q")
            self.take("q")  # base id
            state[key] = {}
            for _ in range(self.take("i")):
                name = self.text()
                state[key][name] = self.value(TYPES[key[0], name])
        for _ in range(self.take("i")):
            key = self.text(), self.take("q")
            for _ in range(self.take("i")):
                name = self.text()
                state[key][name] = self.value(self.take("i"))
        assert self.at == len(self.raw), "bytes left over"


class Peer:
    def __init__(self, port):
        self.stream = socket.create_connection(("127.0.0.1", port), 120).makefile("rwb")

    def send(self, event, body=b""):
        self.stream.write(struct.pack("<Hh", 2 + len(body), event) + body)
        self.stream.flush()

    def receive(self, event):
        size, got = struct.unpack("<Hh", self.stream.read(4))
        assert got == event, f"{got} instead of {event}"
        return Body(self.stream.read(size - 2))


for line in sys.stdin:
    category, name, tag = line.split()
    TYPES[category, name] = int(tag)

HEADER = struct.pack("<HiH", 103, 0, 0)
peer, state = Peer(int(sys.argv[1])), {}

peer.send(1000)
assert peer.receive(1001).raw == b""

peer.send(101, HEADER + text("code") + text("") + text("") + b"\0")
answer = peer.receive(102)
code, time = answer.result()
number = answer.take("q")
print("login", code, time, number, answer.text())

peer.send(201, HEADER + struct.pack("<qi", number, 0) + text(""))
code = -11
while code == -11:
    answer = peer.receive(202)
    code, _ = answer.result()
    assert answer.take("q") == number
    answer.sync(state)
account = state["Account", number]
print("player", code, account["PlayerName"], account["Coin"], len(account["AirplaneBackpack"]), len(state))

peer.send(615, HEADER + struct.pack("<qqi", 1, 50, 30))
answer = peer.receive(616)
code, _ = answer.result()
rewards = [(answer.text(), answer.take("q"), answer.take("i")) for _ in range(answer.take("i"))]
answer.sync(state)
print("bought", code, rewards, account["Coin"])
